/*
 * Walks through the tasks of party members, grid members and branches: claiming, handing in,
 * rejecting, pushing on, and the lists, tabs and badge that must follow. Small helpers move
 * between the bottom tabs, the summary of open work and the claim list, and recognise cards by the
 * actions they offer. Since an action changes what a card offers, pinned holds on to a task by its
 * number instead. Many tests hold or lose requests to look at the moment between a tap and its
 * answer, where a task could be sent twice or be offered again after it was settled.
 */
import type { Locator } from '@playwright/test'
import { expect, test, type App } from './app'
import { setHidden, tapTwice } from './helpers/gestures'
import { answerWith, failRequests, holdAnswers, loseRequests, watchWrites } from './helpers/network'
import { badge, button, cards, dialog, isShown, tabBar } from './helpers/screen'
import { pick } from './helpers/wheels'

const openTab = (app: App, name: string) => tabBar(app).getByText(name).click()
/**
 * Picks the cards with a button of exactly this name. It is evaluated at each use, so a card
 * leaves the set once the action is taken, and first() then means another task.
 */
const offering = (app: App, name: string) => cards(app).filter({ has: app.page.getByRole('button', { name, exact: true }) })
/**
 * Taps the line with the number, as a tap in the middle of the card might land on one of its
 * buttons.
 */
const openCard = (card: Locator) => card.getByText('任务编号').click()

/** The same task, whatever becomes of it. */
const pinned = async (app: App, card: Locator) => cards(app).filter({ hasText: (await card.getByText('任务编号').textContent())! })

/**
 * Waits for each page before going on, so a tap can't land on the page that is being left.
 */
async function openSummary(app: App) {
  await openTab(app, '工作台')
  await isShown(app, '个人中心')
  await app.screen.getByRole('button', { name: /我的待办/ }).click()
  await isShown(app, '我的待办')
}

/**
 * The summary can have a 去完成 for visits and another for tasks, so the button is looked up inside
 * the line for tasks.
 */
const goToOpenTasks = (app: App) => button(app.screen.getByRole('listitem').filter({ hasText: '未完成任务' }), '去完成').click()

/** The app goes into the background and comes back. */
async function stepAway(app: App) {
  await setHidden(app, true)
  await setHidden(app, false)
}

async function openClaimList(app: App) {
  await openTab(app, '服务认领')
  await expect(cards(app)).toHaveCount(10)
}

async function scrollOn(app: App) {
  // The target is far beyond any list here, and the browser stops at the end. Waiting for the
  // eleventh card proves that a second page has come.
  await cards(app).last().evaluate(card => card.closest('.scroller')!.scrollTo(0, 1e6))
  await expect(cards(app).nth(10)).toBeAttached()
}

test('a party member goes from the badge to the open tasks, hands them in, and the badge follows', async ({ app }) => {
  await app.login('PartyMember')
  // The 5 is made up of the two visits and three tasks in the summary below. Each task handed in
  // takes one off, which ends at 3: two visits and one task.
  await expect(badge(app)).toHaveText('5')
  await openSummary(app)
  await expect(app.screen).toContainText(/\d+年\d+月.*未完成走访2户.*未完成任务3件/)
  await goToOpenTasks(app)
  await expect(cards(app)).toHaveCount(3)

  const single = await pinned(app, offering(app, '处理').first())
  await button(single, '处理').click()
  await isShown(app, '服务详情')
  await app.tap('提交')
  await app.isTold('请输入处理结果')
  await app.fill('请输入处理结果', '灯泡已换好')
  await app.addPhotos()
  // Refuses the first attempt. The second goes through without filling in anything again, so the
  // text and the photo must have stayed in the form.
  await failRequests(app, '**/partymember', { times: 1 })
  await app.tap('提交')
  await app.isTold('提交失败,请重试!')
  await app.tap('提交')
  await app.isTold('任务完成!')
  await expect(single).toContainText('待评价')
  // The task handed in keeps its place with its new stage, so there are still three cards.
  await expect(cards(app)).toHaveCount(3)
  await expect(badge(app)).toHaveText('4')

  await openCard(single)
  await expect(app.screen.getByRole('region', { name: '处理情况' })).toContainText('灯泡已换好凭证照片')
  await app.pressBack()

  await app.tap('完成')
  await isShown(app, '服务详情')
  // This kind of task asks for a picture instead of a text, and for a confirmation, because it
  // can't be changed afterwards.
  await app.tap('完成')
  await app.isTold('请上传凭证图片')
  await app.addPhotos(2)
  await app.tap('完成')
  await expect(dialog(app)).toContainText('提交后将无法修改')
  await app.tap('确认')
  await expect(cards(app)).toHaveCount(2) // narrowed to what was open when this task was opened
  await expect(badge(app)).toHaveText('3')
  // Exact, because the cards also speak of 已认领 within longer texts.
  await openCard(cards(app).filter({ has: app.page.getByText('已认领', { exact: true }) }))
  await expect(app.screen).toContainText('完成情况已上传凭证')
  await expect(app.screen.getByRole('figure', { name: '凭证图片' })).toHaveCount(2)
  await app.pressBack()

  await openSummary(app)
  await expect(app.screen).toContainText('未完成任务1件')
  await app.tap('去完成')
  await isShown(app, '未走访住户')
})

