// The task centre: every kind of task from claiming to rating, branch meetings and volunteer tasks.
import { get, getList, getPage, patch, post, upload, type UploadFiles } from './request'
import { inCommunity } from './path'
import type { Id, Paging } from './records'

/** Who rates: 1 residents, 2 party members, 3 the community. */
export type InitiationType = 0 | 1 | 2 | 3

/** Proof that completing a volunteer task needs: 1 none, 2 from the party members, 3 from the community. */
export type ProofKind = 0 | 1 | 2 | 3

/** A grid member's step on a task: 1 reject, 2 push on, 3 submit the result. */
export type ProcessingType = 1 | 2 | 3

export interface TaskRecord {
  id: Id
  /** Begins with the day of creation, YYYYMMDD. */
  taskNumber: string
  /** 4 volunteer task, 6 branch meeting, 7 community affairs; the others are services. */
  taskType: number
  /** Rises with progress: 3 open for claiming, 20 being handled, 30 done. */
  taskStatus: number
  /** 1 a public opinion, 2 the community organisation. */
  taskSource: number
  /** The person served; the initiating unit of a meeting or of a task for several people. */
  partiesName: string
  partiesTel: string
  partiesAddress: string
  specificContent: string
  pictureImagePath?: string[]
  attachmentFilePath?: string[]
  createDate: string
  taskCompletionTime?: string | null
  /** Planned number of people; above 1 the task is one for several people. */
  tasksPeopleNumber?: number | null
  tasksClaimNumber?: number | null
  taskStartTime?: string | null
  /** In hours. */
  taskDuration?: number | null
  gatheredTime?: string | null
  gatheredAddress?: string | null
  taskCompletionType?: ProofKind
  /** The grid whose people may take the task; -1 for the whole community. */
  taskScope: Id
  /** Empty for the whole community. */
  gridName?: string | null

  residentsIsEvaluation?: 0 | 1
  partyMemberIsEvaluation?: 0 | 1
  /** 1 while the administrators' list offers to rate the volunteers. */
  adminIsEvaluation?: 0 | 1
  /** These two speak of the logged-in party member. */
  partyMemberIsClaim?: boolean
  partyMemberIsComplete?: boolean
  partyMemberIsUrging?: boolean
  adminIsUrging?: boolean

  // Branch meetings only
  partyBranchName?: string
  meetingDetailsId?: Id
  time?: string | null
  address?: string
  content?: string
  /** The minutes. */
  results?: string
  processingResults?: string
}

/** One person who claimed or handled a task, or was invited to a meeting. */
export interface TaskResultRecord {
  userId: Id
  userName?: string | null
  userTel?: string | null
  /** How the task was handled; "执行人员" marks those who carry out a meeting's decisions. */
  comment?: string | null
  processingResults?: string | null
  voucherPicturesImagePath?: string[]
  /** Of a meeting: attended. */
  isComplete: boolean
  /** Has been rated (the server spells it so). */
  isEvaluatione: boolean
}

export interface ServiceStars {
  serviceQualityStars: number
  serviceEfficiencyStars: number
  serviceAttitudeStars: number
}

/** The ratings by one kind of evaluator; the stars are averages and may be fractions. */
export interface TaskEvaluation extends ServiceStars {
  taskInitiationType?: InitiationType | null
  commentatorsNumber: number
}

export type TaskLogEvent = '接受任务' | '认领任务' | '催办任务' | '提交推送理由' | '提交驳回理由' | '完成任务'

export interface TaskLogEntry {
  userId: Id
  processingResults: TaskLogEvent
  dateTime: string
}

/** Names of those who claimed a call-for task, and of those who handled it. */
export interface CallForResults {
  pointPerson: string[]
  personsInvolved: string[]
}

export interface TaskQuery extends Paging {
  TaskScope?: Id
  TaskStatus?: number
  TaskType?: number
  /** 1 the grid member's to-dos, 20 the administrators' list. */
  ListType?: 1 | 20
  CycleId?: Id
  UserId?: Id
  PerformanceAppraisalCycleId?: Id
}

export interface PartyTaskBody {
  processingResults: string
  comment: string
  voucherPicturesImagePath: string[]
}

