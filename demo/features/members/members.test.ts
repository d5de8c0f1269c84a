// @vitest-environment node
import { expect, test } from 'vitest'
import type { PartyMemberDetailRecord } from '../../../src/api/organisation'
import type { ListPage } from '../../../src/api/records'
import type { RoleTag } from '../../../src/api/session'
import type { DynamicsEntry, MemberPoints, PartyMemberWorkCounts } from '../../../src/api/statistics'
import { gradeOf, grades } from '../../../src/domain/member/grades'
import { tasksOfGrid } from '../../records/work'
import { login, ownPlace } from '../../testClient'

/**
 * The order is that of the figures compared further down: opinions, visits, claimed tasks. readsOf
 * puts these lists last, and other tests cut them off by their number.
 */
const lists = ['/publicopiniondemands/list', '/partymemberworklog/list', '/taskcenter/list']

/** Every read about the branch at this position, its first group and its first member. */
function readsOf(position: number) {
  // A member has two ids, and the paths differ in which they take: the score record goes by id,
  // the statistics and the lists by userId.
  const { partyBranches, partyGroups, partyMembers } = ownPlace()
  const { id } = partyBranches[position]!
  const group = partyGroups.find(one => one.partyBranchId === id)!
  const member = partyMembers.find(one => one.partyBranchId === id)!
  return [
    `/partybranch/${id}/partygroup`, `/partybranch/${id}/partygroup/${group.id}/partymember`, `/partybranch/${id}/personnel/total`,
    `/partycommittee/list/partymembers?id=${id}`, `/partybranchstatistics/partygroup/${id}`,
    `/partybranchstatistics/personalscore/${id}`, `/partybranchstatistics/partymember/${member.userId}`,
    `/partymemberscore/${member.id}`, ...lists.map(list => `${list}?UserId=${member.userId}`),
  ]
}

// The number is a prefix of the place's branches: with 2, positions 0 and 1 are answered and every
// later one is refused.
test.each([
  ['PartyBranch', 1], ['GeneralPartyBranch', 2], ['PartyCommittee', 4],
] as const)('the %s reads %d of the branches', async (who, count) => {
  const ask = await login(who)
  for (const position of ownPlace().partyBranches.keys()) {
    for (const read of readsOf(position)) {
      // The expectation is prepared once with the path as its message, so a failure in this double
      // loop tells which read it was.
      const answer = expect(ask(`GET ${read}`), read)
      await (position < count ? answer.resolves.toBeTruthy() : answer.rejects.toThrow(/^403/))
    }
  }
})

test('nobody reads above or beside the own organisation', async () => {
  const { partyBranches, partyGroups, generalBranches, partyMembers } = ownPlace()
  // The first general branch is the one the logged-in general branch and party branch belong to;
  // the second stands for a neighbour.
  const [own, other] = generalBranches.map(one => one.id)
  const ofCommittee = ['/partycommittee/partygeneralbranch/list', '/partybranchstatistics/partybranch', '/partygeneralbranchstatistics/partybranch']
  const ofGeneralBranch = (id: unknown) => [
    `/partycommittee/list?PartyGeneralBranchId=${id}`, `/partycommittee/partygeneralbranch/list/partymembers?id=${id}`,
    `/partygeneralbranchstatistics/partybranch/${id}`,
  ]
  // A general branch is refused only its neighbour's figures, a party branch even those of the
  // general branch above it. The party branch also fails on the opinions list without a UserId,
  // and on a group that belongs to another branch though the path names its own. Members are
  // refused all reads of the organisation, even about their own branch; the three lists are cut
  // off here because they follow other rules.
  const refused = {
    GeneralPartyBranch: [...ofCommittee, ...ofGeneralBranch(other)],
    PartyBranch: [
      ...ofCommittee, ...ofGeneralBranch(own), '/publicopiniondemands/list',
      `/partybranch/${partyBranches[0]!.id}/partygroup/${partyGroups.at(-1)!.id}/partymember`,
      `/partybranchstatistics/personalscore/${partyBranches[0]!.id}?PartyGroupId=${partyGroups.at(-1)!.id}`,
      // the two ids of a member don't stand for one another
      `/partymemberscore/${partyMembers[1]!.userId}`, `/partybranchstatistics/partymember/${partyMembers[1]!.id}`,
    ],
    PartyMember: readsOf(0).slice(0, -lists.length),
    GridMember: readsOf(0).slice(0, -lists.length),
  }
  for (const [who, reads] of Object.entries(refused)) {
    const ask = await login(who as RoleTag)
    for (const read of reads) await expect(ask(`GET ${read}`), `${who} ${read}`).rejects.toThrow(/^403/)
  }
})

