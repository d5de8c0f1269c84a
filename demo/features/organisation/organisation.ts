/*
 * Answers who belongs to the place, what work waits for the caller and what has been done, and
 * lets leaders decide on export requests. Nearly all of it is worked out from the place on each
 * request, with no totals stored, so the numbers follow the records. Handlers that take an id of
 * the caller's in the path compare it with the login before they count. The decision on an export
 * request is the one write made here, and it can be made once.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { OwnRanking, ToDoCounts } from '../../../src/api/organisation'
import type { Id } from '../../../src/api/records'
import type { GridMonth, PartyMonth } from '../../../src/api/statistics'
import { hasGrid, ownGrids } from '../../records/people'
import { pointsOf } from '../../records/points'
import { branchesOf, isOrganisation, membersIn, ownBranch, ownMember } from '../../records/units'
import { DONE, isIn, monthlyRoundOf, openMeetingsOf, openTasksOf, roundOf, tasksOfGrid, urgingsOf } from '../../records/work'
import type { PartyMember } from '../../seed/staff'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, flag } from '../../server/input'
import { pageOf } from '../../server/paging'
import { leadersOnly } from '../../server/roles'
import { sum } from '../../server/sum'
import { thisMonth, today } from '../../server/time'
import type { Place } from '../../world'

/**
 * Shared by the three counts of waiting work, where the id in the path must belong to the caller.
 */
const notYours = () => refuse('只能查看自己的工作!', 403)

/** The rows hold phone numbers: whoever doesn't look after party members gets only their own. */
function membersKnownTo(caller: Caller) {
  // Three cases: an organisation gets the members of its branches, the roles listed below get
  // everybody in the place, and anyone else gets the row with their own account, or an empty list
  // if there is none.
  const { place, user } = caller
  if (isOrganisation(caller)) return membersIn(place, branchesOf(caller))
  const looksAfterThem = ['GridMember', 'CommunitySecretary', 'AdminMember'].includes(user.role.tag)
  return place.partyMembers.filter(one => looksAfterThem || one.userId === user.id)
}

function rankingOf(place: Place, self: PartyMember, cycleId?: Id): OwnRanking {
  // A rank is one more than the number of members with strictly more points, so equal scores share
  // a rank. With 90, 80, 80 and 70 points the ranks are 1, 2, 2 and 4.
  const score = pointsOf(place, self, cycleId)
  // Found once for the whole place; the ranks within a unit or branch only narrow this list. The
  // member is never in it, as no score is greater than itself.
  const better = place.partyMembers.filter(one => pointsOf(place, one, cycleId) > score)
  const placeAmong = (isRival: (member: PartyMember) => boolean) => better.filter(isRival).length + 1
  return {
    partyMemberName: self.name,
    score,
    totalRanking: placeAmong(() => true),
    communityRanking: placeAmong(() => true),
    unitRanking: placeAmong(one => one.workUnits === self.workUnits),
    partyBranchRanking: placeAmong(one => one.partyBranchId === self.partyBranchId),
    rankingStatisticalTime: `${today()}T00:00:00`,
  }
}

