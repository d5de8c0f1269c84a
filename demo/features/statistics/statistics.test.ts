// @vitest-environment node
import { expect, test } from 'vitest'
import type { OwnRanking, PointsRankingRow, ReportDocument } from '../../../src/api/organisation'
import type { ListPage, StatisticsTuple } from '../../../src/api/records'
import type { RoleTag } from '../../../src/api/session'
import type { CommitteeCounters, MonthNeed } from '../../../src/api/statistics'
import { sum } from '../../server/sum'
import { serverTime, thisMonth } from '../../server/time'
import { login, ownPlace, send } from '../../testClient'

test('nobody reads figures or reports that are not their own', async () => {
  const { partyBranches, generalBranches, partyMembers } = ownPlace()
  // The test relies on the seed: the fourth branch and the second general branch must not be those
  // of the users who log in below.
  const [otherBranch, otherGeneral] = [partyBranches[3]!.id, generalBranches[1]!.id]
  // Calls by the role that must not make them. They cover both kinds of refusal: a role that may
  // not use the route at all, and the right role asking for a unit or member that is not its own.
  const refused = {
    GridMember: ['GET /partymemberscore/ranking/community', 'POST /partymemberhistoryform?performanceAppraisalCycleId=2'],
    PartyMember: [
      ...['personnel/total', 'currentmonth/publicopiniondemands', 'integratedservice/score', 'qualityevaluation',
        'people/count?Worker=2&YearsMonth=2024-01'].map(path => `GET /statistics/${path}`),
      `GET /partymemberscore/getpdf/${partyMembers[1]!.userId}?performanceAppraisalCycleId=3`,
      `GET /partybranchstatistics/${partyBranches[0]!.id}/partybranchpdf/3`,
    ],
    PartyBranch: [
      `partygrouplog/${otherBranch}`, `${otherBranch}/partybranchpdf/3`, 'count', 'partybranchlog', 'partybranchclaim',
      'partybranchscore', 'personscore', 'partycommitteepdf?Time=2024-01',
    ].map(path => `GET /partybranchstatistics/${path}`),
    GeneralPartyBranch: [
      `${otherGeneral}/personnel/total`, `personalscore/${otherGeneral}`, 'partygeneralbranchlog', 'partygeneralbranchclaim',
      'partygeneralbranchscore', 'personscore',
    ].map(path => `GET /partygeneralbranchstatistics/${path}`),
  }
  for (const [role, calls] of Object.entries(refused)) {
    const ask = await login(role as RoleTag)
    // The call is also given to expect as its message, so a failure names the route. The pattern
    // is tied to the start, as an error begins with its status.
    for (const call of calls) await expect(ask(call), call).rejects.toThrow(/^403/)
  }
})

// In turn: no worker kind, an unknown kind, party members without a cycle, and a month 13. None
// fits either shape of the query, so each must give 400.
test.each(['', 'Worker=3', 'Worker=1&PartyBranchId=1', 'Worker=2&YearsMonth=2024-13'])('people are not counted for "%s"', async query => {
  await expect((await login('CommunitySecretary'))(`GET /statistics/people/count?${query}`)).rejects.toThrow(/^400/)
})

test('a visit moves the figures of its group, and points agree on every level', async () => {
  const { partyMembers: [member], visits } = ownPlace()
  const [branch, committee] = [await login('PartyBranch'), await login('PartyCommittee')]
  // Keeps only the counts. They can be compared by position because this table is not sorted by
  // its figures.
  const logs = async () => (await branch<StatisticsTuple[]>(`GET /partybranchstatistics/partygrouplog/${member!.partyBranchId}`))
    .map(row => row.item2)
  const [first, second] = await logs()
  // Written straight into the place rather than through a route. The copied visit gets the current
  // time, so that it falls in the current cycle, and the first member's id, so that it counts for
  // the first group.
  visits.push({ ...visits[0]!, userId: member!.userId, periodOfTime: serverTime() })
  // Comparing the whole list also shows that the second group did not move, and it requires the
  // branch to have exactly two groups.
  expect(await logs()).toEqual([first! + 1, second])

  // Adds up one column of a table: points are in item2 for units and in item3 for single members.
  const total = async (path: string, item: 'item2' | 'item3') =>
    sum((await committee<StatisticsTuple[]>(`GET ${path}`)).map(row => row[item]))
  // The sums by branch, by general branch and by member must all equal the committee's score. That
  // holds only if no member is left out or counted twice on the way up.
  const { partyCommitteeScore } = await committee<CommitteeCounters>('GET /partybranchstatistics/count')
  expect(await total('/partybranchstatistics/partybranchscore', 'item2')).toBe(partyCommitteeScore)
  expect(await total('/partygeneralbranchstatistics/partygeneralbranchscore', 'item2')).toBe(partyCommitteeScore)
  expect(await total('/partygeneralbranchstatistics/personscore', 'item3')).toBe(partyCommitteeScore)
})

