import type { OpinionRecord } from '@/api/opinion'
import { State, isAt, isCommunityAffair, isMeeting, isVolunteerTask } from '../task/rules'

// What the party member who brought an opinion in can do with it.

const WAITING = 1
const IGNORED = 40

export const isIgnored = (opinion: OpinionRecord) => isAt(opinion, IGNORED)

/** Taken up as a service for one grid member to render. */
const isService = (opinion: OpinionRecord) =>
  !!opinion.taskCenterId && !isVolunteerTask(opinion) && !isMeeting(opinion) && !isCommunityAffair(opinion)

/** The server must say "not yet": a missing answer asks for no rating. */
const isUnrated = ({ partyMemberIsEvaluation }: OpinionRecord) => ['false', '0'].includes(String(partyMemberIsEvaluation))

export const mayBeDeleted = (opinion: OpinionRecord) => isAt(opinion, WAITING)
export const mayBeUrged = (opinion: OpinionRecord) => isService(opinion) && isAt(opinion, State.inHand)
export const mayBeRated = (opinion: OpinionRecord) => isService(opinion) && isAt(opinion, State.done) && isUnrated(opinion)
