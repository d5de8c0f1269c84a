import { partyVisitEvaluation, type TaskRecord } from '@/api/taskcenter'
import { factsOf } from '@/domain/task/detail/facts'
import type { DetailView } from '@/domain/task/detail/view'
import { State, hasReached, isDone, isForSeveral, isInReach } from '@/domain/task/rules'

/** A task as a party member sees it: the own steps, and the outcome only of what the member has taken part in. */
export function memberView(task: TaskRecord, ownGrid?: string): DetailView {
  const fact = factsOf(task)
  const several = isForSeveral(task)
  const showsOutcome = isDone(task) && !!task.partyMemberIsClaim
  return {
    taskId: task.id,
    facts: [
      ...several ? fact.unit : fact.resident,
      fact.source,
      fact.type,
      fact.scope,
      fact.content,
      fact.gatheringPlace,
      fact.gatheringTime,
    ],
    plan: [fact.start, fact.duration, several && fact.planned, several && isInReach(task, ownGrid) && fact.claimed],
    timeline: { steps: ['created', 'claimed', 'accepted', 'urged', 'completed'], whose: 'own' },
    people: hasReached(task, State.open) && { handlers: showsOutcome && !several && { name: true } },
    ratings: showsOutcome && { ask: partyVisitEvaluation },
  }
}
