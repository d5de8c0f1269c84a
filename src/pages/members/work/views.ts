// What an organisation sees of a member's opinions and tasks: of all steps only the member's own.
import type { OpinionRecord } from '@/api/opinion'
import type { Id } from '@/api/records'
import { pingjiaContent, type TaskRecord } from '@/api/taskcenter'
import { isIgnored } from '@/domain/opinion/rules'
import { InitiationType } from '@/domain/task/codes'
import { factsOf } from '@/domain/task/detail/facts'
import type { Step } from '@/domain/task/detail/timeline'
import type { DetailRecord, DetailView } from '@/domain/task/detail/view'
import { State, hasReached, isDone, isForSeveral, isMeeting } from '@/domain/task/rules'
import { textOf } from '@/units/options'

const steps: Step[] = ['created', 'accepted', 'claimed', 'urged', 'completed']

/**
 * Gives false unless all three conditions hold, and callers rely on that to hide the block. A task
 * of type 1 for one person has handlers at state 20 but not at 3; one of type 4 for two people has
 * none even at 35.
 */
const handlersOf = (task: DetailRecord) =>
  hasReached(task, State.inHand) && !isForSeveral(task) && !isMeeting(task) && { name: true, phone: true }

export function reviewedOpinionView(opinion: OpinionRecord, userId: Id): DetailView {
  const fact = factsOf(opinion)
  // Taken out first because people has to be false as a whole when there are no handlers; an
  // object around a false value would still count as a block.
  const handlers = handlersOf(opinion)
  return {
    taskId: opinion.taskCenterId,
    facts: [
      ...fact.resident,
      { label: '民意来源', value: textOf(InitiationType, opinion.taskInitiationType) },
      fact.content,
      isIgnored(opinion) && { label: '忽略原因', value: opinion.ignoreReason || '无' },
    ],
    plan: [isForSeveral(opinion) && fact.planned],
    timeline: !!opinion.taskCenterId && { steps, whose: hasReached(opinion, State.open) ? { userId } : 'nobody' },
    people: handlers && { handlers },
    ratings: isDone(opinion) && !isMeeting(opinion) && { ask: pingjiaContent },
  }
}

/**
 * Differs from an opinion in three ways: the timeline is there from the start, people is always an
 * object, and a finished meeting keeps its ratings. Type 6 at state 30 thus shows steps and
 * ratings here, but only steps as an opinion.
 */
export function claimedTaskView(task: TaskRecord, userId: Id): DetailView {
  const fact = factsOf(task)
  // Decides both the plan and the list of claimers, so the two appear together or not at all.
  const several = isForSeveral(task)
  return {
    taskId: task.id,
    facts: [...fact.resident, fact.source, fact.type, fact.scope, fact.content],
    plan: several ? [fact.start, fact.duration, fact.planned] : [],
    timeline: { steps, whose: { userId } },
    people: { claimers: several, handlers: handlersOf(task) },
    ratings: isDone(task) && { ask: pingjiaContent },
  }
}
