/*
 * Follows the figures on members' work from an organisation's list to one member and on to single
 * opinions, tasks and logs, then checks what the same pages do when requests fail or answer late.
 * The helpers wait for a title or for rows before they return, so a test can go on tapping at
 * once. Losses, held answers and listeners are set up before the tap that sends the request, or it
 * would slip past them. The numbers expected belong to the data behind each login and have to
 * change together with it.
 */
import { expect, phoneOf, test, type App } from './app'
import { search } from './helpers/gestures'
import { answerWith, holdAnswers, loseRequests } from './helpers/network'
import { buttonWith, cards, isShown, section } from './helpers/screen'
import { pick } from './helpers/wheels'

const lines = (app: App, unit: string) => section(app, unit).getByRole('listitem')

/**
 * Waiting for the title keeps several steps back apart, so that no press is sent while the page
 * before is still on its way.
 */
async function backTo(app: App, title: string) {
  await app.pressBack()
  await isShown(app, title)
}

async function openFirstMember(app: App) {
  await app.screen.getByRole('button', { name: '负责人' }).first().click()
  await isShown(app, '党员信息')
}

async function listFirstGroup(app: App) {
  await app.tap('支部列表')
  await app.tap('第一党小组')
}

/** Opens the list behind a figure, and finds as many rows as it said. */
async function openFigure(app: App, name: string) {
  // The figure is read before the click leaves its page. It has to be above 0, since with no card
  // to show the wait for the first one fails.
  const count = Number(await buttonWith(app, name).locator('b').textContent())
  await buttonWith(app, name).click()
  await expect(cards(app).first()).toBeVisible()
  // Rows may come in portions, so this scrolls and counts again until both numbers agree. A list
  // that grows past the figure doesn't pass either.
  await expect(async () => {
    await cards(app).last().scrollIntoViewIfNeeded()
    await app.page.mouse.wheel(0, 500)
    expect(await cards(app).count()).toBe(count)
  }).toPass()
}

async function loginAtLinhu(app: App) {
  await app.start()
  await app.tap('临湖社区')
  // The pressed button shows that the choice of the community has been taken, so the login can't
  // overtake it.
  await expect(app.screen.getByRole('button', { name: '临湖社区', pressed: true })).toBeVisible()
  await app.logIn(phoneOf('PartyCommittee'))
}

/**
 * The name is put before 列表 and 动态 to find the two pages, so 支部 leads to 支部列表 and 支部动态. The
 * counter is the page's text run together: 2党小组数17党员人数 means 2 groups and 17 members.
 */
type Case = [who: string, login: (app: App) => Promise<void>, name: string, counter: string, unit: string, rank: string]

const organisations: Case[] = [
  ['a branch', app => app.login('PartyBranch'), '支部', '2党小组数17党员人数', '第一党小组', '支部内排名'],
  ['a general branch', app => app.login('GeneralPartyBranch', 3), '党总支', '2党支部数23党员人数', '云溪第一支部', '总排名'],
  ['a committee of the fourth edition', app => app.login('PartyCommittee', 4), '党委', '2党总支数35党员人数', '新港第一党总支', '总排名'],
  ['a committee without general branches', loginAtLinhu, '党委', '4党支部数35党员人数', '临湖第一支部', '总排名'],
]

