/*
 * Serves the figures a party organisation sees about its units and members, all of them reads. A
 * route first resolves the id in its path or query against the caller, through helpers such as
 * branchOf, groupOf or memberOf, and then turns the result into units with their members. Counts
 * and points come from the shared functions in records/points, so that tiles, details, rankings
 * and dynamics agree. Reads with no id to resolve are limited by role instead.
 */
import { Hono } from 'hono'
import type {
  BranchOverview, BranchTotals, GeneralBranchOverview, PartyGroupRow, PartyMemberDetailRecord,
} from '../../../src/api/organisation'
import type { DynamicsEntry, PartyMemberWorkCounts } from '../../../src/api/statistics'
import { POINTS, activeAmong, countOf, memberPoints, pointsOf, rankAmong, workOf } from '../../records/points'
import {
  branchOf, branchUnits, branchesOf, branchesUnder, generalBranchOf, generalBranchUnits, groupOf, groupUnits,
  memberOf, membersIn, type Unit,
} from '../../records/units'
import { roundOf } from '../../records/work'
import type { PartyMember } from '../../seed/staff'
import type { Env } from '../../server/frame'
import { pageOf } from '../../server/paging'
import { allow, committeeOnly } from '../../server/roles'
import { sum } from '../../server/sum'
import type { Place } from '../../world'

/**
 * Each pair is the label shown and the key countOf understands. The order fixes the order of the
 * rows in each entry, so changing it changes the answer.
 */
const kindsOfWork = [['民意征集', 'opinions'], ['工作日志', 'visits'], ['认领服务', 'claimed']] as const

/** What each unit has done and how that ranks, and then the totals. */
function dynamicsOf(place: Place, units: Unit[], nameField: 'partyGroupName' | 'partyBranchName'): DynamicsEntry[] {
  // One row for each kind of work and one column for each unit. With opinions [4, 1] for two
  // units, the first entry shows 4, the second 1 and the summary 5.
  const counts = kindsOfWork.map(([, kind]) => units.map(unit => countOf(place, unit.members, kind)))
  // The callback decides which figure of a kind to show: a unit picks its own column, the summary
  // adds them all up. The rank is taken among the units' figures for the same kind.
  const entry = (name: string, figureAmong: (figures: number[]) => number) => ({
    [nameField]: name,
    data: kindsOfWork.map(([item1], k) => {
      const item2 = figureAmong(counts[k]!)
      return { item1, item2, item3: rankAmong(counts[k]!, item2), item4: 0 }
    }),
  })
  return [...units.map((unit, i) => entry(unit.name, figures => figures[i]!)), entry('汇总', sum)]
}

function detailOf(place: Place, member: PartyMember): PartyMemberDetailRecord {
  const { visits, opinions, claimed, completed } = workOf(place, member)
  // The round concerns the households due for a visit, which is not the number of visit logs:
  // several logs on one household raise visitLogs but not visitsTotal.
  const { due, done } = roundOf(place, member.userId)
  // The member's own fields come first, so the computed ones win where names coincide. With nobody
  // due the rate is 0 and not a division by zero; with 3 of 4 done it is 0.75.
  return {
    ...member,
    score: pointsOf(place, member),
    visitLogs: visits.length,
    visitPublicOpinion: opinions.length,
    visitRate: due.length && done.length / due.length,
    serviceClaim: claimed.length,
    serviceCompleted: completed.length,
    taskDurations: sum(completed.map(task => task.taskDuration ?? 0)),
    serviceScore: POINTS.completedTask * completed.length,
    visitsTotal: due.length,
    numberOfPeople: sum(due.map(household => household.members.length)),
  }
}

/**
 * Members are counted once for each unit they appear in, so the units passed in must not overlap.
 */
function headcountOf(place: Place, units: Unit[]) {
  const all = units.flatMap(unit => unit.members)
  return { partyMembersNumber: all.length, activeNumber: activeAmong(place, all).length }
}

