/*
 * Follows a branch's meetings from invitation to closed record, and reads the call-for tasks that
 * branches and committees see. Most tests go through openMeetings, which signs in and switches to
 * the meetings tab, and then through openPicker, whose choice reaches the form only on
 * confirmation. Choices build on each other: the invited can be confirmed as attending, and
 * executors come from those who attended. Other tests make the requests for results, lists or the
 * branch's own record fail, and check that typed input survives and that gaps are shown as gaps
 * with a way to ask again.
 */
import { expect, test, type App } from './app'
import { search, tapThrough, tapTwice } from './helpers/gestures'
import { answerWith, failRequests, watchWrites } from './helpers/network'
import { button, buttonWith, cards, isShown, section } from './helpers/screen'
import { chooseAsOffered } from './helpers/wheels'

/**
 * Without a name this matches every person in the picker, with one those whose label contains it.
 */
const people = (app: App, name?: string) => app.screen.getByRole('checkbox', { name })
const chosen = (app: App) => app.screen.getByRole('list', { name: '已选择人员' }).getByRole('listitem')

/**
 * The text waited for belongs to meetings, so the cards of the first tab can't pass for them.
 */
async function openMeetings(app: App) {
  await app.login('PartyBranch')
  await app.tap('支部工作')
  await app.screen.getByRole('tab', { name: '支部议事' }).click()
  await expect(cards(app).first()).toContainText('服务对象：社区党委')
}

/**
 * Returns once the first person is listed, so that counting or ticking doesn't meet a picker still
 * loading.
 */
async function openPicker(app: App, name: string) {
  await buttonWith(app, name).click()
  await expect(people(app).first()).toBeVisible()
}

test('a meeting goes from its invitation to its record, and list and badge follow', async ({ app }) => {
  await openMeetings(app)
  // Found by its subject, the card stays the same one while its stage and its buttons change.
  const meeting = cards(app).filter({ hasText: '讨论小区停车位' })
  await meeting.getByRole('button', { name: '处理', exact: true }).click()
  await buttonWith(app, '参会时间').click()
  await app.isTold('请先选择参会日期')
  await chooseAsOffered(app, '参会日期')
  await app.tap('提交')
  await app.isTold('请将参会日期时间选择完整 !')
  await chooseAsOffered(app, '参会时间')
  await app.fill('会议地址', '二楼活动室')
  await app.fill('会议内容', '停车位怎么分')

  await openPicker(app, '议事人员')
  await expect(people(app)).toHaveCount(15)
  await people(app, '韩雪').check()
  // Two people share this name, so a choice can't rest on the name alone. The search that follows
  // swaps the list, and the two chosen before it must stay chosen.
  await people(app, '李伟').last().check()
  await search(app, '秦')
  await expect(people(app)).toHaveCount(1)
  await people(app, '秦芳').check()
  await expect(chosen(app)).toHaveText(['韩雪', '李伟', '秦芳'])
  await tapTwice(app, '确认')
  await expect(buttonWith(app, '议事人员')).toContainText('韩雪、李伟、秦芳')
  await app.tap('提交')
  await app.isTold('添加成功 !')

  await meeting.getByRole('button', { name: '确认办结' }).click()
  await expect(section(app, '会议安排')).toContainText('会议地点二楼活动室会议内容停车位怎么分议事人员韩雪、李伟、秦芳')
  await app.fill('会议纪要', '按楼栋轮换')
  await openPicker(app, '确认议事人员')
  // Leaving the picker this way confirms nobody, although the invited were listed in it. That is
  // why the switch is still refused below.
  await tapThrough(button(app, '返回'), '会议纪要')
  // click() is needed here, as the app refuses the change and check() would throw when the switch
  // stays off.
  await app.screen.getByRole('switch').click()
  await app.isTold('请先确认议事人员!')
  await expect(app.screen.getByRole('switch')).not.toBeChecked()
  await openPicker(app, '确认议事人员')
  await app.tap('确认')
  await app.screen.getByRole('switch').check()
  await openPicker(app, '确认执行人员')
  // The executors start out as all who were confirmed as attending, three people; without 韩雪, 李伟
  // and 秦芳 remain.
  await people(app, '韩雪').uncheck()
  await app.tap('确认')
  await openPicker(app, '确认执行人员')
  await expect(chosen(app), 'the earlier choice').toHaveText(['李伟', '秦芳'])
  await people(app, '韩雪').check()
  // Going back drops the tick just set, so the executors are still 李伟 and 秦芳.
  await app.pressBack()
  await openPicker(app, '确认议事人员')
  await people(app, '李伟').uncheck() // has not come after all
  await app.tap('确认')
  // Whoever is taken off the attendance can't stay an executor: 李伟 and 秦芳 less 李伟 leaves 秦芳.
  await expect(buttonWith(app, '确认执行人员')).toHaveText('确认执行人员秦芳')
  await app.tap('提交')
  // With executors named, a result has to be given. A meeting closed without them passes with an
  // empty one, as a later test shows.
  await app.isTold('请填写处理结果!')
  await app.fill('处理结果', '下月起实行')
  await app.addPhotos(2)
  await app.tap('提交')
  await app.isTold('会议已完结 !')

  await expect(meeting).toContainText('已办结')
  await meeting.click()
  await expect(section(app, '会议结果')).toContainText('与会人员韩雪、秦芳会议纪要按楼栋轮换执行人员秦芳处理结果下月起实行')
  await expect(section(app, '会议结果').getByRole('button', { name: '查看图片' })).toHaveCount(2)
  await expect(section(app, '办理进度')).toContainText(/接受任务时间.*完成任务时间/)
  await expect(buttonWith(app, '提交')).toHaveCount(0)
  await app.pressBack()
  await app.pressBack()
  await expect(app.page.getByLabel('2项待办')).toBeVisible()
})