for (const [who, login, name, counter, unit, rank] of organisations) {
  test(`${who} follows a member down to each kind of record, and reads its dynamics`, async ({ app }) => {
    test.slow()
    await login(app)
    await app.tap(`${name}列表`)
    await expect(app.screen).toContainText(counter)
    // The groups of a branch show their members after a tap, while the first unit of the other
    // organisations shows them at once.
    if (name === '支部') await app.tap(unit)
    await expect(lines(app, unit).first().getByRole('button', { name: /^拨打138/ })).toBeVisible()
    await openFirstMember(app)
    // A branch reads the member's group in front of the points, the others the member's branch.
    // The pattern says just 第一支部, as the branches carry a place name in front and the unit 新港第一党总支
    // is no branch itself.
    await expect(app.screen).toContainText(name === '支部' ? /第一党小组累计积分\d+工作状态优/ : /第一支部累计积分\d+工作状态优/)
    await expect(section(app, /\d\d月下沉工作完成情况$/)).toBeVisible()

    await openFigure(app, '民意征集')
    await cards(app).filter({ hasText: '已办结' }).last().getByRole('button', { name: '详情' }).click()
    // The pattern asks for this order too: a history with the second urging above the first would
    // fail.
    await expect(section(app, '办理进度')).toContainText(/发起.*接受.*认领.*第1次催办.*第2次催办.*完成/)
    await expect(section(app, '居民评分')).toBeVisible()
    await backTo(app, '民意征集')
    await backTo(app, '党员信息')

    await openFigure(app, '认领任务')
    // One card has to pass both filters. The dollar sign leaves out cards whose text goes on after
    // 已认领.
    await cards(app).filter({ hasText: '已认领人数：2' }).filter({ hasText: /待分配.*已认领$/ }).first().getByRole('button').click()
    await expect(section(app, '认领情况')).toContainText('已认领人数：2')
    await expect(section(app, '办理进度')).toContainText(/认领任务时间：\S+ 10:10/) // the other claimer came ten minutes later
    await backTo(app, '服务认领')
    await backTo(app, '党员信息')

    await openFigure(app, '工作日志')
    await cards(app).filter({ hasText: '不属实' }).getByRole('button').click()
    await expect(app.screen).toContainText('是否属实否回复住户反映当天没有接到联系')
    await expect(app.screen.getByRole('button', { name: '查看图片' })).toHaveCount(1)
    for (const title of ['工作日志', '党员信息', `${name}列表`]) await backTo(app, title)

    await app.pressBack()
    await app.tap(`${name}动态`)
    // Each figure must begin with 1 to 9, so 12民意征集 passes and 0民意征集 doesn't.
    await expect(section(app, /\d\d月数据汇总$/)).toContainText(/[1-9]\d*民意征集[1-9]\d*工作日志[1-9]\d*认领服务/)
    await expect(section(app, unit)).toContainText(new RegExp(`工作内容完成量${rank}民意征集\\d+`))
    await expect(section(app, /^汇总$/)).toHaveCount(0)
  })
}

test('after two quick taps the members are those of the marked branch', async ({ app }) => {
  await app.login('GeneralPartyBranch')
  await app.tap('党总支列表')
  await expect(lines(app, '晴川第一支部')).toHaveCount(17)
  const asked = app.page.waitForRequest(/list\/partymembers/)
  await app.screen.getByRole('tab', { name: '晴川第二支部' }).click()
  // The address of the first request becomes the pattern for the next ones. Its query begins with
  // a question mark, which the backslash escapes: ?id=7 would give partymembers\?id=7$ and fit the
  // second branch alone.
  const second = new RegExp(`partymembers\\${new URL((await asked).url()).search}$`)
  await expect(lines(app, '晴川第二支部')).toHaveCount(6)
  await app.screen.getByRole('tab', { name: '晴川第一支部' }).click()

  const { letGo } = await holdAnswers(app, second)
  await app.screen.getByRole('tab', { name: '晴川第二支部' }).click()
  // While its answer is held, the second branch must show neither the 17 rows of the first nor its
  // own 6 from before.
  await expect(lines(app, '晴川第二支部')).toHaveCount(0)
  await app.screen.getByRole('tab', { name: '晴川第一支部' }).click()
  await expect(lines(app, '晴川第一支部')).toHaveCount(17)
  // The late answer comes in while the first branch is marked again, and must not replace its 17
  // rows.
  await letGo()
  await expect(lines(app, '晴川第一支部')).toHaveCount(17)
})

