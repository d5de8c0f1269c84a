/*
 * Checks the statistics page and the points ranking for the roles that can open them. Many
 * expected numbers are computed from the demo world and not written down, so they follow its data.
 * Other tests replace single answers to reach what that world doesn't hold, such as a cycle to
 * come, shares of nothing or a broken section. Sections load and fail independently, and a chosen
 * branch or cycle has to survive a refresh but not be mixed up with late answers.
 */
import { createWorld } from '../demo/world'
import { expect, phoneOf, test, type App } from './app'
import { answerWith, failRequests, holdAnswers, watchRequests } from './helpers/network'
import { button, isShown, section } from './helpers/screen'
import { pick } from './helpers/wheels'

const { partyMembers, partyBranches, households } = createWorld().places.get('/qingchuan')!
/**
 * Takes positions in the list of branches, not their ids: membersOf(0, 1) gives the members of the
 * first two. A position outside the list would throw.
 */
const membersOf = (...branches: number[]) =>
  partyMembers.filter(member => branches.some(i => partyBranches[i]!.id === member.partyBranchId))

/**
 * The label has to match exactly, since "党员" may also be part of a longer one.
 */
const counter = (app: App, label: string) =>
  section(app, '概况').getByRole('listitem').filter({ has: app.page.getByText(label, { exact: true }) }).locator('b')
const scores = (app: App) => app.screen.getByRole('button', { name: ' 得分: ' })

for (const role of ['AdminMember', 'CommunitySecretary'] as const) {
  test(`the ${role} sees how the community stands`, async ({ app }) => {
    await app.login(role)
    await app.tap('统计')
    await expect(counter(app, '党员')).toHaveText(String(partyMembers.length))
    await expect(counter(app, '居民人数')).toHaveText(String(households.flatMap(one => one.members).length))
    await expect(section(app, '网格服务质量评价').getByRole('figure')).toHaveCount(4)
    // The first branch is chosen from the start, so the list holds its members and not the whole
    // community.
    await expect(scores(app)).toHaveCount(membersOf(0).length)
    await expect(button(app, '党支部')).toHaveText('晴川第一..')

    await pick(app, '人员类型', '网格员')
    await expect(section(app, '重点人员遍访率统计').getByRole('button', { name: ' 遍访率: ' }).first()).toContainText(/\d+%/)
    // Grid members are counted by calendar month, party members by cycle; one picker takes the
    // place of the other.
    await expect(button(app, '周期')).toBeHidden()
    await expect(button(app, '月份')).toHaveText(/\d{4} 年 \d\d 月/)
  })
}

test('charts are true to their numbers, and say them when touched', async ({ app }) => {
  await app.login('AdminMember')
  // Here one share is the whole. In SVG an arc that ends where it starts draws nothing, so a full
  // circle needs care; the tap below proves that there is something to touch.
  await answerWith(app, /currentmonth/, { finishedTask: 31, notFinishedTask: 0, peopleTask: 60, partyTask: 15, otherTask: 0 })
  await answerWith(app, /integratedservice/, [{ score: 90 }, { score: 69 }, { score: 86 }])
  await app.tap('统计')

  const pie = section(app, '本月民意需求统计')
  await pie.locator('path').tap()
  await expect(pie.getByRole('status')).toHaveText('已办结:31')

  const sources = section(app, '本月办结需求来源分析')
  await sources.getByRole('button', { name: '党员' }).tap()
  await expect(sources.getByRole('status')).toHaveText('党员 15')
  const [people, party, other] = await sources.locator('button i').evaluateAll(bars => bars.map(bar => bar.clientHeight))
  // 60 to 15 is 4, and zero digits allow a difference below 0.5, because heights come in whole
  // pixels: 100 to 26, about 3.85, still passes. A count of 0 has to give no height at all.
  expect([people! / party!, other]).toEqual([expect.closeTo(4, 0), 0])

  const line = section(app, '社区综合服务评分')
  // Three scores fill January to March, so the middle of the chart lies to the right of the last
  // point. The touch has to settle for March and its 86.
  await line.locator('svg').tap() // in the middle of the year
  await expect(line.getByRole('status')).toHaveText('3月: 86 分')
})

