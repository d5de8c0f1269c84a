import { get, getList } from './request'
import { inCommunity } from './path'
import type { Id, StatisticsTuple } from './records'
import type { ReportDocument } from './organisation'

// Figures of the current month, for the workbench

export interface GridMonth {
  taskCenterCount: number
  taskCenterCompleteCount: number
  remindersCount: number
  /** Visits due, and visits made. */
  total: number
  visitsCount: number
}

export interface PartyMonth {
  publicOpinionNumber: number
  publicOpinionCompletedNumber: number
  /** Visits due, and visits made. */
  total: number
  visitsCount: number
}

export const getGridMonth = () => get<GridMonth>(inCommunity`/statistics/gridmember/count`)
export const getPartyMonth = () => get<PartyMonth>(inCommunity`/statistics/partymember/count`)

// The community

export interface CommunityCounters {
  permanentResident: number
  villager: number
  keypersonnel: number
  household: number
  store: number
  gridMember: number
  partyMember: number
  partyBranch: number
}

/** Opinion demands of the current month: finished and open ones, and the finished ones by who raised them. */
export interface MonthNeed {
  finishedTask: number
  notFinishedTask: number
  peopleTask: number
  partyTask: number
  otherTask: number
}

/** `Worker` 1 asks for the party members in a cycle, 2 for the grid members in a month (YYYY-MM). */
export type PeopleTaskQuery = { PartyBranchId: Id } & (
  | { Worker: 1; PerformanceAppraisalCycleId: Id }
  | { Worker: 2; YearsMonth: string }
)

export const getMember = () => get<CommunityCounters>(inCommunity`/statistics/personnel/total`)
export const getMonthNeed = () => get<MonthNeed>(inCommunity`/statistics/currentmonth/publicopiniondemands`)
/** The community's service score, one row a month from January on. */
export const getStarCount = () => getList<{ score: number }>(inCommunity`/statistics/integratedservice/score`)
/** A row a grid: name, service quality, attitude, efficiency. */
export const getGridCount = () => getList<StatisticsTuple>(inCommunity`/statistics/qualityevaluation`)
/** A row a person: name, visit rate, points; the rows "总完成率" and "总办结率" are totals. */
export const getPeopleTask = (query: PeopleTaskQuery) =>
  getList<StatisticsTuple>(inCommunity`/statistics/people/count`, query)

// Party organisations. Rizhi: work logs, Renwu: claimed tasks, Rank: points, each a row a unit: name, figure.

/** A member's points: name, unit, points, party-member id. */
export type MemberPoints = StatisticsTuple<string, string, number, Id>

/** One unit's opinions, work logs and claimed services, in this order; the unit "汇总" holds the totals. */
export interface DynamicsEntry {
  /** Named so for party groups, and `partyBranchName` for branches and general branches. */
  partyGroupName?: string
  partyBranchName?: string
  data: StatisticsTuple[]
}

export interface PartyMemberWorkCounts {
  score?: number | null
  publicOpinionNumber: number
  workLogNumber: number
  claimTaskNumber: number
  rank: number
}

export interface CommitteeCounters {
  residents: number
  partyGeneralBranch: number
  partyBranch: number
  partyMember: number
  activePersonnelTotal: number
  partyCommitteeScore: number
}

export interface GeneralBranchTotals {
  familyMemberTotal: number
  partyBranchTotal: number
  partyGroupsTotal: number
  partyMemberTotal: number
  activePersonnelTotal: number
  generalBranchIntegral: number
}

// … a party branch: its members and groups

export const PartyMemberCount = (userId: Id, query?: object) =>
  get<PartyMemberWorkCounts>(inCommunity`/partybranchstatistics/partymember/${userId}`, query)
export const PartyGroupCount = (branchId: Id, query?: object) =>
  getList<DynamicsEntry>(inCommunity`/partybranchstatistics/partygroup/${branchId}`, query)
export const PartyGroupRizhi = (branchId: Id) =>
  getList<StatisticsTuple>(inCommunity`/partybranchstatistics/partygrouplog/${branchId}`)
