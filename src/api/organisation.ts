import { get, getList, getPage, post } from './request'
import { asFigure, rowsOf } from './answers'
import { inCommunity } from './path'
import type { AppraisalCycle, Id, LowerPaging, Paging } from './records'

// People

export interface PartyMemberRecord {
  /** The party-member id; `userId` is the account that the member logs in with. */
  id: Id
  userId: Id
  name: string
  tel?: string
  gridId: Id
  gridName?: string
  partyBranchName?: string
  workUnits?: string
  position?: string
  /** The grid member who looks after this member's grid. */
  gridMemberName?: string
  gridMemberTel?: string
}

export interface GridMemberRecord {
  userId: Id
  gridId: Id
  name: string
  tel?: string
  gridName?: string
}

export interface MemberProfile {
  name?: string
  tel?: string
  partyBranchName?: string
  /** 1 man, 2 woman */
  gender?: number
  birthdayOrAge?: string
  joinpartyTime?: string
  workUnits?: string
  position?: string
  /** Professional speciality (专业特长). */
  jProfessionalCompetenceobs?: string
}

/** A member as the lists of a party group, a branch or a general branch show them. */
export interface OrganisationMemberRow extends MemberProfile {
  id: Id
  userId: Id
  /** In the rows of a branch or general branch. */
  leader?: boolean
  /** In the rows of a party group: its name. */
  partyGroup?: string
}

export interface PartyMemberDetailRecord extends MemberProfile {
  score?: number | null
  visitLogs?: number
  visitPublicOpinion?: number
  /** A fraction: 0.5 is 50 %. */
  visitRate?: number
  serviceClaim?: number
  serviceCompleted?: number
  taskDurations?: number
  serviceScore?: number
  /** Households and residents in the member's care. */
  visitsTotal?: number
  numberOfPeople?: number
}

export interface PartyMemberQuery extends Partial<Paging> {
  Name?: string
  GridId?: Id
  UserId?: Id
  /** The same filter, as the daily screening spells it. */
  userId?: Id
}

export const dangyuanList = (query: PartyMemberQuery) =>
  getPage<PartyMemberRecord>(inCommunity`/partymember/partymember/list`, query)
export const wanggeyuanList = (query: Paging) => getPage<GridMemberRecord>(inCommunity`/gridmember/list`, query)
export const partyMemberDetail = (memberId: Id) =>
  get<PartyMemberDetailRecord>(inCommunity`/partymemberscore/${memberId}?id=${memberId}`)

// Party branches and their groups

export interface PartyBranchRecord {
  id: Id
  /** The account that logs in for this branch. */
  userId: Id
  gridId: Id
  partyBranchName: string
}

export interface PartyGroupRow {
  id: Id
  partyBranchId: Id
  /** The group's name. */
  partyGroups: string
  /** The leader's name, and the leader's account. */
  partyMember: string
  userId: Id
  /** How many members the group has. */
  count: number
}

export interface BranchTotals {
  /** Residents of the branch's grid. */
  familyMemberTotal: number
  partyGroupsTotal: number
  partyMemberTotal: number
  activePersonnelTotal: number
  branchIntegral: number
}

export const PartyBranch = (query: Paging) => getPage<PartyBranchRecord>(inCommunity`/partybranch`, query)
export const PartyGroup = (branchId: Id, query?: object) =>
  getList<PartyGroupRow>(inCommunity`/partybranch/${branchId}/partygroup`, query)
export const PartyMemberList = (branchId: Id, groupId: Id, query: Paging) =>
  getPage<OrganisationMemberRow>(inCommunity`/partybranch/${branchId}/partygroup/${groupId}/partymember`, query)
export const PartyBranchMember = (branchId: Id, query?: object) =>
  get<BranchTotals>(inCommunity`/partybranch/${branchId}/personnel/total`, query)
export const PartyMemberTotal = (branchId: Id, memberId: Id, query?: object) =>
  get(inCommunity`/partybranch/${branchId}/partymember/${memberId}/integral`, query)
export const PartyMemberwork = (branchId: Id, memberId: Id, query?: object) =>
  get(inCommunity`/partybranch/${branchId}/partymember/${memberId}/worker/total`, query)
export const BranchActive = (branchId: Id, query?: object) =>
  get(inCommunity`/partybranch/${branchId}/active`, query)

// The committee's branches and general branches

export interface PartyBranchSummary {
  partyBranchId: Id
  partyBranchesName: string
  partyBranchSecretaryName: string
  partyBranchPartyMembersNumber: number
}