test("a branch reads what became of every opinion of its members, but not another grid's tasks", async () => {
  const ask = await login('PartyBranch')
  const { partyBranches: [branch], partyMembers, opinions } = ownPlace()
  const readsOfTask = (id: unknown) =>
    [`/taskcenter/${id}/results`, `/tasklog/list?TaskCenterId=${id}`, `/taskevaluation/${id}/administrators`]
  // An opinion that led to no task contributes an empty array, which flatMap drops, so only real
  // task ids remain.
  const tasksFrom = (branchId: unknown) => opinions
    .filter(one => partyMembers.some(member => member.userId === one.userId && member.partyBranchId === branchId))
    .flatMap(one => one.taskCenterId || [])

  for (const read of tasksFrom(branch!.id).flatMap(readsOfTask)) await expect(ask(`GET ${read}`), read).resolves.toBeTruthy()

  const other = partyMembers.find(one => one.partyBranchId !== branch!.id)!
  // The task must lie in the other member's grid and also come from an opinion of that member's
  // branch, so neither the grid nor the opinion gives the caller a reason to see it.
  const inOtherGrid = tasksOfGrid(ownPlace(), other.gridId).find(task => tasksFrom(other.partyBranchId).includes(task.id))!
  // The answer is 404 and not 403: to this branch the task does not exist.
  for (const read of readsOfTask(inOtherGrid.id)) await expect(ask(`GET ${read}`), read).rejects.toThrow(/^404/)
})

test("the community's list of party members gives a branch only its own", async () => {
  const ask = await login('PartyBranch')
  // The large page size brings all rows at once, so a stranger on a later page could not go
  // unnoticed.
  const { data } = await ask<ListPage<{ partyBranchId: number }>>('GET /partymember/partymember/list?PageSize=1000')
  expect(new Set(data.map(one => one.partyBranchId))).toEqual(new Set([ownPlace().partyBranches[0]!.id]))
})

// A party member finds one row, their own, and the other role finds none; both get an empty or
// short list instead of a refusal.
test.each([['PartyMember', 1], ['ControlResponsiblePerson', 0]] as const)('that list gives a %s nobody else', async (role, own) => {
  const ask = await login(role)
  expect((await ask<ListPage<unknown>>('GET /partymember/partymember/list?PageSize=1000')).data).toHaveLength(own)
})

test('tiles, lists, detail, ranking and dynamics give the same numbers', async () => {
  const ask = await login('PartyBranch')
  const { partyBranches: [branch], partyMembers, cycles } = ownPlace()
  // Each row carries the points in item3 and the member's id in item4; the userId needed for the
  // tiles and lists has to be looked up from it.
  const ranking = await ask<MemberPoints[]>(`GET /partybranchstatistics/personalscore/${branch!.id}`)
  let totals = [0, 0, 0]

  for (const { item3: points, item4: id } of ranking) {
    const { userId } = partyMembers.find(one => one.id === id)!
    const tiles = await ask<PartyMemberWorkCounts>(`GET /partybranchstatistics/partymember/${userId}`)
    const detail = await ask<PartyMemberDetailRecord>(`GET /partymemberscore/${id}`)
    // Takes the count of the whole list, not the rows of one page. The cycle is named here but not
    // for the tiles or the detail, so equal numbers also show that those two use the first cycle.
    const lengths = await Promise.all(lists.map(async list =>
      (await ask<ListPage<unknown>>(`GET ${list}?UserId=${userId}&PerformanceAppraisalCycleId=${cycles[0]!.id}`)).count))

    expect([tiles.publicOpinionNumber, tiles.workLogNumber, tiles.claimTaskNumber]).toEqual(lengths)
    expect([detail.visitPublicOpinion, detail.visitLogs, detail.serviceClaim]).toEqual(lengths)
    expect([tiles.score, detail.score]).toEqual([points, points])
    // Adds up by position: members with [2, 5, 1] and [1, 0, 3] bring the totals to [3, 5, 4].
    totals = totals.map((total, i) => total + lengths[i]!)
  }

  const dynamics = await ask<DynamicsEntry[]>(`GET /partybranchstatistics/partygroup/${branch!.id}`)
  // The summary entry has its rows in the same order of kinds, so it can be compared with the
  // totals directly.
  expect(dynamics.find(entry => entry.partyGroupName === '汇总')!.data.map(row => row.item2)).toEqual(totals)
  // The seeded members must between them reach every grade; changing the seed or the points can
  // break this line.
  expect(new Set(ranking.map(row => gradeOf(row.item3)))).toEqual(new Set(grades))
})

// The word null is tried as well as a number because a client may write a missing id into the
// query that way.
test.each(['999', 'null'])('the unknown cycle %s is not answered with the points of the current one', async id => {
  const ask = await login('PartyBranch')
  await expect(ask(`GET /partybranchstatistics/personalscore/${ownPlace().partyBranches[0]!.id}?PId=${id}`)).rejects.toThrow(/^404/)
})

test('another cycle and one group give other rows', async () => {
  const ask = await login('PartyBranch')
  const { partyBranches: [branch], partyGroups: [group], partyMembers, cycles } = ownPlace()
  const rows = await ask<MemberPoints[]>(
    `GET /partybranchstatistics/personalscore/${branch!.id}?PId=${cycles[1]!.id}&PartyGroupId=${group!.id}`)
  // A single group name in the rows proves that the others were left out.
  expect(new Set(rows.map(row => row.item2))).toEqual(new Set(['第一党小组']))
  // Members without points still get a row, so they are filtered out first. Sorting makes the
  // comparison independent of the ranking.
  expect(rows.filter(row => row.item3).map(row => row.item4).sort()).toEqual([partyMembers[0]!.id, partyMembers[1]!.id])
})
