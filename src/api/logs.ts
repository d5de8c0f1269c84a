// Logs of visits: by party members, by grid members on key persons, and on single residents.
import { del, get, getPage, patch, post, upload, type UploadFiles } from './request'
import { asFigure } from './answers'
import { inCommunity } from './path'
import type { Id, LowerPaging, Paging } from './records'
import type { Gender } from './household'

/** 1 at the door, 2 by phone, 3 other, 4 online, 5 in person, 6 community activity. */
export type VisitWay = 0 | 1 | 2 | 3 | 4 | 5 | 6

export interface PartyMemberWorkLog {
  id: Id
  /** The visited household; -1 for the community as a whole. */
  residentsId: Id
  name?: string | null
  visitWay: VisitWay
  /** When the visit took place; written as YYYY-MM-DDTHH:mm. */
  periodOfTime: string
  visitContent: string
  comment?: string | null
  visitImagePath: string[]
  /** False once a grid member has marked the log as untrue. */
  isTrue: boolean
  /** The grid member's answer; given only once. */
  reply?: string | null
}

/** A party member's log as it is written. */
export type PartyMemberVisit = Pick<PartyMemberWorkLog,
  'residentsId' | 'visitWay' | 'periodOfTime' | 'visitContent' | 'comment' | 'visitImagePath'>

/** A grid member's visit to a key person. */
export interface GridMemberWorkLog {
  id: Id
  /** The key person. */
  familyMemberId: Id
  name: string
  visitWay: VisitWay
  /** When the visit took place; written as YYYY-MM-DDTHH:mm. */
  periodOfTime: string
  visitContent: string
  comment: string
  visitImagePath: string[]
  /** Whether the visit brought up a public demand (the server spells it so). */
  isOpinoin?: boolean
}

/** Either of the two, for the screens that show both. */
export type VisitLog = Omit<PartyMemberWorkLog, 'residentsId' | 'isTrue'> & { isTrue?: boolean }

/** A key-person log as it is written. */
export type KeyPersonVisit = Omit<GridMemberWorkLog, 'id' | 'name'>

/** A grid member's log on one resident. */
export interface GridMemberLog {
  id: Id
  residentsId: Id
  visitName: string
  visitAddress: string
  visitDate: string
  content: string
  visitPicture: string[]
}

/** A resident log as it is written, with the opinion that the resident raised, if any. */
export type ResidentVisit = {
  partiesName: string
  partiesTel: string
  partiesAddress: string
  /** YYYY-MM-DD */
  visitDate: string
  content: string
  isWritePublicOpinion: boolean
  /** The opinion. */
  specificContent: string
}

/** 1 question, 2 request for help, 3 complaint, 4 suggestion. */
export type AppealType = '1' | '2' | '3' | '4'

/** An opinion or demand that one resident has raised. */
export interface OpinionDemandLog {
  partiesName: string
  partiesTel: string
  gender?: Gender
  partiesAddress: string
  appAppealType: AppealType
  specificContent: string
  anonymousOrNot: boolean
  needFollowUp: boolean
  /** YYYY-MM-DD HH:mm:ss, local time. */
  occurrenceTime: string
  pictureImagePath: string[]
}

/** Days are YYYY-MM-DD, the end day is not included; a month is YYYY-MM. */
type Days = { StartTime: string; EndTime: string }
type Month = { MonthTime: string }

// Party members' logs (日志, rizhi)

export const getLogs = (
  query: Paging & { UserId: Id } & (Days | Month | { PerformanceAppraisalCycleId: Id }),
) => getPage<PartyMemberWorkLog>(inCommunity`/partymemberworklog/list`, query)

export const addLogs = (body: PartyMemberVisit) => post(inCommunity`/partymemberworklog`, body)

export const AddLogsFile = (
  files: UploadFiles, form: Omit<PartyMemberVisit, 'visitImagePath'>, unifileArr?: string | null,
) => upload(inCommunity`/partymemberworklog`, files, form, false, null, unifileArr)

export const replyrizhi = (logId: Id, body: { reply: string }) =>
  patch(inCommunity`/partymemberworklog/reply/${logId}`, body)

export const rizhiIstrue = (logId: Id, isTrue: boolean) =>
  patch(inCommunity`/partymemberworklog/istrue/${logId}?IsTrue=${isTrue}&id=${logId}`)

export const deleterizhi = (logId: Id) => del(inCommunity`/partymemberworklog/${logId}`)

// Grid members' logs on key persons

export const getGridLogs = (query: Paging & (Days | (Month & { GridId: Id }))) =>
  getPage<GridMemberWorkLog>(inCommunity`/gridmemberworklog/list`, query)

export const addGridLogs = (body: KeyPersonVisit) => post(inCommunity`/gridmemberworklog`, body)

export const AddGridLogsFile = (
  files: UploadFiles, form: Omit<KeyPersonVisit, 'visitImagePath'>, unifileArr?: string | null,
) => upload(inCommunity`/gridmemberworklog`, files, form, false, null, unifileArr)

export const updateGridLogs = (logId: Id, body: KeyPersonVisit & { removeVisitImagePath: string[] }) =>
  patch(inCommunity`/gridmemberworklog/${logId}`, body)

/** `removeVisitImagePath` is a JSON list, "[]" when no picture goes. */
export const updateGridLogsFile = (
  logId: Id, files: UploadFiles, form: Omit<KeyPersonVisit, 'visitImagePath'> & { removeVisitImagePath: string },
  unifileArr?: string | null,
) => upload(inCommunity`/gridmemberworklog/${logId}`, files, form, true, 'removeVisitImagePath', unifileArr)

/** How many households of the grid are still to be visited. */
export const gridUndo = async (gridId: Id) =>
  asFigure(await get<number>(inCommunity`/gridmemberworklog/${gridId}/incompletestatistics?id=${gridId}`))

// Logs on one resident

export const getGridmemberLogList = (
  query: LowerPaging & { residentsId: Id; gridMemberUserId: Id; id?: Id },
) => getPage<GridMemberLog>(inCommunity`/gridmemberlog/list`, query)

export const updaGridmemberLogList = (
  residentsId: Id, files: UploadFiles, form: ResidentVisit, unifileArr?: string | null,
) => upload(inCommunity`/gridmemberlog/${residentsId}`, files, form, true, null, unifileArr)

// Demands of one resident (党建民意, dangjian minyi), recorded by a grid member or by a party member

export const DJMYgridders = (
  residentsId: Id, files: UploadFiles, form: Omit<OpinionDemandLog, 'pictureImagePath'>, unifileArr?: string | null,
) => upload(inCommunity`/gridmemberlog/gridmember/${residentsId}`, files, form, true, null, unifileArr)

export const DJMYgridders2 = (residentsId: Id, body: OpinionDemandLog) =>
  patch(inCommunity`/gridmemberlog/gridmember/${residentsId}`, body)

export const DJMYpolitical = (
  residentsId: Id, files: UploadFiles, form: Omit<OpinionDemandLog, 'pictureImagePath'>, unifileArr?: string | null,
) => upload(inCommunity`/gridmemberlog/partymember/${residentsId}`, files, form, true, null, unifileArr)

export const DJMYpolitical2 = (residentsId: Id, body: OpinionDemandLog) =>
  patch(inCommunity`/gridmemberlog/partymember/${residentsId}`, body)