/** What a party organisation reads of its units and members. */
export const members = new Hono<Env>()
  // Who belongs to it

  .get('/partybranch/:id/partygroup', c =>
    c.json(groupUnits(c.var.place, branchOf(c.var, c.req.param('id'))).map((group): PartyGroupRow => {
      // Picks the fields one by one, so that the group's members stay out of the answer and only
      // their number goes in.
      const { id, partyBranchId, partyGroups, partyMember, userId } = group
      return { id, partyBranchId, partyGroups, partyMember, userId, count: group.members.length }
    })))

  .get('/partybranch/:id/partygroup/:groupId/partymember', c =>
    c.json(pageOf(c, groupOf(c.var, c.req.param('id'), c.req.param('groupId')).members)))

  .get('/partybranch/:id/personnel/total', c => {
    const { place } = c.var
    // Resolving the branch comes before any counting, so a caller who may not read it is refused
    // here. Residents are counted through the branch's grid, party members through the branch
    // itself.
    const branch = branchOf(c.var, c.req.param('id'))
    const all = membersIn(place, [branch])
    return c.json<BranchTotals>({
      familyMemberTotal: sum(place.households.filter(one => one.gridId === branch.gridId).map(one => one.members.length)),
      partyGroupsTotal: groupUnits(place, branch).length,
      partyMemberTotal: all.length,
      activePersonnelTotal: activeAmong(place, all).length,
      branchIntegral: sum(all.map(member => pointsOf(place, member))),
    })
  })

  .get('/partycommittee/list', allow('PartyCommittee', 'GeneralPartyBranch'), c => {
    const { place } = c.var
    const id = c.req.query('PartyGeneralBranchId')
    // With an id the branches are those under that general branch, provided the caller may read
    // it; without one they are the branches the caller has anyway.
    const units = branchUnits(place, id ? branchesUnder(place, generalBranchOf(c.var, id).id) : branchesOf(c.var))
    return c.json<BranchOverview>({
      ...headcountOf(place, units),
      partyBranchesNumber: units.length,
      partyBranchesList: units.map(unit => ({
        partyBranchId: unit.id,
        partyBranchesName: unit.name,
        partyBranchSecretaryName: unit.secretary,
        partyBranchPartyMembersNumber: unit.members.length,
      })),
    })
  })

  .get('/partycommittee/partygeneralbranch/list', committeeOnly, c => {
    const { place } = c.var
    const units = generalBranchUnits(place)
    // The headcount runs over the branches, while the list and its number are about the general
    // branches.
    return c.json<GeneralBranchOverview>({
      ...headcountOf(place, branchUnits(place, place.partyBranches)),
      partyGeneralBranchesNumber: units.length,
      partyGeneralBranchesList: units.map(unit => ({
        partyGeneralBranchId: unit.id,
        partyGeneralBranchesName: unit.name,
        partyGeneralBranchSecretaryName: unit.secretary,
        partyGeneralBranchPartyMembersNumber: unit.members.length,
      })),
    })
  })

  .get('/partycommittee/list/partymembers', c => c.json(membersIn(c.var.place, [branchOf(c.var, c.req.query('id'))])))

  .get('/partycommittee/partygeneralbranch/list/partymembers', c =>
    c.json(membersIn(c.var.place, branchesUnder(c.var.place, generalBranchOf(c.var, c.req.query('id')).id))))

  // What its units have done

  .get('/partybranchstatistics/partygroup/:id', c =>
    c.json(dynamicsOf(c.var.place, groupUnits(c.var.place, branchOf(c.var, c.req.param('id'))), 'partyGroupName')))

  .get('/partybranchstatistics/partybranch', committeeOnly, c =>
    c.json(dynamicsOf(c.var.place, branchUnits(c.var.place, c.var.place.partyBranches), 'partyBranchName')))

  .get('/partygeneralbranchstatistics/partybranch', committeeOnly, c =>
    c.json(dynamicsOf(c.var.place, generalBranchUnits(c.var.place), 'partyBranchName')))

  .get('/partygeneralbranchstatistics/partybranch/:id', c => {
    const { place } = c.var
    // The general branch is resolved against the caller first; branchesUnder is given only the id
    // that comes out of it.
    const branches = branchesUnder(place, generalBranchOf(c.var, c.req.param('id')).id)
    return c.json(dynamicsOf(place, branchUnits(place, branches), 'partyBranchName'))
  })

  // What its members have done

  .get('/partybranchstatistics/personalscore/:id', c => {
    const { place } = c.var
    const id = c.req.param('id')
    // A missing or non-numeric parameter gives NaN and 0 counts as none too, so all these cases
    // lead to every group of the branch.
    const groupId = Number(c.req.query('PartyGroupId'))
    // groupOf gets both ids because a group has to belong to the branch in the path; without a
    // group, branchOf does the checking.
    const groups = groupId ? [groupOf(c.var, id, groupId)] : groupUnits(place, branchOf(c.var, id))
    return c.json(memberPoints(place, groups, c.req.query('PId')))
  })

  .get('/partybranchstatistics/partymember/:userId', c => {
    const { place } = c.var
    // This path takes the userId, while the score record at the end takes the member's id; the two
    // cannot be exchanged.
    const member = memberOf(c.var, 'userId', c.req.param('userId'))
    const { opinions, visits, claimed } = workOf(place, member)
    // The same score is shown and ranked. The rank is among all party members of the place, not
    // just those of the branch.
    const score = pointsOf(place, member)
    return c.json<PartyMemberWorkCounts>({
      score,
      publicOpinionNumber: opinions.length,
      workLogNumber: visits.length,
      claimTaskNumber: claimed.length,
      rank: rankAmong(place.partyMembers.map(one => pointsOf(place, one)), score),
    })
  })

  .get('/partymemberscore/:id{[0-9]+}', c => c.json(detailOf(c.var.place, memberOf(c.var, 'id', c.req.param('id')))))
