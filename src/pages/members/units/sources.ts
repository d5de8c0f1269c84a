// Where a committee and a general branch get their units and members from.
import {
  branchList, branchParty, generalBranchParty, generalPartyBranchList, type BranchOverview, type OrganisationMemberRow,
} from '@/api/organisation'
import type { Id } from '@/api/records'
import type { Figure } from '@/components/FigureGrid.vue'
import type { OrganisationKind } from '@/domain/organisation/own'

/**
 * The shape that both kinds of units are brought to, so that lists can show branches and general
 * branches alike. The server names the same facts differently for each.
 */
export interface Unit {
  id: Id
  name: string
  secretary: string
  size: number
}

interface Overview {
  counters: Figure[]
  units: Unit[]
}

export interface UnitSource {
  /**
   * Both implementations let a failed request reject; the message for it stands beside the call in
   * failed. A source that needs no id simply ignores ownId.
   */
  ask(ownId: Id): Promise<Overview>
  failed: string
  /**
   * Asks for no more than an id, so a whole Unit can be passed as it is.
   */
  askMembers(unit: { id: Id }): Promise<OrganisationMemberRow[]>
  membersFailed: string
}

export const countersOf = (units: Figure, members: number, active: number): Figure[] =>
  [units, { label: '党员人数', value: members }, { label: '活跃党员数', value: active }]

/**
 * Builds a source around one way of asking, since only the query differs between its two users.
 * The counters are the server's own numbers, not counted from the list: when partyBranchesList is
 * null, units is empty while the counters keep their values.
 */
const branchesFrom = (askBranches: (ownId: Id) => Promise<BranchOverview>): UnitSource => ({
  async ask(ownId) {
    const { partyBranchesNumber, partyMembersNumber, activeNumber, partyBranchesList } = await askBranches(ownId)
    return {
      counters: countersOf({ label: '党支部数', value: partyBranchesNumber }, partyMembersNumber, activeNumber),
      units: (partyBranchesList ?? []).map(branch => ({
        id: branch.partyBranchId,
        name: branch.partyBranchesName,
        secretary: branch.partyBranchSecretaryName,
        size: branch.partyBranchPartyMembersNumber,
      })),
    }
  },
  failed: '获取党支部信息失败,请重试!',
  askMembers: branchParty,
  membersFailed: '获取支部成员失败,请重试!',
})

const generalBranches: UnitSource = {
  async ask() {
    const { partyGeneralBranchesNumber, partyMembersNumber, activeNumber, partyGeneralBranchesList } =
      await generalPartyBranchList()
    return {
      counters: countersOf({ label: '党总支数', value: partyGeneralBranchesNumber }, partyMembersNumber, activeNumber),
      units: (partyGeneralBranchesList ?? []).map(general => ({
        id: general.partyGeneralBranchId,
        name: general.partyGeneralBranchesName,
        secretary: general.partyGeneralBranchSecretaryName,
        size: general.partyGeneralBranchPartyMembersNumber,
      })),
    }
  },
  failed: '获取党总支信息失败,请重试!',
  askMembers: generalBranchParty,
  membersFailed: '获取党总支成员失败,请重试!',
}

/**
 * Only generalBranch filters by its own id; committeeOfBranches drops the id and asks for the
 * unfiltered list. The Record type demands a source for each kind except 'branch', so a kind added
 * to OrganisationKind does not compile until it has one here.
 */
export const unitSources: Record<Exclude<OrganisationKind, 'branch'>, UnitSource> = {
  generalBranch: branchesFrom(id => branchList({ PartyGeneralBranchId: id })),
  committeeOfBranches: branchesFrom(() => branchList()),
  committeeOfGeneralBranches: generalBranches,
}