export interface GridProcessingBody extends PartyTaskBody {
  reason: string
  processingType: ProcessingType
}

/** Somebody who is chosen for a meeting. Only the `userId` reaches the server. */
export interface ChosenPerson {
  name: string
  userId: Id
  /** Tells two of one name apart on the screen. */
  tel?: string | null
}

export interface MeetingArrangement {
  taskCenterId: number
  /** YYYY-MM-DDTHH:mm */
  time: string
  address: string
  content: string
  /** User ids of the invited. */
  personnel: Id[]
}

export interface MeetingClosing {
  /** The minutes. */
  results: string
  /** User ids of those who attended. */
  personnel: Id[]
  /** User ids of those who carry out the decisions. */
  executive: Id[]
  processingResults: string
  pictureImagePath: string[]
}

export interface VolunteerTaskBody {
  partiesName: string
  partiesTel: string
  partiesAddress: string
  taskType: 4
  specificContent: string
  pictureImagePath: string[]
  /** As typed. */
  tasksPeopleNumber: string
  taskScope: Id
  taskStartTime: string
  /** Hours, as typed. */
  taskDuration: string
  gatheredTime: string
  gatheredAddress: string
  taskCompletionType: ProofKind
  attachmentFilePath: string[]
}

export interface VolunteerTaskCompletion {
  /** User ids of those who completed the task. */
  userId: Id[]
  // Only when the community gives the proof
  processingResults?: string
  comment?: string
  voucherPicturesImagePath?: string[]
}

// Lists

/** With task numbers, only those tasks are listed. */
export const getTask = (query: TaskQuery, taskNumbers?: Id[] | '') =>
  getPage<TaskRecord>(inCommunity`/taskcenter/list`, taskNumbers ? { taskNumbers, ...query } : query)

export const getCommunityList = (query: Paging & { TaskStatus: number }) =>
  getPage<TaskRecord>(inCommunity`/taskcenter/list/communityaffairs`, query)

export const getDiscussionList = (query: Paging & { TaskStatus?: number; TaskScope?: Id }) =>
  getPage<TaskRecord>(inCommunity`/taskcenter/list/discussion`, query)

export const callforList = (query: Paging & { TaskScope?: Id }) =>
  getPage<TaskRecord>(inCommunity`/taskcenter/list/callfor`, query)

export const gridList = (query?: object) =>
  getPage<{ id: Id; name: string }>(inCommunity`/grid/list`, query)

/** Fields to lay over the list rows of the same id; `queryText` is "?ids=1&ids=2", one `ids` for each task. */
export const volunteersServiceTaskcenter = (queryText: string) =>
  getList<(Pick<TaskRecord, 'id'> & Partial<TaskRecord>)>(
    inCommunity`/volunteersservicetaskcenter/operationstatus` + queryText,
  )

export const volunteersTasklist = (query: object) => get(inCommunity`/volunteersservicetaskcenter/list`, query)

// One task

export const taskResult = (taskId: Id) => getList<TaskResultRecord>(inCommunity`/taskcenter/${taskId}/results`)

/** `gid` is the party branch's grid; 0 for the committee and the general branch. */
export const taskResultCallfor = (taskId: Id, query: { gid: number }) =>
  get<CallForResults>(inCommunity`/taskcenter/call/${taskId}/results`, query)

/** Why the task was rejected or pushed on: a number if it is all digits, an empty object when there is no reason. */
export const taskReason = (taskId: Id) =>
  get<string | number | Record<string, never>>(inCommunity`/taskcenter/${taskId}/processingreason?id=${taskId}`)

export const gridTaskList = (query: Paging & { TaskCenterId: Id; TaskLogType?: 1 }) =>
  getPage<TaskLogEntry>(inCommunity`/tasklog/list`, query)

// Claiming (认领, renlin), urging and handling

export const renlinTask = (taskId: Id) => post(inCommunity`/taskcenter/claim/${taskId}`)

export const PressTask = (taskId: Id) => patch(inCommunity`/taskcenter/${taskId}/urging`)

export const partyTask = (taskId: Id, body: PartyTaskBody) =>
  patch(inCommunity`/taskcenter/${taskId}/partymember`, body)

