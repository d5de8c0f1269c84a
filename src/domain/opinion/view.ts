/*
 * Turns an opinion record into the `DetailView` of a task detail. The predicates from the task
 * rules first sort the opinion by kind, then decide together with its state which parts the view
 * gets. `isExtended` only adds two facts and a label for the pictures.
 */
import type { OpinionRecord } from '@/api/opinion'
import { partyVisitEvaluation } from '@/api/taskcenter'
import { myTimeToLocal } from '@/units/date'
import { textOf } from '@/units/options'
import { InitiationType } from '../task/codes'
import { factsOf } from '../task/detail/facts'
import type { DetailView } from '../task/detail/view'
import { State, hasReached, isCommunityAffair, isDone, isForSeveral, isMeeting } from '../task/rules'
import { OpinionStatus } from './codes'
import { isIgnored } from './rules'

/** An opinion and the task made of it, as the party member who brought it in sees them. */
export function opinionView(opinion: OpinionRecord, { isExtended = false } = {}): DetailView {
  const fact = factsOf(opinion)
  const several = isForSeveral(opinion)
  const meeting = isMeeting(opinion)
  const affair = isCommunityAffair(opinion)
  // A condition that fails leaves `false` where a fact or a part would stand, so whatever reads
  // the view has to skip such entries. An opinion without a `taskCenterId` gets no timeline; one
  // for several has no 'claimed' step and no handlers. For a community affair the handlers stay,
  // with name and phone both switched off.
  return {
    taskId: opinion.taskCenterId,
    facts: [
      ...fact.resident,
      { label: '民意来源', value: textOf(InitiationType, opinion.taskInitiationType) || '党员' },
      isExtended && { label: '民意状态', value: textOf(OpinionStatus, opinion.taskStatus) || '暂无' },
      isExtended && { label: '发起时间', value: myTimeToLocal(opinion.createDate) },
      fact.content,
      isIgnored(opinion) && { label: '忽略原因', value: opinion.ignoreReason || '无' },
    ],
    picturesLabel: isExtended ? '需求凭证' : undefined,
    plan: [several && fact.planned],
    timeline: !!opinion.taskCenterId && {
      steps: several
        ? ['created', 'accepted', 'urged', 'completedOnRecord']
        : ['created', 'accepted', 'claimed', 'urged', 'completed'],
      whose: hasReached(opinion, State.open) ? undefined : 'nobody',
    },
    people: hasReached(opinion, State.inHand) && !several && !meeting && { handlers: { name: !affair, phone: !affair } },
    ratings: isDone(opinion) && !meeting && !affair && { ask: partyVisitEvaluation },
  }
}
