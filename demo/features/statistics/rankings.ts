// Units and party members side by side: for the organisations that lead them, and for the members themselves.
import { Hono, type Context } from 'hono'
import type { PointsRankingRow } from '../../../src/api/organisation'
import type { CommitteeCounters, GeneralBranchTotals } from '../../../src/api/statistics'
import { activeAmong, countOf, memberPoints, pointsOf, rankAmong } from '../../records/points'
import {
  branchOf, branchUnits, branchesUnder, generalBranchOf, generalBranchUnits, groupUnits, membersIn, ownMember, type Unit,
} from '../../records/units'
import type { PartyBranch, PartyMember } from '../../seed/staff'
import type { Env } from '../../server/frame'
import { pageOf } from '../../server/paging'
import { committeeOnly } from '../../server/roles'
import { sum } from '../../server/sum'
import type { Place } from '../../world'

type Call = Context<Env>
/**
 * Turns units into rows and knows nothing of the request. The of… wrappers below choose the units,
 * so any table can be served at any level.
 */
type Table = (place: Place, units: Unit[]) => object[]

/**
 * No cycle is passed on to pointsOf here, unlike in the rankings below, where the caller may name
 * one.
 */
const pointsOfAll = (place: Place, members: PartyMember[]) => sum(members.map(member => pointsOf(place, member)))

// What is told of units, in the current cycle

const counted = (kind: 'visits' | 'claimed'): Table => (place, units) =>
  units.map(({ name, members }) => ({ item1: name, item2: countOf(place, members, kind) }))
/**
 * The rows stay in the order of the units, while the points table below is sorted.
 */
const logs = counted('visits')
const claims = counted('claimed')
/**
 * The highest points come first. Sorting in place is harmless to the units, because map has just
 * made a new array.
 */
const scores: Table = (place, units) =>
  units.map(({ name, members }) => ({ item1: name, item2: pointsOfAll(place, members) })).sort((a, b) => b.item2 - a.item2)

// Which units a call means

const branchesOfGeneral = (c: Call) => branchesUnder(c.var.place, generalBranchOf(c.var, c.req.param('id')).id)

/**
 * One row for each group of the branch in the path. These routes have no role check of their own:
 * branchOf gets the caller along with the id and has to refuse a branch that is not theirs.
 */
const ofBranch = (table: Table) => (c: Call) =>
  c.json(table(c.var.place, groupUnits(c.var.place, branchOf(c.var, c.req.param('id')))))
/**
 * One row for each branch under a general branch. Here generalBranchOf, called through
 * branchesOfGeneral, does the refusing.
 */
const ofGeneralBranch = (table: Table) => (c: Call) => c.json(table(c.var.place, branchUnits(c.var.place, branchesOfGeneral(c))))
/**
 * Takes no id and looks at no caller, so its routes must stand behind committeeOnly.
 */
const ofAllBranches = (table: Table) => (c: Call) =>
  c.json(table(c.var.place, branchUnits(c.var.place, c.var.place.partyBranches)))
/**
 * Also without a check of the caller; here a row is a whole general branch.
 */
const ofAllGeneralBranches = (table: Table) => (c: Call) => c.json(table(c.var.place, generalBranchUnits(c.var.place)))

/**
 * Adds up any set of branches. One general branch passes its own, and the committee's counters
 * pass all of them, so both levels are counted by the same rules.
 */
function totalsOf(place: Place, branches: PartyBranch[]): GeneralBranchTotals {
  const members = membersIn(place, branches)
  // Households belong to a branch through its grid. Filtering them with some counts a household
  // once even if two of the branches share a grid.
  const households = place.households.filter(one => branches.some(branch => branch.gridId === one.gridId))
  return {
    familyMemberTotal: sum(households.map(one => one.members.length)),
    partyBranchTotal: branches.length,
    partyGroupsTotal: branches.flatMap(branch => groupUnits(place, branch)).length,
    partyMemberTotal: members.length,
    activePersonnelTotal: activeAmong(place, members).length,
    generalBranchIntegral: pointsOfAll(place, members),
  }
}

