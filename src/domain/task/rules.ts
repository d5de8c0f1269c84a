import type { TaskRecord } from '@/api/taskcenter'

// What kind of task it is, and what can be done with it.

/** The states that rules depend on; they rise with progress. */
export const State = { unarranged: 1, open: 3, sentBack: 7, sentOn: 8, inReview: 15, inHand: 20, done: 30, finished: 35 } as const

type Typed = Pick<TaskRecord, 'taskType'>
type Staged = Pick<TaskRecord, 'taskStatus'>

export const VOLUNTEER_TASK = 4

export const isVolunteerTask = (task: Typed) => task.taskType === VOLUNTEER_TASK
export const isMeeting = (task: Typed) => task.taskType === 6
export const isCommunityAffair = (task: Typed) => task.taskType === 7

export const isAt = (task: Staged, state: number) => task.taskStatus === state
export const hasReached = (task: Staged, state: number) => task.taskStatus >= state
export const isDone = (task: Staged) => hasReached(task, State.done)

/** A task that doesn't say how many it needs is for one person. */
export const isForSeveral = (task: Pick<TaskRecord, 'tasksPeopleNumber'>) => (task.tasksPeopleNumber ?? 1) > 1

export const needsMembersProof = (task: Pick<TaskRecord, 'taskCompletionType'>) => task.taskCompletionType === 2
export const needsCommunityProof = (task: Pick<TaskRecord, 'taskCompletionType'>) => task.taskCompletionType === 3

/** Only the simple services are ever finished with a reason. */
export const mayHaveReason = (task: Typed & Staged) => isDone(task) && task.taskType < VOLUNTEER_TASK

// A branch's meeting is first arranged, and then closed with its minutes

export const isArranged = (meeting: Staged) => meeting.taskStatus > State.unarranged
export const canArrangeMeeting = (task: Typed & Staged) => isMeeting(task) && isAt(task, State.unarranged)
export const canCloseMeeting = (task: Typed & Staged) => isMeeting(task) && isAt(task, State.inHand)

// What administrators and secretaries can do

export const canUrge = (task: TaskRecord) => isAt(task, State.inHand) && !isForSeveral(task)
  && !isVolunteerTask(task) && !isMeeting(task) && !isCommunityAffair(task)

export const canClose = (task: TaskRecord) =>
  isVolunteerTask(task) && isForSeveral(task) && !isAt(task, State.done) && !isAt(task, State.finished)

export const canRate = (task: TaskRecord) => isVolunteerTask(task) && isAt(task, State.done)
  && Number(task.adminIsEvaluation) === 1 && !!task.tasksClaimNumber

// What a party member can do

/** The task is one of the member's own grid, or of the whole community. */
export const isInReach = (task: TaskRecord, ownGrid?: string | null) => !task.gridName || task.gridName === ownGrid

/** Claim the task, hand in its result, hand in a proof of one's part in it, or wait for what has been claimed. */
export type MemberStep = 'claim' | 'result' | 'proof' | 'wait'

export function memberStepOf(task: TaskRecord, ownGrid?: string | null): MemberStep | undefined {
  if (!isVolunteerTask(task) || !isInReach(task, ownGrid)) return undefined
  if (!task.partyMemberIsClaim) {
    const hasPlace = (task.tasksPeopleNumber ?? 0) > (task.tasksClaimNumber ?? 0)
    return isAt(task, State.open) && hasPlace ? 'claim' : undefined
  }
  if (isAt(task, State.inHand) && !isForSeveral(task)) return 'result'
  if (!isAt(task, State.open)) return undefined
  return isForSeveral(task) && needsMembersProof(task) && !task.partyMemberIsComplete ? 'proof' : 'wait'
}