test('a choice that was taken back stays so on the next page, and is handed back empty', async ({ app }) => {
  await openMeetings(app)
  await app.tap('处理')
  await openPicker(app, '议事人员')
  await people(app).first().check()
  await app.tap('确认')
  await openPicker(app, '议事人员')
  await expect(people(app).first()).toBeChecked()
  await people(app).first().uncheck()
  // Words typed but not searched for must not narrow the next page. 秦芳 comes with that page, and
  // the tick taken back must not return with it.
  await app.screen.getByRole('searchbox').fill('typed, but not searched for')
  await app.screen.getByText('点击加载更多').scrollIntoViewIfNeeded()
  await expect(people(app, '秦芳')).toBeAttached()
  await expect(chosen(app)).toHaveCount(0)
  await app.tap('确认')
  await expect(buttonWith(app, '议事人员')).toContainText('请选择')
})

test('on a weak line the invited are asked for again, and a refused closing keeps everything', async ({ app }) => {
  await openMeetings(app)
  // Two failures: one when the form opens, the next when the people field is tapped. The third
  // request succeeds, and the minutes typed in between must still be there.
  await failRequests(app, '**/results', { times: 2 })
  await app.tap('确认办结')
  await app.isTold('获取处理结果失败!')
  await app.fill('会议纪要', '一致同意')
  await buttonWith(app, '确认议事人员').click()
  await app.isTold('获取处理结果失败!')
  await openPicker(app, '确认议事人员')
  await people(app, '李伟').first().uncheck()
  // Unticking the first 李伟 leaves the namesake ticked.
  await expect(people(app, '李伟').last()).toBeChecked()
  await app.tap('确认')

  const sent = watchWrites(app, /\/discussion/)
  await failRequests(app, '**/discussion?*', { times: 1 })
  await app.tap('提交')
  await app.isTold('确认会议完成失败 !')
  await tapTwice(app, '提交')
  await app.isTold('会议已完结 !')
  // Exactly two writes with the same content: the refused one and the retry. The second tap of the
  // retry adds none.
  expect(sent).toEqual([sent[0], sent[0]])
  expect(sent[0]).toMatchObject({ results: '一致同意', executive: [], processingResults: '', pictureImagePath: [] })
  expect(sent[0]!.personnel).toHaveLength(7)
})

test('a closed meeting is not offered for closing again while the list lags behind', async ({ app }) => {
  await openMeetings(app)
  const meeting = cards(app).filter({ hasText: '商议老年食堂' })
  await meeting.getByRole('button', { name: '确认办结' }).click()
  await app.fill('会议纪要', '一致同意')
  await openPicker(app, '确认议事人员')
  await app.tap('确认')
  // The closing succeeds and the renewal of the list after it fails, so the card keeps its old
  // stage.
  await failRequests(app, '**/list/discussion?*', { times: 1 })
  await app.tap('提交')
  await app.isTold('获取支部议事失败')
  await expect(meeting).toContainText('处理中')
  await expect(meeting.getByRole('button', { name: '确认办结' })).toHaveCount(0)
  // The first tap brings the card up to date, the second opens the record.
  await meeting.click()
  await expect(meeting).toContainText('已办结')
  await meeting.click()
  await expect(section(app, '会议结果')).toContainText('一致同意')
})