test('the narrowed list of the fourth edition keeps its stage, also after the app was away, until another is chosen', async ({ app }) => {
  await app.login('PartyMember', 4)
  await openSummary(app)
  // Coming back from the background renews things. Doing so twice, and once more inside a task
  // below, must not undo the narrowing to tasks at stage 处理中.
  await stepAway(app)
  await stepAway(app)
  await goToOpenTasks(app)
  await expect(offering(app, '处理')).toHaveCount(2)

  await app.tap('处理')
  await isShown(app, '服务详情')
  await stepAway(app)
  await app.pressBack()
  await expect(button(app, '任务状态')).toHaveText('处理中')
  await expect(button(app, '任务状态')).toHaveAccessibleName('任务状态：处理中')
  await expect(offering(app, '处理')).toHaveCount(2)

  await pick(app, '任务状态', '待评价')
  await expect(cards(app).first()).toContainText('待评价')
})

test('a task is claimed after the warning, from its row or from its detail', async ({ app }) => {
  await app.login('PartyMember')
  const claims = watchWrites(app, /taskcenter\/claim/)
  await openClaimList(app)
  await pick(app, '任务范围', '本网格')
  // The word after the 1 belongs to the pattern: it keeps out tasks for 10 or more people, whose
  // number also begins with 1.
  const forOne = offering(app, '认领').filter({ hasText: '计划任务完成人数：1已认领' })

  // Pinned before the claim, because forOne moves on to the next task as soon as this one is gone.
  const first = await pinned(app, forOne.first())
  await button(first, '认领').click()
  await expect(dialog(app)).toContainText('如任务1小时=2.5积分')
  // Backing out here must send nothing, which the total of two claims at the end confirms.
  await app.tap('我再看看')
  await button(first, '认领').click()
  // Holds the answer so that the notice of sending stays long enough to be seen.
  const { letGo } = await holdAnswers(app, /taskcenter\/claim/)
  await app.tap('确认认领')
  await expect(app.page.getByText('提交中')).toBeVisible()
  await letGo()
  await app.isTold('认领成功!')
  await expect(badge(app)).toHaveText('6')
  await expect(first).toHaveCount(0)
  await expect(app.screen).toBeFocused() // the button went with its row

  await openCard(forOne.first())
  await isShown(app, '服务详情')
  await app.tap('认领')
  await app.tap('确认认领')
  await expect(badge(app)).toHaveText('7')
  expect(claims).toHaveLength(2)
  // The chosen range outlives both claims and the visit to a detail.
  await expect(button(app, '任务范围')).toHaveText('本网格')
  await pick(app, '任务状态', '处理中')
  await expect(button(first, '处理')).toBeVisible()
})

test('a claim that somebody else was faster with says so, and the list catches up', async ({ app }) => {
  await app.login('PartyMember')
  await openClaimList(app)
  await app.page.route('**/taskcenter/claim/*', route => route.fulfill({ status: 400, json: { message: '人数已满' } }))
  // Set after the list has been drawn, so the ten tasks stay until the refused claim makes the app
  // ask again. The message shown is the server's own, and the badge doesn't move.
  await answerWith(app, '**/taskcenter/list?*', { data: [], count: 0 })
  await app.tap('认领')
  await app.tap('确认认领')
  await app.isTold('人数已满')
  await expect(app.screen).toContainText('暂无待分配服务!')
  await expect(badge(app)).toHaveText('5')
})

