import dayjs, { type Dayjs } from 'dayjs'
import type { GridMemberWorkLog, OpinionDemandLog, PartyMemberWorkLog } from '../../src/api/logs'
import type { OpinionRecord } from '../../src/api/opinion'
import type { AppraisalCycle, Id } from '../../src/api/records'
import type { ExportRequestRecord } from '../../src/api/registers'
import type { InitiationType, ServiceStars, TaskLogEntry, TaskRecord, TaskResultRecord } from '../../src/api/taskcenter'
import { refuse } from '../server/frame'
import { serverTime, thisMonth } from '../server/time'
import type { Place } from '../world'
import type { People } from './people'

/** What the staff has done and has still to do. Every figure that the server tells is counted from these records. */
export interface Work {
  /** The current one first. */
  cycles: AppraisalCycle[]
  /** By party members, to the households in their care. */
  visits: Visit[]
  /** By grid members, to the key persons of their grids. */
  keyPersonVisits: KeyPersonVisit[]
  /** Branch meetings are tasks, too. */
  tasks: Task[]
  opinions: Opinion[]
  exportRequests: ExportRequest[]
}

export type Visit = PartyMemberWorkLog & { userId: Id; residentsId: number }
export type KeyPersonVisit = GridMemberWorkLog & { userId: Id; gridId: number; familyMemberId: number }

export interface Task extends TaskRecord {
  id: number
  /** Who claimed it, was invited or has handled it. */
  participants: TaskResultRecord[]
  /** The newest step first. */
  history: TaskLogEntry[]
  ratings: Rating[]
  /** Why it was sent on or back, or the secretary's opinion. */
  reason?: string
  /** Of a meeting. */
  partyBranchId?: number
  meetingPictures?: string[]
}

/** What one evaluator has said. */
export type Rating = ServiceStars & { taskInitiationType: InitiationType }

/** An opinion and who brought it in; a demand tells more. */
export type Opinion = OpinionRecord & { id: number; userId: Id } & Partial<OpinionDemandLog>

/** `guid` is the text of the printed code. */
export type ExportRequest = ExportRequestRecord & { guid: string }

export const VOLUNTEER_TASK = 4
export const MEETING = 6
export const COMMUNITY_AFFAIR = 7
/** Can be claimed. */
export const OPEN = 3
export const SENT_BACK = 7
export const SENT_ON = 8
export const IN_HAND = 20
export const DONE = 30
/** A volunteer task whose people are rated. */
export const FINISHED = 35
/** The scope of a task that is not limited to a grid. */
export const WHOLE_COMMUNITY = -1
/** The comment on those who carry out what a meeting has decided. */
export const EXECUTOR = '执行人员'

/** Begins with the day. */
export const taskNumberOf = (createDate: string, id: number) => createDate.slice(0, 10).replaceAll('-', '') + String(id).slice(-5)

export const urgingsOf = (task: Task) => task.history.filter(one => one.processingResults === '催办任务').length

/** Half a year from the first of a month on. */
export const cycleFrom = (start: Dayjs, id: number): AppraisalCycle =>
  ({ id, startTime: serverTime(start.toDate()), endTime: serverTime(start.add(6, 'month').subtract(1, 'second').toDate()) })

/** The server may run past the end of a cycle: the next one then begins. */
export function beginCycles({ cycles }: Work) {
  while (cycles[0]!.endTime < serverTime()) {
    const { id, endTime } = cycles[0]!
    cycles.unshift(cycleFrom(dayjs(endTime).add(1, 'second'), Number(id) + 1))
  }
}

/** The cycle with this id; without one, or for 0, the current one. */
export function cycleOf({ cycles }: Work, id?: Id) {
  const cycle = Number(id ?? 0) === 0 ? cycles[0] : cycles.find(one => one.id === Number(id))
  if (!cycle) throw refuse('该考核周期不存在!', 404)
  return cycle
}

export const isIn = ({ startTime, endTime }: AppraisalCycle, time: string) => time >= startTime && time <= endTime

const isOpen = (task: Task) => task.taskStatus < DONE

export const isForSeveral = (task: Task) => Number(task.tasksPeopleNumber) > 1

/** A proof counts before the close-out has said who completed the task. */
export const hasHandedIn = (one: TaskResultRecord) => one.isComplete || !!one.voucherPicturesImagePath?.length

/** What this person has claimed and not finished. */
export const openTasksOf = (place: Place, userId: Id) => place.tasks.filter(task =>
  isOpen(task) && task.taskType === VOLUNTEER_TASK
  && task.participants.some(one => one.userId === userId && !hasHandedIn(one)))

export const openMeetingsOf = (place: Place, branchId: Id) =>
  place.tasks.filter(task => isOpen(task) && task.partyBranchId === branchId)

/** Rendered by a grid member; volunteers' tasks, meetings and affairs have ways of their own. */
export const isService = (task: Task) => ![VOLUNTEER_TASK, MEETING, COMMUNITY_AFFAIR].includes(task.taskType)

/** Tasks that the community has handed to a grid. */
export const tasksOfGrid = (place: Place, gridId: Id) =>
  place.tasks.filter(task => task.taskScope === gridId && isService(task))

/** The households in a party member's care, and which of them had a visit in this cycle. */
export function roundOf(place: Place, userId: Id) {
  const visited = new Set(place.visits
    .filter(visit => visit.userId === userId && isIn(place.cycles[0]!, visit.periodOfTime))
    .map(visit => visit.residentsId))
  const due = place.households.filter(one => one.partyMemberId === userId && one.members.length)
  return { due, done: due.filter(one => visited.has(one.id)) }
}

/** Whoever holds one of these labels needs a visit every month. */
export const keyLabels = [12, 21] // 残疾人, 独居老人

export function keyPersonsOf(place: People, gridId: Id) {
  const holders = new Set(place.heldLabels.filter(one => keyLabels.includes(one.metaId)).map(one => one.memberId))
  return place.households.filter(one => one.gridId === gridId)
    .flatMap(one => one.members).filter(member => holders.has(member.id))
}

/** The key persons of a grid, and which of them had a visit in this month. */
export function monthlyRoundOf(place: Place, gridId: Id) {
  const month = thisMonth()
  const visited = new Set(place.keyPersonVisits
    .filter(visit => visit.periodOfTime.startsWith(month)).map(visit => visit.familyMemberId))
  const due = keyPersonsOf(place, gridId)
  return { due, done: due.filter(member => visited.has(member.id)) }
}