export const partyTaskFile = (
  taskId: Id, files: UploadFiles, form: Omit<PartyTaskBody, 'voucherPicturesImagePath'>, unifileArr?: string | null,
) => upload(inCommunity`/taskcenter/${taskId}/partymember`, files, form, true, null, unifileArr)

/** Joins a task for several people: a result with nothing in it yet. */
export const partyTaskNumber = partyTask

/** The proof of having done one's part in a task for several people. */
export const partyCompleteTask = (taskId: Id, body: Omit<PartyTaskBody, 'comment'>) =>
  patch(inCommunity`/taskcenter/${taskId}/partymember?id=${taskId}`, body)

export const partyCompleteTaskFile = (
  taskId: Id, files: UploadFiles, form: Pick<PartyTaskBody, 'processingResults'>, unifileArr?: string | null,
) => upload(inCommunity`/taskcenter/${taskId}/partymember`, files, form, true, null, unifileArr)

export const gridTask = (taskId: Id, body: GridProcessingBody) =>
  patch(inCommunity`/taskcenter/${taskId}/gridmember`, body)

export const gridTaskFile = (
  taskId: Id, files: UploadFiles, form: Omit<GridProcessingBody, 'voucherPicturesImagePath'>,
  unifileArr?: string | null,
) => upload(inCommunity`/taskcenter/${taskId}/gridmember`, files, form, true, null, unifileArr)

// Ratings (评价, pingjia)

export const pingjiaContent = (taskId: Id) =>
  getList<TaskEvaluation>(inCommunity`/taskevaluation/${taskId}/administrators`)

export const partyVisitEvaluation = (taskId: Id) =>
  getList<TaskEvaluation>(inCommunity`/taskevaluation/${taskId}/partymember`)

export const pingjiaTask = (body: ServiceStars & { taskCenterId: Id; taskInitiationType: InitiationType }) =>
  post(inCommunity`/taskevaluation`, body)

/** Rates the volunteers whose user ids are given. */
export const pingjiaVolunteerTask = (body: ServiceStars & { taskCenterId: Id; userId: Id[] }) =>
  post(inCommunity`/taskevaluation/evaluation`, body)

// Branch meetings

export const addDiscussion = (body: MeetingArrangement) => post(inCommunity`/taskcenter/discussion`, body)

/** Closes a meeting; both ids are its `meetingDetailsId`. */
export const confirmDiscussion = (pathId: Id, queryId: Id, body: MeetingClosing) =>
  patch(inCommunity`/taskcenter/${pathId}/discussion?id=${queryId}`, body)

/** Unlike every other upload, this one takes the form before the files. `personnel` and `executive` are JSON lists. */
export const confirmDiscussionFile = (
  pathId: Id, queryId: Id,
  form: Record<'results' | 'processingResults' | 'personnel' | 'executive', string>,
  files: UploadFiles, unifileArr?: string | null,
) => upload(
  inCommunity`/taskcenter/${pathId}/discussion?id=${queryId}`, files, form, true, 'personnel,executive', unifileArr,
)

export const resultPicture = (meetingDetailsId: Id) =>
  get<{ resultsPictureImagePath: string[] }>(
    inCommunity`/taskcenter/${meetingDetailsId}/discussion?id=${meetingDetailsId}`,
  )

// Volunteer tasks

export const addVolunteerTask = (body: VolunteerTaskBody) => post(inCommunity`/taskcenter/add`, body)

export const addVolunteerTaskFile = (
  files: UploadFiles, form: Omit<VolunteerTaskBody, 'pictureImagePath' | 'attachmentFilePath'>,
  unifileArr?: string | null,
) => upload(inCommunity`/taskcenter/add`, files, form, false, null, unifileArr)

export const completeVolunteerTask = (taskId: Id, body: VolunteerTaskCompletion) =>
  patch(inCommunity`/taskcenter/${taskId}/administrator`, body)

/** `userId` is a JSON list. */
export const completeVolunteerUploadTask = (
  taskId: Id, files: UploadFiles, form: Record<'userId' | 'processingResults' | 'comment', string>,
  unifileArr?: string | null,
) => upload(inCommunity`/taskcenter/${taskId}/administrator`, files, form, true, 'userId', unifileArr)