test('the claim list stays under a detail, still pages and refreshes after it, and starts anew after another tab', async ({ app }) => {
  await app.login('PartyMember')
  await openClaimList(app)
  await openCard(cards(app).first())
  await isShown(app, '服务详情')
  await app.pressBack()
  await scrollOn(app)
  await openCard(cards(app).nth(10))
  await isShown(app, '服务详情')
  await app.pressBack()
  await expect(cards(app).nth(10)).toBeInViewport()

  const renewed = app.page.waitForResponse(/taskcenter\/list/)
  await button(offering(app, '认领').last(), '认领').click()
  await app.tap('确认认领')
  await renewed
  // The renewal after a claim has to cover what was already loaded, not just the first page, or
  // the reader would lose her place.
  await expect(cards(app).nth(10)).toBeAttached()
  await expect(offering(app, '认领').last()).toBeInViewport()

  await pick(app, '任务状态', '已完结')
  await expect(cards(app).first()).toContainText('已完结')
  // The request must carry the chosen stage, so a pull doesn't fall back to the tasks waiting to
  // be claimed.
  const asked = app.page.waitForRequest(/TaskStatus=35/)
  await app.pullDown()
  await asked

  await openTab(app, '首页')
  await openClaimList(app)
  await expect(button(app, '任务状态')).toHaveText('待分配')
})

test('a phone that wakes says nothing of a line that is back in a moment, and keeps the tasks when there is none', async ({ app }) => {
  await app.login('PartyMember')
  await openClaimList(app)
  await loseRequests(app, '**/api/**')
  await stepAway(app)
  // Leaves the line down for two seconds, long enough for the first attempts to fail. The response
  // waited for next then comes from a later attempt made by the app itself, without a tap.
  await app.page.waitForTimeout(2000)
  const renewed = app.page.waitForResponse(/taskcenter\/list/)
  await app.page.unroute('**/api/**')
  await renewed
  // The page keeps the messages it has shown in told, so one that has already vanished would still
  // be found.
  expect(await app.page.evaluate(() => (window as unknown as { told: string[] }).told.join())).not.toContain('失败')

  await loseRequests(app, '**/api/**')
  await stepAway(app)
  await app.isTold('获取失败')
  await expect(cards(app)).toHaveCount(10)
})

test('what can\'t be read is not passed off as known', async ({ app }) => {
  await app.login('PartyMember')
  await expect(badge(app)).toHaveText('5')
  // The claim list depends on the member's own record too: without it the app reports a failure,
  // although the tasks themselves could be read.
  await loseRequests(app, '**/partymember/list?*')
  await openTab(app, '服务认领')
  await expect(app.screen).toContainText('加载失败')
  await app.page.unroute('**/partymember/list?*')
  await app.pullDown()
  await expect(cards(app)).toHaveCount(10)

  await pick(app, '任务状态', '待评价')
  const forThree = cards(app).filter({ hasText: '计划任务完成人数：3' })
  await openCard(forThree)
  // Shows what the detail says when the results are there. With the results lost, the same task
  // must leave the line out instead of guessing.
  await expect(app.screen).toContainText('完成情况已办结')
  await app.pressBack()
  await loseRequests(app, '**/results')
  await openCard(forThree)
  await app.isTold('获取处理结果失败!')
  await expect(app.screen).not.toContainText('完成情况')
})

test('whoever never claimed a task has no part in how it ended', async ({ app }) => {
  await app.login('PartyMember')
  await openClaimList(app)
  await pick(app, '任务状态', '已完结')
  const results = await holdAnswers(app, '**/results')
  await openCard(cards(app).filter({ hasText: '计划任务完成人数：7' }))
  // Let go before the checks, as a missing line proves nothing while the results are still on
  // their way.
  await results.letGo()
  await expect(app.screen).toContainText('完成任务时间')
  await expect(app.screen).not.toContainText('完成情况')
})

