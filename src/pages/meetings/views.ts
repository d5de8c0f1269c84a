// What an organisation reads of a call-for task and of a meeting. Each page adds the people by itself.
import { pingjiaContent, type TaskRecord } from '@/api/taskcenter'
import { factsOf } from '@/domain/task/detail/facts'
import type { DetailView, TimelineView } from '@/domain/task/detail/view'
import { isDone, isForSeveral } from '@/domain/task/rules'
import { storage } from '@/platform/storage'

/**
 * A function, so that the user is read from the storage for each view; it throws when no user is
 * stored there.
 */
const ownSteps = (): TimelineView => ({
  steps: ['created', 'accepted', 'claimed', 'urged', 'completed'],
  whose: { userId: storage.get('user')!.id },
})

export function callForView(task: TaskRecord): DetailView {
  const fact = factsOf(task)
  const several = isForSeveral(task)
  // Place and time of gathering are told only for a task for several people; otherwise the list is
  // empty and adds nothing to the facts.
  const gathering = several ? [fact.gatheringPlace, fact.gatheringTime] : []
  return {
    taskId: task.id,
    facts: [...fact.unit, fact.source, fact.type, fact.scope, fact.content, ...gathering],
    plan: several ? [fact.startDay, fact.duration, fact.planned] : [],
    timeline: ownSteps(),
    ratings: isDone(task) && { ask: pingjiaContent },
  }
}

/**
 * Unlike a call-for task, a meeting shows neither scope, gathering nor ratings, but its plan also
 * has the claimed fact. For a task that isn't for several, the plan is empty.
 */
export function meetingView(task: TaskRecord): DetailView {
  const fact = factsOf(task)
  return {
    taskId: task.id,
    facts: [...fact.unit, fact.source, fact.type, fact.content],
    plan: isForSeveral(task) ? [fact.startDay, fact.duration, fact.planned, fact.claimed] : [],
    timeline: ownSteps(),
  }
}
