/*
 * Takes the work log and the mutual scoring through the app's screens, checking both what the user
 * reads and what is sent. A test enters with a role and an edition, arranges how the network
 * behaves, then taps and fills in fields. The arrays from watchWrites go on growing while a test
 * runs, so they are set up before the action and compared after it. Lost requests and canned
 * answers likewise have to be in place before the step that asks for the data.
 */
import type { RoleTag } from '../src/api/session'
import { expect, test, type App } from './app'
import { tapTwice } from './helpers/gestures'
import { answerWith, loseRequests, watchWrites } from './helpers/network'
import { buttonWith, cards } from './helpers/screen'
import { choose, turnWheel } from './helpers/wheels'

const testBuild = { tag: '@testBuild' }

async function enter(app: App, role: RoleTag, edition: 1 | 2 | 3 | 4 = 2) {
  await app.login(role, edition)
  await app.tap('工作台')
}

test('first use: position and job, then one open log after the other', testBuild, async ({ app }) => {
  const bindings = watchWrites(app, /postuserlog/)
  const logs = watchWrites(app, /worklog\/\d+/)
  await enter(app, 'GridMember')
  await app.tap('日志填报')
  await choose(app, '岗位', '副书记')
  await app.tap('提交')
  await app.isTold('请先将基本信息填写完整')
  await choose(app, '职务', '党务专干')
  await tapTwice(app, '提交')
  await app.isTold('提交信息成功')

  // Two characters a hundred times make 200, and the details at the end must still show them
  // uncut.
  const long = '走访'.repeat(100)
  await app.fill('工作内容', long)
  await app.tap('提交')
  await app.isTold('请先填写完日志再提交')
  await choose(app, '工作事项', '矛盾调解')
  // This choice counts for one log: the next one is sent with 副书记 again, as bound above.
  await choose(app, '岗位', '委员')
  const day = app.screen.getByText(/^\d+年\d+月\d+日$/)
  // Read now, because `day` is looked up anew on each use and shows the other open day once this
  // log is sent.
  const firstDay = await day.innerText()
  await tapTwice(app, '提交')
  await app.isTold('填写日志成功')

  await expect(app.screen.getByLabel('工作内容')).toHaveValue('')
  await expect(day).not.toHaveText(firstDay)
  await choose(app, '工作事项', '入户走访')
  await app.fill('工作内容', '写错了')
  // 否 drops what has been entered: the item and 写错了 go out as empty strings, with check false.
  await app.tap('否')
  await expect(day).toBeVisible()
  await tapTwice(app, '提交')
  await expect(app.screen).toContainText('暂无待填报的日志')
  // Buttons were tapped twice, yet one binding and one write per log may arrive. Both comparisons
  // fix the number of entries; toEqual also rules out further fields.
  expect(bindings).toMatchObject([{ positionId: 2, jobId: 2 }])
  expect(logs).toEqual([
    { position: '委员', jobName: '党务专干', businessTitle: '矛盾调解', check: true, content: long },
    { position: '副书记', jobName: '党务专干', businessTitle: '', check: false, content: '' },
  ])

  await app.pressBack()
  await app.tap('日志查看')
  await expect(app.screen.getByRole('article').nth(1)).toContainText('未出勤')
  await app.tap('查看详情')
  await expect(app.screen.getByRole('definition')).toHaveText(['晴川社区', '林晓燕', '委员', '党务专干', firstDay, '矛盾调解'])
  await expect(app.screen).toContainText(long)
})

test('a binding that can\'t be read is not a missing one; a list that failed is asked for again', testBuild, async ({ app }) => {
  await enter(app, 'AdminMember', 4)
  await loseRequests(app, /userlog\/list|business\/business\/list/)
  await app.tap('日志填报')
  await app.isTold('获取工作事项信息失败')
  await expect(buttonWith(app, '重新加载')).toBeVisible()
  await expect(buttonWith(app, '提交')).toHaveCount(0)
  await app.page.unrouteAll()
  await app.tap('重新加载')
  await choose(app, '工作事项', '入户走访')
})

test('where the server has null for a list of logs, none is open', testBuild, async ({ app }) => {
  await enter(app, 'AdminMember')
  await answerWith(app, /userlog\/list/, { data: [{ postionName: '社区', jobName: '干事' }] })
  await answerWith(app, /worklog\/list/, { data: null })
  await app.tap('日志填报')
  await expect(app.screen).toContainText('暂无待填报的日志')
})

test('earlier logs: no page is skipped, a day narrows them, a pull brings all back', testBuild, async ({ app }) => {
  const logs = cards(app)
  await enter(app, 'CommunitySecretary', 1)
  // Page 1 brings ten logs and page 2 is lost. The retry must ask for page 2 again to reach 10 + 4
  // = 14; a page number that had moved on would miss those four.
  await loseRequests(app, /worklog\/list.*page=2/)
  await app.tap('日志查看')
  await expect(logs).toHaveCount(10)
  await expect(logs.first()).toContainText('未填报')
  await app.screen.getByText('点击加载更多').dispatchEvent('click')
  await app.isTold('获取日志列表失败')
  await app.page.unrouteAll()
  await app.screen.getByText('点击重新加载').dispatchEvent('click')
  await expect(logs).toHaveCount(14)

  await buttonWith(app, '日期').click()
  // Counted from the current year, so the chosen day lies in the future whenever the test runs.
  await turnWheel(app, String(new Date().getFullYear() + 2))
  await expect(app.screen).toContainText('暂无日志可查看')
  await app.pullDown()
  await app.isTold('刷新成功')
  await expect(logs).toHaveCount(10)
  await expect(buttonWith(app, '日期')).toHaveText('时间筛选')
})

test('scores stay between 0 and 100, also in a field that is not left', testBuild, async ({ app }) => {
  const sent = watchWrites(app, /worklog\/score/)
  const fields = app.screen.getByRole('textbox')
  await enter(app, 'PartyMember')
  await app.tap('工作互评')
  await fields.nth(2).focus()
  await expect(fields.nth(2)).toHaveValue('')

  // Typed text, value kept, message. Where the third is absent no message is checked: full-width
  // ９０ becomes 90, and 9.5 stays.
  const cases = [['-5', '0', '评分不能为负数'], ['150', '100', '评分不能超过100'], ['85,', '0', '评分须为数字'], ['９０', '90'], ['9.5', '9.5']]
  for (const [typed, kept, said] of cases) {
    await fields.nth(3).fill(typed!)
    await fields.nth(3).blur()
    await expect(fields.nth(3)).toHaveValue(kept!)
    if (said) await app.isTold(said)
  }
  await fields.nth(1).fill('')
  await fields.nth(4).fill('101')
  await app.tap('提交')
  await app.isTold('评分不能超过100')
  await expect(fields.nth(4)).toHaveValue('100')
  expect(sent).toEqual([]) // what has just been corrected is to be seen first
  await fields.nth(4).fill('102')
  // The first taps may do no more than correct 102. Retrying can't hide a double write, since
  // `sent` never shrinks back to one entry.
  await expect(async () => {
    await tapTwice(app, '提交')
    expect(sent).toHaveLength(1)
  }).toPass()
  await app.isTold('评分成功')
  // In field order: 92 was not touched, the two emptied fields count as 0, 9.5 is the last case
  // above, and 102 was cut to 100.
  const scores = [92, 0, 0, 9.5, 100]
  expect(sent).toMatchObject([{ models: scores.map(score => ({ score })) }])

  await expect(app.screen).toContainText('应用版本')
  await app.tap('工作互评')
  for (const [i, score] of scores.entries()) await expect(fields.nth(i)).toHaveValue(String(score))
})