/** Members, branches and grids, what waits for them, and what they have done. */
export const organisation = new Hono<Env>()
  .get('/partymember/partymember/list', c => {
    // Either spelling of the user id will do. UserId has to stand first, because the default of
    // userId reads it.
    const { UserId, userId = UserId, GridId, Name = '' } = c.req.query()
    // The filters work on what membersKnownTo lets through, so no query can show a caller more
    // rows. A filter that is left out lets every row pass, and the empty Name is part of any name.
    return c.json(pageOf(c, membersKnownTo(c.var).filter(one =>
      (!userId || String(one.userId) === userId) && (!GridId || String(one.gridId) === GridId) && one.name.includes(Name))))
  })
  .get('/gridmember/list', c => c.json(pageOf(c, c.var.place.gridMembers)))
  .get('/partybranch', c => c.json(pageOf(c, c.var.place.partyBranches)))
  .get('/partygeneralbranch', c => c.json(pageOf(c, c.var.place.generalBranches)))

  // What waits to be done

  .get('/partymemberscore/:id/incompletestatistics', c => {
    const { place, user } = c.var
    // The path holds the id of the member's record, not of the account. Both must meet in one row;
    // the counting then goes by the account.
    if (!place.partyMembers.some(one => one.userId === user.id && String(one.id) === c.req.param('id'))) throw notYours()
    const { due, done } = roundOf(place, user.id)
    const tasks = openTasksOf(place, user.id)
    // With 12 visits due and 5 done, 7 are left. The length is checked for isManyPeopleTask
    // because `every` is true for an empty list, which would report such a task where none is
    // open.
    return c.json<ToDoCounts>({
      notVisitNumber: due.length - done.length,
      notCompleteNumber: tasks.length,
      isManyPeopleTask: tasks.length > 0 && tasks.every(one => one.taskStatus === 3),
      taskNumbers: tasks.map(one => one.taskNumber),
    })
  })

  .get('/gridmemberworklog/:gridId/incompletestatistics', c => {
    const gridId = Number(c.req.param('gridId'))
    if (!hasGrid(c.var, gridId)) throw notYours()
    // The round is that of the grid, whoever made the visits; the answer is a bare number and not
    // an object.
    const { due, done } = monthlyRoundOf(c.var.place, gridId)
    return c.json(due.length - done.length)
  })

  .get('/partybranchsecretary/:id/incompletestatistics', c => {
    // The id in the path is that of the branch, in spite of the route's name. A caller without a
    // branch is refused like one who names another's.
    const branch = ownBranch(c.var)
    if (!branch || String(branch.id) !== c.req.param('id')) throw notYours()
    return c.json(openMeetingsOf(c.var.place, branch.id).length)
  })

  // What has been done

  .get('/performanceappraisalcycle', c => c.json(c.var.place.cycles[0]!))
  .get('/performanceappraisalcycle/list', c => c.json(c.var.place.cycles))

  .get('/partymemberscore/ranking', c =>
    c.json(rankingOf(c.var.place, ownMember(c.var), c.req.query('performanceAppraisalCycleId'))))

  .get('/statistics/partymember/count', c => {
    const { place, user } = c.var
    const { due, done } = roundOf(place, user.id)
    // Counted over the first cycle in the list, the current one, and not over the calendar month
    // as for grid members below.
    const opinions = place.opinions.filter(one => one.userId === user.id && isIn(place.cycles[0]!, one.createDate))
    return c.json<PartyMonth>({
      publicOpinionNumber: opinions.length,
      publicOpinionCompletedNumber: opinions.filter(one => one.taskStatus === DONE).length,
      total: due.length,
      visitsCount: done.length,
    })
  })

  .get('/statistics/gridmember/count', c => {
    const { place } = c.var
    const grids = ownGrids(c.var)
    // A grid member can have several grids. Each has its own round, and the rounds are added up:
    // 10 and 14 visits due make 24.
    const rounds = grids.map(grid => monthlyRoundOf(place, grid.id))
    // Dates are text that begins with year and month, so a prefix decides: '2024-03-05T09:00:00'
    // belongs to '2024-03'. A task counts in the month of its creation, even if it was finished
    // later.
    const tasks = grids.flatMap(grid => tasksOfGrid(place, grid.id)).filter(one => one.createDate.startsWith(thisMonth()))
    return c.json<GridMonth>({
      taskCenterCount: tasks.length,
      taskCenterCompleteCount: tasks.filter(one => one.taskStatus === DONE).length,
      remindersCount: sum(tasks.map(urgingsOf)),
      total: sum(rounds.map(one => one.due.length)),
      visitsCount: sum(rounds.map(one => one.done.length)),
    })
  })

  // A grid member's requests, found by the code that was printed for them

  .use('/gridmemberrecord', leadersOnly)
  .get('/gridmemberrecord', c =>
    c.json(pageOf(c, c.var.place.exportRequests.filter(one => one.guid === c.req.query('Guid')))))

  .patch('/gridmemberrecord/:id{[0-9]+}', leadersOnly, body(z.object({ isAgreed: flag })), c => {
    // The `use` above matches the bare path only, which is why this route names leadersOnly again.
    const request = c.var.place.exportRequests.find(one => String(one.id) === c.req.param('id'))
    if (!request) throw refuse('该申请不存在!', 404)
    // Compared with null, since false is an answer too: a request that was turned down must not be
    // decided a second time.
    if (request.isAgreed != null) throw refuse('该申请已处理!')
    request.isAgreed = c.req.valid('json').isAgreed
    return c.json({})
  })