test('those who handled a call-for task are named also where no claimer is', async ({ app }) => {
  await app.login('PartyCommittee')
  await answerWith(app, '**/list/callfor?*', { data: [{ id: 1, taskStatus: 30, tasksPeopleNumber: 2 }] })
  await answerWith(app, '**/results?*', { pointPerson: [], personsInvolved: ['甲'] })
  await app.tap('党委工作')
  await cards(app).filter({ hasText: '已办结' }).click()
  // The number of claimers and the names of those who did the work come from separate lists, so an
  // empty first one must not hide the second.
  await expect(section(app, '认领情况')).toContainText('已认领人数：0任务处理人：甲')
})

test('people and pictures that could not be had are marked as missing, and can be asked for again', async ({ app }) => {
  const retry = (part: string) => app.screen.getByText(`${part}加载失败`).getByRole('button').click()
  await openMeetings(app)
  await failRequests(app, /\/(results|discussion)(\?|$)/)
  await cards(app).filter({ hasText: '已办结' }).first().click()
  // People and pictures fail separately, each with its own button. Both rules are lifted before
  // the first retry, so the retries reach the server.
  await expect(app.screen.getByText('加载失败')).toHaveCount(2)
  await app.page.unrouteAll()
  await retry('议事人员')
  await retry('处理图片')
  await expect(section(app, '会议结果')).toContainText('与会人员')
  await expect(app.screen).not.toContainText('加载失败')

  await app.pressBack()
  await app.screen.getByRole('tab').first().click()
  await failRequests(app, '**/results?*', { times: 1 })
  await cards(app).filter({ hasText: '计划任务完成人数' }).first().click()
  await retry('认领情况')
  await expect(section(app, '认领情况')).toContainText('已认领人数')
})

test('a record names no executors when none of them came', async ({ app }) => {
  await openMeetings(app)
  await app.page.route('**/results', route => route.fulfill({
    json: [{ userId: 1, userName: '甲', isComplete: true }, { userId: 2, userName: '乙', isComplete: false, comment: '执行人员' }],
  }))
  await cards(app).filter({ hasText: '已办结' }).first().click()
  await expect(section(app, '会议结果')).toContainText('与会人员甲会议纪要')
  await expect(section(app, '会议结果').getByText('执行人员', { exact: true })).toHaveCount(0)
})

// Each row gives the role, the edition to sign in with, the title to open and the number of
// claimers expected there. A branch differs in two ways: its request carries a TaskScope, and it
// has a second tab.
for (const [role, edition, title, claimers] of [
  ['PartyBranch', 2, '支部工作', 2], ['PartyCommittee', 4, '党委工作', 3], ['GeneralPartyBranch', 2, '党总支工作', 3],
] as const) {
  test(`${title}: pages through the call-for tasks and reads one`, async ({ app }) => {
    await app.login(role, edition)
    const asked = app.page.waitForRequest(/list\/callfor/)
    await app.tap(title)
    expect((await asked).url().includes('TaskScope')).toBe(role === 'PartyBranch')
    await expect(cards(app)).toHaveCount(10)
    await expect(app.screen.getByRole('tab')).toHaveCount(role === 'PartyBranch' ? 2 : 0)
    // Further tasks load when the end of the list is reached, so the scroll is repeated until more
    // than the first ten are there.
    await expect(async () => {
      await cards(app).last().scrollIntoViewIfNeeded()
      expect(await cards(app).count()).toBeGreaterThan(10)
    }).toPass()

    await cards(app).filter({ hasText: '计划任务完成人数：7已' }).click()
    await expect(app.screen).toContainText(/集合地点社区服务中心门口.*任务开始时间[\d-]{10}任务时长2小时/)
    await isShown(app, title)
    await expect(section(app, '认领情况')).toContainText(new RegExp(`已认领人数：${claimers}任务领取人：.+任务处理人：.+`))
    await expect(section(app, '社区评分')).toBeVisible()
    await expect(section(app, '办理进度'), 'the steps of others').not.toContainText('认领任务时间')
  })
}

test('without its own record a branch asks for no tasks, until a retry has found it', async ({ app }) => {
  const scopes: unknown[] = []
  app.page.on('request', request => {
    // A missing TaskScope gives Number(null), which is 0, so the check for a value above 0 at the
    // end would also catch a request without one.
    if (request.url().includes('list/callfor')) scopes.push(Number(new URL(request.url()).searchParams.get('TaskScope')))
  })
  await failRequests(app, '**/partybranch?*')
  await app.login('PartyBranch')
  await app.tap('支部工作')
  await expect(app.screen.getByRole('tablist')).toContainText('支部议事')
  await expect(buttonWith(app, '重新加载')).toBeVisible()
  // No request may go out at all, as one without the branch's own scope would not be limited to
  // it.
  expect(scopes).toEqual([])
  await app.page.unrouteAll()
  await app.tap('重新加载')
  await expect(cards(app)).toHaveCount(10)
  expect(scopes[0]).toBeGreaterThan(0)
})