test('of two quick picks the last one counts, and a refresh keeps it', async ({ app }) => {
  await app.login('CommunitySecretary')
  await app.tap('统计')
  await expect(scores(app).first()).toBeVisible()
  // The answer for the second branch is held until the third has been chosen and shown.
  const { letGo } = await holdAnswers(app, new RegExp(`PartyBranchId=${partyBranches[1]!.id}`))
  await pick(app, '党支部', 1)
  // The first branch's scores have to go at once, as they would otherwise stand under another
  // branch's name.
  await expect(scores(app)).toHaveCount(0)
  await pick(app, '党支部', 2)
  // Sorted, because the page puts them in its own order and this test asks only who is there.
  const names = () => scores(app).locator('.name').allTextContents().then(all => all.sort())
  const third = membersOf(2).map(member => member.name).sort()
  await expect.poll(names).toEqual(third)
  await letGo()
  expect(await names()).toEqual(third)

  // Changing the cycle must not change the branch.
  await pick(app, '周期', 1)
  const cycle = await button(app, '周期').innerText()
  await expect.poll(names).toEqual(third)
  const asked = app.page.waitForResponse(/people\/count/)
  await app.pullDown()
  // The refresh has to ask for the same pair again: the third branch and the cycle picked second,
  // whose id is 2.
  expect((await asked).url()).toContain(`PartyBranchId=${partyBranches[2]!.id}&PerformanceAppraisalCycleId=2`)
  await expect(button(app, '周期')).toHaveText(cycle)
})

test('a new cycle takes the place of the last one, but not of one that was chosen', async ({ app }) => {
  // The id also makes the year: 98 gives January 2098, which the button shows as "2098年01月".
  const begin = (id: number) => answerWith(app, /performanceappraisalcycle$/, { id, startTime: `20${id}-01-01`, endTime: `20${id}-01-31` })
  await app.login('AdminMember')
  await app.tap('统计')
  await expect(scores(app).first()).toBeVisible()
  await begin(98)
  const asked = app.page.waitForRequest(/people\/count.*CycleId=98/)
  await app.pullDown()
  // Nobody has picked a cycle yet, so the page moves on to the new one, and the scores are asked
  // for it too.
  await expect(button(app, '周期')).toHaveText('2098年01月')
  await asked

  await pick(app, '周期', 1)
  const chosen = await button(app, '周期').innerText()
  await begin(99)
  const answered = app.page.waitForResponse(/performanceappraisalcycle$/)
  await app.pullDown()
  // Without this wait the check below could pass before cycle 99 had even arrived.
  await answered
  await expect(button(app, '周期')).toHaveText(chosen)
})

test('each section fails and is tried again by itself, and nothing is asked without a cycle', async ({ app }) => {
  await app.login('AdminMember')
  const asked = watchRequests(app, /people\/count/)
  // Counters, grid ratings and the cycle fail together, while the monthly demands are left alone
  // and have to show.
  const broken = /personnel\/total|qualityevaluation|performanceappraisalcycle/
  await failRequests(app, broken)
  // These two rows are totals and no people, so the member list counts as empty even once it can
  // be asked.
  await answerWith(app, /people\/count/, [{ item1: '总完成率' }, { item1: '总办结率' }])
  await app.tap('统计')
  const [grids, members] = [section(app, '网格服务质量评价'), section(app, '党员到访服务统计')]
  for (const failed of [section(app, '概况'), grids, members]) await expect(failed).toContainText('加载失败')
  // A dash stands for a number that isn't known; 0 would be a claim.
  await expect(counter(app, '党员')).toHaveText('–')
  await expect(section(app, '本月民意需求统计')).toContainText('已办结')
  await expect(button(app, '周期')).toHaveText('请选择')
  // The scores depend on a cycle, so a question without one would be pointless.
  expect(asked).toEqual([])

  await app.page.unroute(broken)
  await grids.getByRole('button').click()
  await expect(grids.getByRole('figure')).toHaveCount(4)
  await members.getByRole('button', { name: '重新加载' }).click()
  await expect(members).toContainText('暂无数据')
  // The counters have not been tried again, so they still show the dash, although the server would
  // answer by now.
  await expect(counter(app, '党员')).toHaveText('–')
})

test('branches that have failed say so, and are had by a tap', async ({ app }) => {
  await app.login('AdminMember')
  await failRequests(app, /partybranch\?/)
  await app.tap('统计')
  // Without branches there is nothing to narrow the list by, and all members are shown.
  await expect(scores(app)).toHaveCount(partyMembers.length)
  await app.page.unroute(/partybranch\?/)
  await app.tap('党支部加载失败，点击重新加载')
  await expect(button(app, '党支部')).toHaveText('晴川第一..')
  // Once the branches are there, the first is chosen as usual and the list shrinks to its members.
  await expect(scores(app)).toHaveCount(membersOf(0).length)
})

test('the demands of a month that is over are not kept as this month\'s', async ({ app }) => {
  await app.login('AdminMember')
  await app.tap('统计')
  const demands = section(app, '本月民意需求统计')
  await expect(demands).toContainText('已办结')
  await failRequests(app, /currentmonth/)
  // No month is longer than 31 days, so the date falls in a later one: 1 January becomes 1
  // February.
  await app.page.clock.setSystemTime(Date.now() + 31 * 24 * 3_600_000)
  await app.pullDown()
  // Old demands may not stay here, not even when the new ones fail, since the heading speaks of
  // this month.
  await expect(demands).toContainText('加载失败')
  await expect(demands).not.toContainText('已办结')
})