export interface BranchOverview {
  activeNumber: number
  partyBranchesNumber: number
  partyMembersNumber: number
  partyBranchesList?: PartyBranchSummary[] | null
}

export interface GeneralBranchRecord {
  id: Id
  /** The account that logs in for this general branch. */
  userId: Id
}

export interface GeneralBranchSummary {
  partyGeneralBranchId: Id
  partyGeneralBranchesName: string
  partyGeneralBranchSecretaryName: string
  partyGeneralBranchPartyMembersNumber: number
}

export interface GeneralBranchOverview {
  activeNumber: number
  partyGeneralBranchesNumber: number
  partyMembersNumber: number
  /** Empty, or nothing, when the committee leads its branches directly. */
  partyGeneralBranchesList?: GeneralBranchSummary[] | null
}

/** An overview may lack its list, but not everything. */
async function told<Overview extends object>(asked: Promise<Overview>) {
  const overview = await asked
  if (!Object.keys(overview).length) throw new Error('no overview')
  return overview
}

/** All branches of the committee, or those of one general branch. */
export const branchList = (query?: { PartyGeneralBranchId: Id }) =>
  told(get<BranchOverview>(inCommunity`/partycommittee/list`, query))
export const branchParty = (query: { id: Id }) =>
  getList<OrganisationMemberRow>(inCommunity`/partycommittee/list/partymembers`, query)
export const generalPartyBranchList = () =>
  told(get<GeneralBranchOverview>(inCommunity`/partycommittee/partygeneralbranch/list`))
export const generalBranchParty = (query: { id: Id }) =>
  getList<OrganisationMemberRow>(inCommunity`/partycommittee/partygeneralbranch/list/partymembers`, query)
export const generalPartyBranch = () => getPage<GeneralBranchRecord>(inCommunity`/partygeneralbranch`)

// Points and rankings

export interface PointsRankingRow {
  ranking: number
  partyMemberName: string
  partyBranchName: string
  score: number
}

export interface OwnRanking {
  partyMemberName?: string
  score?: number
  /** Among all members of the city, and within the member's own work unit. */
  totalRanking?: number
  unitRanking?: number
  communityRanking?: number
  partyBranchRanking?: number
  rankingStatisticalTime?: string
}

export interface RankingQuery extends LowerPaging {
  performanceAppraisalCycleId: Id
}

/** The ranking within the member's own branch; the branches themselves are `PartyBranch`. */
export const partyBranch = (query: RankingQuery) =>
  getPage<PointsRankingRow>(inCommunity`/partymemberscore/ranking/partybranch`, query)
export const communityRanking = (query: RankingQuery) =>
  getPage<PointsRankingRow>(inCommunity`/partymemberscore/ranking/community`, query)
export const myRanking = (query?: { performanceAppraisalCycleId: Id }) =>
  get<OwnRanking>(inCommunity`/partymemberscore/ranking`, query)

// A member's reports and the comments of the organisation department

export interface ReportDocument {
  name: string
  pdfImagePath: string
}

export interface EvaluationInfo {
  id: Id
  /** 1 like, 2 encouragement, 3 evaluation */
  partyMemberEvaluationType: number
  createDate: string
  comments: string
}

export const getpdf = (userId: Id, query: { performanceAppraisalCycleId: Id; isUpdate: boolean }) =>
  getList<ReportDocument>(inCommunity`/partymemberscore/getpdf/${userId}`, query)
export const partymemberhistoryform = async (cycleId: Id) => rowsOf(await post<ReportDocument[] | null>(
  inCommunity`/partymemberhistoryform?performanceAppraisalCycleId=${cycleId}`, {}, { isWrite: false },
))
export const evaluationinfo = () => getList<EvaluationInfo>(inCommunity`/partymemberscore/evaluationinfo`)

// Open work

export interface ToDoCounts {
  /** Households in the member's care that still wait for a visit. */
  notVisitNumber: number
  notCompleteNumber: number
  /** True while the open tasks still wait to be assigned. */
  isManyPeopleTask: boolean
  taskNumbers: Id[]
}

export const partyUndo = (memberId: Id) =>
  get<ToDoCounts>(inCommunity`/partymemberscore/${memberId}/incompletestatistics?id=${memberId}`)
export const partyBranchUndo = async (branchId: Id) =>
  asFigure(await get<number>(inCommunity`/partybranchsecretary/${branchId}/incompletestatistics?id=${branchId}`))

// Appraisal cycles

export const CurrentCycle = () => get<AppraisalCycle | null>(inCommunity`/performanceappraisalcycle`)
export const CycleList = () => getList<AppraisalCycle>(inCommunity`/performanceappraisalcycle/list`)