test('a finished demand changes sides, and counts for who raised it', async () => {
  const ask = await login('CommunitySecretary')
  const need = () => ask<MonthNeed>('GET /statistics/currentmonth/publicopiniondemands')
  const before = await need()
  // The seed must hold a demand of this month with status 1, or there is nothing to finish.
  const open = ownPlace().opinions.find(one => one.taskStatus === 1 && one.createDate.startsWith(thisMonth()))!
  // Status 30 counts as finished and differs from the ignored 40; initiation type 1 puts the
  // demand under peopleTask.
  Object.assign(open, { taskStatus: 30, taskInitiationType: 1 })
  // Spreading the earlier answer first means that the figures not named here, partyTask and
  // otherTask, have to stay as they were.
  expect(await need()).toEqual({
    ...before,
    finishedTask: before.finishedTask + 1,
    notFinishedTask: before.notFinishedTask - 1,
    peopleTask: before.peopleTask + 1,
  })
})

test('the second community has a bad month, and a grid that nobody has rated', async () => {
  const ask = await login('CommunitySecretary', '/backend_core')
  const scores = await ask<{ score: number }[]>('GET /statistics/integratedservice/score')
  // One score for each month begun this year; getMonth counts from 0, so in March this expects 2 +
  // 1 = 3.
  expect(scores).toHaveLength(new Date().getMonth() + 1)
  // The spoiled ratings have 3, 2 and 4 stars, on average 3 of 5, which makes 60.
  expect(scores.at(-1)).toEqual({ score: 60 })
  // The last grid has had its ratings emptied, so its three scores are 0.
  expect((await ask<StatisticsTuple[]>('GET /statistics/qualityevaluation')).at(-1)).toMatchObject({ item2: 0, item3: 0, item4: 0 })
})

// The member's own ranking and the public list come from different routes and must agree. Each
// case pairs the list to fetch with the field of the own ranking that holds the same place.
test.each([['partybranch', 'partyBranchRanking'], ['community', 'communityRanking']] as const)(
  'the ranking of the %s has the member in their own place', async (scope, place) => {
    const ask = await login('PartyMember')
    const own = await ask<OwnRanking>('GET /partymemberscore/ranking?performanceAppraisalCycleId=2')
    // A page of 100 is asked for so that the member is found on the first one wherever they rank.
    const { data } = await ask<ListPage<PointsRankingRow>>(
      `GET /partymemberscore/ranking/${scope}?pageSize=100&performanceAppraisalCycleId=2`)
    expect(data.find(row => row.partyMemberName === own.partyMemberName)).toMatchObject({ ranking: own[place], score: own.score })
  })

test('a report is had by its secret name only', async () => {
  const ask = await login('PartyMember')
  const [report] = await ask<ReportDocument[]>('POST /partymemberhistoryform?performanceAppraisalCycleId=2')
  // The last part of the path is the file's name, the only thing needed to fetch it.
  const name = report!.pdfImagePath.split('/').pop()!
  expect(await (await send(`GET /image/common/${name}`)).text()).toMatch(/^%PDF/)
  // One more character in the name must already lead nowhere.
  expect((await send(`GET /image/common/${name.replace('.pdf', '0.pdf')}`)).status).toBe(404)
})