test('a branch reads its members by grade, in this cycle and the one before, and one of them in figures', async ({ app }) => {
  await app.login('PartyBranch')
  await app.tap('统计')
  await app.tap('更多')
  await isShown(app, '党员积分情况')
  await app.tap('良')
  await app.screen.getByRole('button', { name: /孟凡\s*第二党小组\s*24/ }).click()
  await expect(app.screen).toContainText('孟凡晴川第一支部累计积分24工作状态良')
  await expect(section(app, /下沉工作完成情况/)).toContainText('24走访日志0走访民意0走访率')
  await expect(section(app, /服务完成情况/)).toContainText('0服务认领0服务完成0服务总时长0服务得分')
  await expect(app.screen).toContainText('性 别男负责住户0户负责居民人数0人')

  await backTo(app, '党员积分情况')
  await pick(app, '周期', 1)
  // The grade stays chosen when the cycle changes, which is why the message names 良.
  await expect(app.screen).toContainText('暂无积分等级为良的党员！')
  await app.tap('差')
  await pick(app, '党小组', '第二党小组')
  // This group's 8 members and the 9 of the first group make up the 17 of the branch, so in the
  // earlier cycle the whole second group stands under 差.
  await expect(app.screen.getByRole('listitem')).toHaveCount(8)
})

test('the retry of the points brings the cycles too', async ({ app }) => {
  await app.login('PartyBranch')
  await app.tap('统计')
  // Two kinds of request are lost but one retry is tapped. The year in the picker then proves that
  // it asked for the cycles as well as the points.
  await loseRequests(app, /performanceappraisalcycle|personalscore/)
  await app.tap('更多')
  await isShown(app, '党员积分情况')
  await expect(app.screen).toContainText('很抱歉，加载失败')
  await app.page.unrouteAll()
  await app.tap('重新加载')
  await expect(buttonWith(app, '周期').first()).toContainText(/\d{4}年/)
})

test('a page finds the organisation itself when the home could not', async ({ app }) => {
  // This comes before the login, because the home asks for the branch as soon as it opens.
  await loseRequests(app, /\/partybranch\?/)
  await app.login('PartyBranch')
  await app.isTold('未找到支部信息!')
  await app.tap('支部动态')
  await app.isTold('未找到支部信息!')
  await expect(app.screen).not.toContainText('民意征集')
  await app.page.unroute(/\/partybranch\?/)
  await app.tap('重新加载')
  await expect(section(app, '第二党小组')).toBeVisible()

  await loseRequests(app, /performanceappraisalcycle$/)
  // An empty data list is an answer and counts as zeros, unlike a failed request. The month is
  // shown although the cycle is lost.
  await answerWith(app, /statistics\/partygroup/, [{ partyGroupName: '汇总组', data: [] }])
  await app.pullDown()
  await expect(section(app, '汇总组')).toBeVisible()
  await expect(section(app, /\d\d月数据汇总/)).toContainText('0民意征集0工作日志0认领服务')
})

test('the work of the last cycle does not stay under the name of a new one', async ({ app }) => {
  await app.login('PartyBranch')
  await app.tap('支部动态')
  await expect(section(app, '第二党小组')).toBeVisible()
  // The new cycle arrives but its statistics don't, so the figures on the screen would belong to
  // another month if they stayed.
  await answerWith(app, /performanceappraisalcycle$/, { id: 9, startTime: '2099-01-01', endTime: '2099-01-31' })
  await loseRequests(app, /statistics\/partygroup/)
  await app.pullDown()
  await expect(app.screen).toContainText('很抱歉，加载失败')
})

test('a weak signal gives nobody a bad grade or an empty list', async ({ app }) => {
  await app.login('PartyBranch')
  await loseRequests(app, /statistics\/partymember|performanceappraisalcycle$/)
  await listFirstGroup(app)
  await openFirstMember(app)
  await app.isTold('获取党员工作失败,请重试!')
  // Nothing may stand between the labels and the apology: a 0 or a 差 there would be made up from a
  // lost answer.
  await expect(app.screen).toContainText('累计积分工作状态 很抱歉')

  await app.page.unrouteAll()
  // One more cycle request is lost and later ones get through. So the first tap on the figure ends
  // in a message on the same page, and the same tap opens the list afterwards.
  await loseRequests(app, /performanceappraisalcycle$/, { times: 1 })
  await app.tap('重新加载')
  await buttonWith(app, '工作日志').click()
  await app.isTold('获取周期失败，请重试！')
  await isShown(app, '党员信息')
  await openFigure(app, '工作日志')
})

