// Where each party organisation has its figures from, and how it names them.
import { PartyBranchMember } from '@/api/organisation'
import type { Id, StatisticsTuple } from '@/api/records'
import * as api from '@/api/statistics'
import type { OrganisationKind } from '@/domain/organisation/own'

/**
 * Each request takes the organisation's id, so a page can call them all alike. One that needs no
 * id may leave the parameter out.
 */
type Ask<T> = (id: Id) => Promise<T>

/**
 * What a page needs to show one kind of organisation. `counts` is typed loosely because each kind
 * answers with other fields; the keys of `counters` say which of them are shown, and must match
 * the answer's names.
 */
interface Figures {
  counts: Ask<object>
  /** The labels of the counts, by field. */
  counters: Record<string, string>
  /** A row for each unit, the next level down. */
  logs: Ask<StatisticsTuple[]>
  claims: Ask<StatisticsTuple[]>
  ranking: Ask<StatisticsTuple[]>
  rankingFailed: string
  /** Over the units of the ranking. */
  unit: string
  members: Ask<api.MemberPoints[]>
  /** Over the members' units. */
  unitOfMember: string
  /** The page with the members' points in any cycle. */
  more?: string
}

/**
 * Spread in before a kind's own fields, so whatever the kind sets itself would win.
 */
const ofBranches = { unit: '党支部', rankingFailed: '获取本周期支部积分情况失败,请重试!' }

/**
 * Both kinds of committee share their counts and labels, and differ in the requests for the level
 * below.
 */
const committee = {
  ...ofBranches,
  counts: api.CommitteeCount,
  counters: {
    residents: '居民人数', partyGeneralBranch: '党总支', partyBranch: '党支部', partyMember: '党员',
    activePersonnelTotal: '活跃用户', partyCommitteeScore: '党委总分',
  },
}

/**
 * An empty text is replaced as well as a missing one, so the column of units has no blank cells.
 * The rows are copied, not changed.
 */
const withUnit = (rows: api.MemberPoints[]) => rows.map(row => ({ ...row, item2: row.item2 || '无' }))

/**
 * The `Record` type makes the compiler demand an entry for every `OrganisationKind`.
 */
export const organisations: Record<OrganisationKind, Figures> = {
  branch: {
    counts: PartyBranchMember,
    counters: {
      familyMemberTotal: '网格居民', partyGroupsTotal: '党小组', partyMemberTotal: '党员', activePersonnelTotal: '活跃用户',
      branchIntegral: '支部积分',
    },
    logs: api.PartyGroupRizhi,
    claims: api.PartyGroupRenwu,
    ranking: api.PartyGroupRank,
    rankingFailed: '获取本周期小组积分情况失败,请重试!',
    unit: '党小组',
    // The request wants the id twice, on its own and in the query, so it can't be passed on
    // directly like its neighbours.
    members: id => api.PartyRank(id, { id }),
    unitOfMember: '所在小组',
    more: 'partyscore/index',
  },
  generalBranch: {
    ...ofBranches,
    counts: api.PartyGeneralBranchMember,
    counters: {
      familyMemberTotal: '网格居民', partyBranchTotal: '党支部', partyGroupsTotal: '党小组', partyMemberTotal: '党员',
      activePersonnelTotal: '活跃用户', generalBranchIntegral: '总支积分',
    },
    logs: api.PartyGeneralBranchRizhi,
    claims: api.PartyGeneralBranchRenwu,
    ranking: api.PartyGeneralBranchRank,
    members: api.PartyGeneralRank,
    unitOfMember: '所在支部',
  },
  committeeOfGeneralBranches: {
    ...committee,
    logs: api.GeneralRizhi,
    claims: api.GeneralRenwu,
    ranking: api.GeneralRank,
    // This request takes no id, and some members may come without a unit.
    members: () => api.GeneralCommitteeRank().then(withUnit),
    unitOfMember: '所在总支',
  },
  committeeOfBranches: {
    ...committee,
    logs: api.PartyBranchRizhi,
    claims: api.PartyBranchRenwu,
    ranking: api.PartyBranchRank,
    members: () => api.PartyCommitteeRank().then(withUnit),
    unitOfMember: '所在支部',
  },
}