test('the number of the half column at the edge shows only once it is whole', async ({ app }) => {
  await app.login('AdminMember')
  // 0.1 + 0.2 gives 0.30000000000000004 in floating point and has to be shown as 0.3. The values
  // come unsorted and must appear from the highest to the lowest.
  await answerWith(app, /people\/count/, [0.1 + 0.2, 19, 21, 22, 23, 24].map(item3 => ({ item1: '某人', item3 })))
  await app.tap('统计')
  const numbers = scores(app).locator('b')
  await expect(numbers).toHaveText(['24', '23', '22', '21', '19', '0.3'])
  await scores(app).first().scrollIntoViewIfNeeded()
  // The fifth column, with 19, is cut by the edge at first. Its number is in the page but
  // transparent until the chart is scrolled.
  await expect(numbers.nth(4)).toHaveCSS('opacity', '0')
  await expect(numbers.first()).toHaveCSS('opacity', '1')
  await scores(app).last().scrollIntoViewIfNeeded()
  await expect(numbers.nth(4)).toHaveCSS('opacity', '1')
})

test('a page of HTML in place of the answers gives no figures', async ({ app }) => {
  await app.login('AdminMember')
  await app.page.route(/\/statistics\//, route => route.fulfill({ contentType: 'text/html', body: '<p>请先登录无线网络</p>' }))
  await app.tap('统计')
  await expect(section(app, '网格服务质量评价')).toContainText('加载失败')
  // The wait has to end as well: a section must not go on loading after an answer it can't read.
  await expect(app.screen.getByRole('status', { name: '加载中' })).toHaveCount(0)
  await expect(app.screen.locator('figure, .chart')).toHaveCount(0)
})

/**
 * What each organisation should see: all its members, the number of units directly below it, one
 * of those units, and the heading that names their level. In the community that is picked by name,
 * the committee has branches directly below it, hence 4 units of another kind.
 */
const organisations = [
  { role: 'PartyBranch', members: membersOf(0).length, units: 2, unit: '第一党小组', heading: '所在小组' },
  { role: 'GeneralPartyBranch', members: membersOf(0, 1).length, units: 2, unit: '晴川第一支部', heading: '所在支部' },
  { role: 'PartyCommittee', members: partyMembers.length, units: 2, unit: '晴川第一党总支', heading: '所在总支' },
  { role: 'PartyCommittee', community: '临湖社区', members: partyMembers.length, units: 4, unit: '临湖第一支部', heading: '所在支部' },
  { role: 'PartyCommittee', edition: 4, members: partyMembers.length, units: 2, unit: '新港第一党总支', heading: '所在总支' },
] as const

for (const { role, members, units, unit, heading, ...where } of organisations) {
  test(`the ${role} over ${unit} sees its figures, looks at a member and finds its place again`, async ({ app }) => {
    // A community that is named is picked by hand before logging in; the others take the login
    // helper, with edition 2 unless the entry says otherwise.
    if ('community' in where) {
      await app.start()
      await app.tap(where.community)
      await app.logIn(phoneOf(role))
    } else {
      await app.login(role, 'edition' in where ? where.edition : 2)
    }
    await app.tap('统计')
    await expect(counter(app, '党员')).toHaveText(String(members))
    await expect(section(app, '月日志提交情况').getByRole('button', { name: ' 条数: ' })).toHaveCount(units)
    await expect(section(app, '月服务认领情况统计')).toContainText(unit)
    // One row is the header, so 4 units make 5 rows.
    await expect(section(app, '月积分情况').getByRole('row')).toHaveCount(1 + units)

    // The anchors keep out sections whose title merely contains these words.
    const grades = section(app, /^党员积分情况$/)
    await expect(grades).toContainText(heading)
    await expect(grades.getByRole('button', { name: '更多' })).toHaveCount(role === 'PartyBranch' ? 1 : 0)
    await grades.getByRole('tab', { name: '优' }).click()
    const best = grades.getByRole('listitem').first()
    await best.scrollIntoViewIfNeeded()
    // The name and the points are kept for two checks: that the details belong to this member, and
    // that the way back ends at the same row.
    const [name, points] = await best.locator('b').allTextContents()
    await best.click()
    await isShown(app, '党员详情')
    await expect(app.screen).toContainText(name!)
    await expect(app.screen.getByText(points!, { exact: true }).first()).toBeVisible()
    await app.pressBack()
    // Coming back has to restore both the tab and the scroll position, for the row lies under a
    // tab that was chosen by hand.
    await expect(best).toBeInViewport()
    await expect(best).toContainText(name!)
  })
}

test('a branch goes on to its members\' points in other cycles', async ({ app }) => {
  await app.login('PartyBranch')
  await app.tap('统计')
  await section(app, /^党员积分情况$/).getByRole('button', { name: '更多' }).click()
  await isShown(app, '党员积分情况')
  await expect(section(app, /^党员积分情况$/).getByRole('listitem').first()).toBeVisible()
})

test('no claims are no shares, old figures are marked, and none stay under a new cycle', async ({ app }) => {
  await app.login('PartyBranch')
  // With a sum of 0 a share would be 0 / 0. The groups are listed with their zeros, and no slice
  // is drawn.
  await answerWith(app, /partygroupclaim/, [{ item1: '甲组', item2: 0 }, { item1: '乙组', item2: 0 }])
  await app.tap('统计')
  const [logs, claims] = [section(app, '月日志提交情况'), section(app, '服务认领情况统计')]
  await expect(claims.getByRole('listitem')).toHaveText(['甲组0', '乙组0'])
  await expect(claims.locator('path')).toHaveCount(0)
  await expect(logs).toContainText('第一党小组')

  await answerWith(app, /partygroupclaim/, [])
  await failRequests(app, /partygrouplog/)
  await app.pullDown()
  await app.isTold('获取本周期日志提交失败,请重试!')
  await expect(claims).toContainText('暂无数据')
  // An empty answer replaces the old claims, but a failure keeps the old logs and marks them as
  // not renewed.
  await expect(logs).toContainText(/第一党小组.*未能更新/)

  await answerWith(app, /performanceappraisalcycle$/, { id: 9, startTime: '2099-01-01T00:00:00', endTime: '2099-01-31T23:59:59' })
  await app.pullDown()
  // For a new cycle the old logs are no longer an outdated answer but a wrong one, so the failure
  // is shown in their place.
  await expect(section(app, '2099年01月日志提交情况')).toContainText('加载失败')
  await expect(logs).not.toContainText('第一党小组')
})

test('a party member pages through the ranking, also after a change of scope', async ({ app }) => {
  await app.login('PartyMember')
  await app.tap('积分排名')
  const rows = app.screen.locator('tbody tr')
  const more = () => app.screen.getByRole('button', { name: '点击加载更多' }).dispatchEvent('click')
  await expect(rows).toHaveCount(10)
  await expect(rows.first().getByRole('img', { name: '第1名' })).toBeVisible()
  await expect(app.screen.locator('footer')).toContainText(partyMembers[0]!.name)
  await expect(app.screen).toContainText(/以上排名数据生成于\d{4}-\d\d-\d\d 00:00/)
  const current = await button(app, '周期').innerText()
  await more()
  // The second page is shorter than ten rows, and the list ends with the last member of the
  // branch.
  await expect(rows).toHaveCount(membersOf(0).length)

  await pick(app, '周期', 2)
  await expect(rows).toHaveCount(10)
  await expect(app.screen.locator('footer')).toContainText('排名0服务积分')

  const asked: string[] = []
  // Other addresses give null, which the empty array turns into nothing to add.
  app.page.on('request', request => asked.push(...request.url().match(/community\?.*/) ?? []))
  await pick(app, '范围', '全社区')
  // A change of scope also returns to the current cycle and to the first page.
  await expect(button(app, '周期')).toHaveText(current)
  await expect(rows).toHaveCount(10)
  await more()
  await expect(rows).toHaveCount(20)
  // Page 1 and page 2, each asked once and both for the current cycle. A question for the cycle
  // picked before would show up here.
  expect(asked).toEqual([1, 2].map(page => `community?page=${page}&pageSize=10&performanceAppraisalCycleId=3`))

  await answerWith(app, /ranking\/community/, { data: [], count: 0 })
  await answerWith(app, /ranking\?/, { rankingStatisticalTime: '2099-01-02 03:04:05' })
  await app.pullDown()
  await expect(app.screen).toContainText('暂无全社区积分排名数据！')
  // The time of day is dropped: 03:04:05 is shown as 00:00.
  await expect(app.screen).toContainText('以上排名数据生成于2099-01-02 00:00以上')
})

test('without cycles nothing is ranked', async ({ app }) => {
  await app.login('PartyMember')
  await failRequests(app, /performanceappraisalcycle/)
  await app.tap('积分排名')
  await app.isTold('获取历史周期失败!')
  await expect(button(app, '周期')).toHaveText('请选择')
  await expect(app.screen).toContainText('加载失败')
  await app.page.unroute(/performanceappraisalcycle/)
  // The retry has to fetch the cycles first, since the ranking can't be asked for without one.
  await app.tap('重新加载')
  await expect(app.screen.locator('tbody tr')).toHaveCount(10)
})