test('a grid member submits, rejects and pushes on, and the tabs follow', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('我的待办')
  const tabs = app.screen.getByRole('tab')
  await expect(tabs).toHaveText(Array<RegExp>(4).fill(/\([1-9]\d*\)/))
  // exec returns an array, which Number turns into its text and then into the number: (12) gives
  // 12.
  const before = (await tabs.allTextContents()).map(text => Number(/\d+/.exec(text)))
  // The moves are counted from the start of the test and not from the previous call, so they add
  // up: after one task done and one rejected they are -2, 1, 1, 0. The brackets keep 1 from
  // matching 11.
  const haveMoved = (...moves: number[]) => expect(tabs).toContainText(moves.map((move, i) => `(${before[i]! + move})`))
  await scrollOn(app)
  await expect(app.screen).toContainText('被催办')

  // A task near the end of the first page, so that keeping the reader's place can be seen after it
  // is gone.
  const settled = await pinned(app, cards(app).nth(9))
  await openCard(settled)
  await app.fill('请输入处理结果', '已修好')
  await app.addPhotos(2)
  await app.tap('提交')
  await app.isTold('任务完成！')
  await haveMoved(-1, 1, 0, 0)
  await expect(cards(app)).toHaveCount(before[0]! - 1) // the list is as long as it was, and its reader where she was
  await expect(cards(app).nth(9)).toBeInViewport()

  await openCard(cards(app).first())
  await app.tap('驳回')
  await app.tap('确认')
  await app.isTold('请输入驳回原因')
  await dialog(app).getByLabel('驳回原因：').fill('不属于本网格')
  await app.page.touchscreen.tap(5, 100) // beside the dialog, to put the keyboard away
  // The failure and the hold work on the same request: while it is out the reason is locked, and
  // after the refusal it is still there, as the second confirmation succeeds without typing.
  await failRequests(app, '**/gridmember', { times: 1 })
  const rejection = await holdAnswers(app, '**/gridmember', { times: 1 })
  await app.tap('确认')
  await expect(dialog(app).getByLabel('驳回原因：')).not.toBeEditable()
  await rejection.letGo()
  await app.isTold('提交失败,请重试!')
  await app.tap('确认')
  await haveMoved(-2, 1, 1, 0)

  const pushed = await pinned(app, cards(app).first())
  await openCard(pushed)
  await app.tap('推送')
  await dialog(app).getByLabel('推送原因：').fill('需要街道协调')
  await app.tap('确认')
  await haveMoved(-3, 1, 1, 1)

  await tabs.nth(3).click()
  await expect(app.screen).not.toContainText('被催办')
  await openCard(pushed)
  await expect(app.screen).toContainText('推送任务时间：')
  await expect(button(app, '提交')).toHaveCount(0)
  await app.pressBack()

  await tabs.nth(1).click()
  // The settled task may not be among the first ten of this tab, so a further page is loaded
  // before looking for it.
  await scrollOn(app)
  await openCard(settled)
  await isShown(app, '已办事项')
  await expect(app.screen).toContainText(/完成任务时间：.*处理结果已修好/)
  await expect(app.screen.getByRole('figure', { name: '凭证照片' }).getByRole('button')).toHaveCount(2)
})

test('a task that was settled is not offered again while the list is on its way, nor when it fails', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('我的待办')
  await openCard(cards(app).first())
  await app.fill('请输入处理结果', '已修好')
  await failRequests(app, '**/taskcenter/list?*')
  const { letGo } = await holdAnswers(app, '**/taskcenter/list?*')
  await app.tap('提交')
  await isShown(app, '我的待办')
  // A trial click goes through the checks for a click without clicking. It has to fail within the
  // second, because the old rows must not be open to a tap while the new list is on its way.
  await expect(cards(app).first().click({ trial: true, timeout: 1000 })).rejects.toThrow()
  await letGo()
  await expect(app.screen).toContainText('加载失败')
  await expect(cards(app)).toHaveCount(0)
})

