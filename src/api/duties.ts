import { get, getList, getPage, post, put } from './request'
import { inCommunity } from './path'
import type { Id, ListPage, LowerPaging } from './records'

// Daily screening of the households in a party member's care

export interface ResponsibleHouseholdRow {
  id: Id
  /** The household head's name. */
  name: string
}

export interface AbnormalInspectionEntry {
  residentsId: Id
  residentsName: string
  visitContent: string
}

export interface InspectionRecord {
  /** True: all households are normal. */
  normalAbnormal: boolean
  abnormalHouseholdInspectionRecordsAddModels: AbnormalInspectionEntry[]
}

/** A party branch's day. */
export interface ScreeningTotals {
  partyMembersNumber: number
  completeVisitPartyMembersNumber: number
  notCompleteVisitPartyMembersNumber: number
  responsibleHouseholdNumber: number
  completeVisitHouseholdNumber: number
  exceptionalCaseHouseholdNumber: number
}

/** A party member's day. */
export interface MemberScreeningRow {
  partyMemberName: string
  responsibleHouseholdNumber: number
  exceptionalCaseHouseholdNumber?: number
  isComplete: boolean
}

export interface ScreeningQuery {
  partyBranchId: Id
  /** An empty text asks for all members. */
  isComplete: boolean | ''
  dateTime: string
}

/** Whether the community has switched the screening on. */
export const getResidentsManage = () => get<boolean>(inCommunity`/partymemberinspectionhouseholdmanagement`)
/** Whether the member has sent today's screening. */
export const isInspection = () => get<boolean>(inCommunity`/householdinspectionrecords/isinspection`)
/** Without a page number the whole list comes, unless the server has a page size of its own. */
export const getResidentsList = (query: { partyMemberId: Id; pageSize: number; page?: number }) =>
  getPage<ResponsibleHouseholdRow>(inCommunity`/residents/list`, query)
export const dailyScreen = (record: InspectionRecord) => post(inCommunity`/householdinspectionrecords`, record)
/** The first element holds the branch's totals of that day. */
export const getPartyMemberCollect = (query: { createDate: string; partyBranchId: Id }) =>
  getList<ScreeningTotals>(inCommunity`/householdinspectionrecords`, query)

/** One page of the members' rows, or the server path of a file that holds them all. */
export function getPartybranchCheck(query: ScreeningQuery & LowerPaging): Promise<ListPage<MemberScreeningRow>>
export function getPartybranchCheck(query: ScreeningQuery & { isExportFilePath: true }): Promise<{ filePath: string }>
export function getPartybranchCheck(query: ScreeningQuery): Promise<unknown> {
  return ('isExportFilePath' in query ? get : getPage)(inCommunity`/householdinspectionrecords/partybranch`, query)
}

// Performance work log: the server makes the logs, their users fill them in

export interface WorkLog {
  id: Id
  communityName: string
  name: string
  position: string
  jobName: string
  createDate: string
  /** Null, like `content`, until the log is filled in. */
  modifyDate: string | null
  content: string | null
  /** Whether the user was at work that day. */
  check: boolean
  businessTitle: string
}

export type WorkLogEntry = Pick<WorkLog, 'position' | 'jobName' | 'businessTitle' | 'check'> & { content: string }

export interface WorkLogQuery extends Partial<LowerPaging> {
  id?: Id
  userId?: Id
  /** A day, or an empty text for all. */
  time?: string
  /** 7 asks for the recent logs, among them the one to fill in. */
  addTime?: number
}

export const getPositionList = () =>
  getPage<{ id: Id; positionName: string }>(inCommunity`/jobandbusiness/position/list`)
export const getJobList = () => getPage<{ id: Id; jobName: string }>(inCommunity`/jobandbusiness/job/list`)
export const getBusinessList = () =>
  getPage<{ id: Id; title: string }>(inCommunity`/jobandbusiness/business/list`)
export const postUserLog = (binding: { userId: Id; positionId: Id; jobId: Id }) =>
  post(inCommunity`/jobandbusiness/postuserlog`, binding)
/** The first row is the user's position and job; the server spells it `postionName`. */
export const getUserBindJobAndPosition = (query: LowerPaging & { userId: Id }) =>
  getPage<{ postionName: string; jobName: string }>(inCommunity`/jobandbusiness/userlog/list`, query)
export const getWorklog = (query: WorkLogQuery) => getPage<WorkLog>(inCommunity`/worklog/list`, query)
export const updateWorklog = (id: Id, entry: WorkLogEntry) => put(inCommunity`/worklog/${id}`, entry)

// Mutual scores

export interface MutualEvaluationTask {
  id: Id
  /** The colleague to be scored. */
  eUserName: string
  score: number
}

export const getEvalutiontaskList = (query: LowerPaging & { userId: Id }) =>
  getPage<MutualEvaluationTask>(inCommunity`/worklog/evalutiontask/list`, query)
export const postScore = (scores: { models: { id: Id; score: number }[] }) => post(inCommunity`/worklog/score`, scores)