test("steps, results and ratings that couldn't be had are marked as missing, and can be asked for again", async ({ app }) => {
  await app.login('PartyBranch')
  await listFirstGroup(app)
  await openFirstMember(app)
  await openFigure(app, '民意征集')
  await loseRequests(app, /tasklog|results$|taskevaluation/)
  await cards(app).filter({ hasText: '已办结' }).last().getByRole('button', { name: '详情' }).click()
  // The locator is looked up anew at each use, so first() means the next button left once one has
  // gone.
  const retries = app.screen.getByRole('button', { name: '重新加载' })
  await expect(retries).toHaveCount(3)

  await app.page.unrouteAll()
  for (const left of [2, 1, 0]) {
    await retries.first().click()
    await expect(retries).toHaveCount(left)
  }
  await expect(section(app, '办理进度')).toContainText('接受任务')
  for (const name of ['处理情况', '居民评分']) await expect(section(app, name)).toBeVisible()
})

test('a group asks for its members until it has them, and who has done nothing has empty lists', async ({ app }) => {
  await app.login('PartyBranch')
  let asked = 0
  // The counter is tested before it goes up: the first request finds 0 and is aborted, later ones
  // find 1 or more and go on.
  await app.page.route(/partygroup\/\d+\/partymember/, route => (asked++ ? route.fallback() : route.abort()))
  await listFirstGroup(app)
  await app.isTold('获取党小组成员失败,请重试!')
  for (let round = 0; round < 2; round++) {
    await app.tap('第一党小组')
    await app.tap('第一党小组')
    await expect(lines(app, '第一党小组')).toHaveCount(9)
  }
  // One request was aborted and one answered. The second round added none, so members that have
  // been fetched are kept.
  expect(asked).toBe(2)

  await app.tap('韩雪')
  await expect(app.screen).toContainText('累计积分0工作状态差')
  // openFigure can't be used here, since it waits for a card and these lists have none.
  const empty = { 民意征集: '暂无该党员提交的民意!', 工作日志: '暂无该党员的工作日志!', 认领任务: '暂无该党员认领任务!' }
  for (const [figure, words] of Object.entries(empty)) {
    await buttonWith(app, figure).click()
    await expect(app.screen).toContainText(words)
    await backTo(app, '党员信息')
  }
})

for (const [role, edition, post] of [['CommunitySecretary', 2, '职务职级：'], ['AdminMember', 1, '职务：']] as const) {
  test(`the ${role} pages through the sent members and searches them`, async ({ app }) => {
    await app.login(role, edition)
    await app.tap('下沉党员')
    await expect(cards(app)).toHaveCount(10)
    await expect(cards(app).first()).toContainText(post)
    await expect(cards(app).first().getByRole('button', { name: `拨打${phoneOf('PartyMember', edition)}` })).toBeVisible()
    await cards(app).last().scrollIntoViewIfNeeded()
    // The wheel turns on past the tenth card to make the list fetch more; index 19 is the
    // twentieth.
    await app.page.mouse.wheel(0, 500)
    await expect(cards(app).nth(19)).toBeAttached()

    for (const [name, found] of [['欧阳文博', '欧阳文博'], ['无此人', '暂无下沉党员列表!']] as const) {
      await search(app, name, '请输入党员姓名')
      await expect(app.screen).toContainText(found)
    }
    // Pulling down also drops the search: the ten first cards are back and the box is empty.
    await app.pullDown()
    await expect(cards(app)).toHaveCount(10)
    await expect(app.screen.getByRole('searchbox')).toHaveValue('')
  })
}