test('tabs that could not be read show no count, and are all asked for again at once', async ({ app }) => {
  await app.login('GridMember')
  // Four failures, one for each tab. A question mark takes the place of the count, as a 0 would
  // claim that there is nothing to do.
  await failRequests(app, '**/taskcenter/list?*', { times: 4 })
  await app.tap('我的待办')
  const tabs = app.screen.getByRole('tab')
  await expect(tabs).toHaveText(Array<RegExp>(4).fill(/\(\?\)/))
  await app.tap('重新加载')
  await expect(tabs).toHaveText(Array<RegExp>(4).fill(/\([1-9]\d*\)/))
})

test('a pull that begins on the outline goes on when the rows come', async ({ app }) => {
  await app.login('GridMember')
  const { letGo } = await holdAnswers(app, /taskcenter\/list/)
  await app.tap('我的待办')
  await expect(app.screen.getByRole('tab')).toHaveCount(4)
  // The callback runs in the middle of the pull: the rows arrive under the finger, and the empty
  // answer is put in place before it lets go. The empty page therefore shows that the same gesture
  // still led to a renewal.
  await app.pullDown(async () => {
    await letGo()
    await expect(cards(app)).toHaveCount(10)
    await answerWith(app, '**/taskcenter/list?*', { data: [], count: 0 })
  })
  await expect(app.screen).toContainText('此页面暂无内容')
})

test('a grid member\'s second tap sends nothing', async ({ app }) => {
  await app.login('GridMember', 4)
  const steps = watchWrites(app, /\d\/gridmember$/)
  await app.tap('我的待办')
  await openCard(cards(app).first())
  await isShown(app, '我的申请')
  await app.fill('请输入处理结果', '已修好')
  await tapTwice(app, '提交')
  await isShown(app, '我的待办')
  // One entry for two taps. Fields the grid member left alone go out empty instead of being left
  // out.
  expect(steps).toEqual([{ processingResults: '已修好', comment: '', reason: '', processingType: 3, voucherPicturesImagePath: [] }])
})

test('a grid member reads the volunteer tasks of a cycle, and is led to the key persons', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('志愿者任务')
  await expect(cards(app)).toHaveCount(15)
  await openCard(cards(app).first())
  await isShown(app, '任务详情')
  await app.pressBack()
  await pick(app, '周期', 2)
  await expect(app.screen).toContainText('暂未查询到本周期的志愿者任务')
  await app.pressBack()

  await openSummary(app)
  // A single pattern demands a single line, so the grid member's summary shows visits and no line
  // for tasks.
  await expect(app.screen.getByRole('listitem')).toHaveText(/^走访情况：\s*未完成走访4户\s*去完成$/)
  await app.tap('去完成')
  await isShown(app, '重点人员')
})

test('a branch is led to its meetings, and is offered no way when there are none', async ({ app }) => {
  await app.login('PartyBranch')
  await expect(badge(app)).toHaveText('3')
  await openSummary(app)
  await expect(app.screen.getByRole('listitem')).toHaveText(/未完成任务3件\s*去完成/)
  await app.tap('去完成')
  await expect(app.screen.getByRole('tab', { selected: true })).toHaveText('支部议事')
  await app.pressBack()
  await isShown(app, '我的待办')
  await app.pressBack()
  await answerWith(app, '**/incompletestatistics*', 0)
  await openSummary(app)
  // The end anchor proves that no 去完成 follows when the count is 0.
  await expect(app.screen.getByRole('listitem')).toHaveText(/暂无任务未完成$/)
})

// The two roles depend on different requests: the member's count fails itself, while for the
// branch its own record is lost. Either way the summary must report a failure and not an absence
// of work.
for (const [role, lost] of [['PartyMember', '**/incompletestatistics*'], ['PartyBranch', /\/partybranch\?/]] as const) {
  test(`open work of a ${role} that was never counted is not said to be none`, async ({ app }) => {
    await loseRequests(app, lost)
    await app.login(role)
    await openSummary(app)
    await expect(app.screen).toContainText('很抱歉，加载失败')
    // Keeps the count waiting after the retry, so that the loading state can be seen before the
    // number replaces it.
    const { letGo } = await holdAnswers(app, /incompletestatistics/)
    await app.page.unroute(lost)
    await app.tap('重新加载')
    await expect(app.screen.getByRole('status', { name: '加载中' })).toBeVisible()
    await letGo()
    await expect(app.screen).toContainText(/未完成任务\d+件/)
  })
}