/** A page of the ranking among those whom the calling member competes with. */
const rankingAmong = (isRival: (member: PartyMember, self: PartyMember) => boolean) => (c: Call) => {
  const { place } = c.var
  const self = ownMember(c.var)
  // Both rules used below also admit the calling member, so they appear in their own ranking.
  const rivals = place.partyMembers.filter(member => isRival(member, self))
  // Runs parallel to rivals: points[i] belongs to rivals[i], which the next step relies on.
  // Filtering or sorting either one before then would give members the scores of others.
  const points = rivals.map(member => pointsOf(place, member, c.req.query('performanceAppraisalCycleId')))
  // Each rank is taken among the points of all rivals, not of one page, so a second page carries
  // on where the first ended.
  const rows = rivals.map(({ name, partyBranchName = '' }, i): PointsRankingRow =>
    ({ ranking: rankAmong(points, points[i]!), partyMemberName: name, partyBranchName, score: points[i]! }))
  // Sorting has to come before paging, or a page would hold arbitrary members. Those with the same
  // rank keep their order, as sort is stable.
  return c.json(pageOf(c, rows.sort((a, b) => a.ranking - b.ranking)))
}

/**
 * Routes with an id are limited by the lookup of that unit, and those for the whole community by
 * committeeOnly. The two member rankings at the end take neither and start from the caller's own
 * membership instead.
 */
export const rankings = new Hono<Env>()
  .get('/partybranchstatistics/partygrouplog/:id', ofBranch(logs))
  .get('/partybranchstatistics/partygroupclaim/:id', ofBranch(claims))
  .get('/partybranchstatistics/partygroupscore/:id', ofBranch(scores))

  .get('/partygeneralbranchstatistics/:id/personnel/total', c => c.json(totalsOf(c.var.place, branchesOfGeneral(c))))
  .get('/partygeneralbranchstatistics/partybranchlog/:id', ofGeneralBranch(logs))
  .get('/partygeneralbranchstatistics/partybranchclaim/:id', ofGeneralBranch(claims))
  .get('/partygeneralbranchstatistics/partybranchscore/:id', ofGeneralBranch(scores))
  .get('/partygeneralbranchstatistics/personalscore/:id', ofGeneralBranch(memberPoints))

  .get('/partybranchstatistics/count', committeeOnly, c => {
    const { place } = c.var
    // Given all branches, generalBranchIntegral is the sum over the members of all of them, which
    // is why it can be passed on as the committee's score.
    const totals = totalsOf(place, place.partyBranches)
    return c.json<CommitteeCounters>({
      residents: totals.familyMemberTotal,
      partyGeneralBranch: place.generalBranches.length,
      partyBranch: totals.partyBranchTotal,
      partyMember: totals.partyMemberTotal,
      activePersonnelTotal: totals.activePersonnelTotal,
      partyCommitteeScore: totals.generalBranchIntegral,
    })
  })
  .get('/partybranchstatistics/partybranchlog', committeeOnly, ofAllBranches(logs))
  .get('/partybranchstatistics/partybranchclaim', committeeOnly, ofAllBranches(claims))
  .get('/partybranchstatistics/partybranchscore', committeeOnly, ofAllBranches(scores))
  .get('/partybranchstatistics/personscore', committeeOnly, ofAllBranches(memberPoints))
  .get('/partygeneralbranchstatistics/partygeneralbranchlog', committeeOnly, ofAllGeneralBranches(logs))
  .get('/partygeneralbranchstatistics/partygeneralbranchclaim', committeeOnly, ofAllGeneralBranches(claims))
  .get('/partygeneralbranchstatistics/partygeneralbranchscore', committeeOnly, ofAllGeneralBranches(scores))
  .get('/partygeneralbranchstatistics/personscore', committeeOnly, ofAllGeneralBranches(memberPoints))

  .get('/partymemberscore/ranking/partybranch', rankingAmong((member, self) => member.partyBranchId === self.partyBranchId))
  .get('/partymemberscore/ranking/community', rankingAmong(() => true))