export const PartyGroupRenwu = (branchId: Id) =>
  getList<StatisticsTuple>(inCommunity`/partybranchstatistics/partygroupclaim/${branchId}`)
export const PartyGroupRank = (branchId: Id) =>
  getList<StatisticsTuple>(inCommunity`/partybranchstatistics/partygroupscore/${branchId}`)
/** `id` repeats the branch, `PId` is a cycle, `PartyGroupId` a group or 0 for all. */
export const PartyRank = (branchId: Id, query: { id: Id; PId?: Id; PartyGroupId?: Id }) =>
  getList<MemberPoints>(inCommunity`/partybranchstatistics/personalscore/${branchId}`, query)
export const getBranchpdf = (branchId: Id, cycleId: Id) => getList<ReportDocument>(
  inCommunity`/partybranchstatistics/${branchId}/partybranchpdf/${cycleId}?pid=${branchId}&cid=${cycleId}`,
)

// … the committee: its branches

export const CommitteeCount = () => get<CommitteeCounters>(inCommunity`/partybranchstatistics/count`)
export const PartyBranchCount = () => getList<DynamicsEntry>(inCommunity`/partybranchstatistics/partybranch`)
export const PartyBranchRizhi = () => getList<StatisticsTuple>(inCommunity`/partybranchstatistics/partybranchlog`)
export const PartyBranchRenwu = () => getList<StatisticsTuple>(inCommunity`/partybranchstatistics/partybranchclaim`)
export const PartyBranchRank = () => getList<StatisticsTuple>(inCommunity`/partybranchstatistics/partybranchscore`)
export const PartyCommitteeRank = () => getList<MemberPoints>(inCommunity`/partybranchstatistics/personscore`)
/** `Time` is a month, YYYY-MM. */
export const getCommitteepdf = (query: { Time: string }) =>
  get<{ name: string; monthlyReportImagePath?: string | null }>(inCommunity`/partybranchstatistics/partycommitteepdf`, query)

// … the committee: its general branches

export const GeneralBranchCount = () => getList<DynamicsEntry>(inCommunity`/partygeneralbranchstatistics/partybranch`)
export const GeneralRizhi = () =>
  getList<StatisticsTuple>(inCommunity`/partygeneralbranchstatistics/partygeneralbranchlog`)
export const GeneralRenwu = () =>
  getList<StatisticsTuple>(inCommunity`/partygeneralbranchstatistics/partygeneralbranchclaim`)
export const GeneralRank = () =>
  getList<StatisticsTuple>(inCommunity`/partygeneralbranchstatistics/partygeneralbranchscore`)
export const GeneralCommitteeRank = () =>
  getList<MemberPoints>(inCommunity`/partygeneralbranchstatistics/personscore`)

// … a general branch: its branches

export const PartyGeneralBranchMember = (generalBranchId: Id, query?: object) =>
  get<GeneralBranchTotals>(inCommunity`/partygeneralbranchstatistics/${generalBranchId}/personnel/total`, query)
export const PartyGeneralBranchCount = (generalBranchId: Id) =>
  getList<DynamicsEntry>(inCommunity`/partygeneralbranchstatistics/partybranch/${generalBranchId}`)
export const PartyGeneralBranchRizhi = (generalBranchId: Id) =>
  getList<StatisticsTuple>(inCommunity`/partygeneralbranchstatistics/partybranchlog/${generalBranchId}`)
export const PartyGeneralBranchRenwu = (generalBranchId: Id) =>
  getList<StatisticsTuple>(inCommunity`/partygeneralbranchstatistics/partybranchclaim/${generalBranchId}`)
export const PartyGeneralBranchRank = (generalBranchId: Id) =>
  getList<StatisticsTuple>(inCommunity`/partygeneralbranchstatistics/partybranchscore/${generalBranchId}`)
export const PartyGeneralRank = (generalBranchId: Id, query?: object) =>
  getList<MemberPoints>(inCommunity`/partygeneralbranchstatistics/personalscore/${generalBranchId}`, query)
