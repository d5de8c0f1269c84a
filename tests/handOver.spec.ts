// Work that passes from one role to the next, on one phone.
import { phoneOf } from '../demo/seed/users'
import { expect, test, type App } from './app'
import { badge, button, buttonWith, cardOf, dialog, isShown, tabBar } from './helpers/screen'
import { choose, chooseAsOffered, pick } from './helpers/wheels'

/**
 * `account` is any text on the entry to tap, so "添加账号" works as well as a name; after that one the
 * caller still has to log in. Waiting for the dialog to go keeps the next step from running into
 * it.
 */
async function switchTo(app: App, account: string) {
  await app.tap('工作台')
  await app.tap('切换账号')
  await buttonWith(app, account).click()
  await button(dialog(app), '确认').click()
  await expect(dialog(app)).toBeHidden()
}

test('a volunteer task is published, claimed, handed in, closed and rated', async ({ app }) => {
  test.slow()
  // A locator looks anew at each use, so this one finds the task's card under every account, by
  // the text that is entered as 具体内容 below.
  const task = cardOf(app, '清扫北门积雪')
  await app.login('PartyMember')
  await expect(badge(app)).toHaveText('5')
  await switchTo(app, '添加账号')
  await app.logIn(phoneOf('AdminMember'))
  await app.tap('统计')
  await expect(app.screen).toContainText('居民人数')
  await expect(badge(app)).toHaveCount(0)

  await app.tap('首页')
  await app.tap('任务列表')
  await app.tap('添加志愿者任务')
  const entries = {
    发起单位: '社区', 联系电话: '15400000001', 任务地址: '北门', 具体内容: '清扫北门积雪', 集合地点: '门卫室', 所需人数: '2', 任务时长: '2',
  }
  for (const [label, value] of Object.entries(entries)) await app.fill(label, value)
  await choose(app, '任务完成凭证', '需党员上传凭证')
  await chooseAsOffered(app, '征集范围', '集合日期', '集合时间', '任务开始日期', '任务开始时间')
  await app.tap('预览')
  await app.tap('确认发布')
  await expect(task).toBeVisible()
  await app.pressBack()

  await switchTo(app, '赵国强')
  await app.tap('服务认领')
  await button(task, '认领').click()
  await app.tap('确认认领')
  // The claimed task adds one to the 5 from the start; handing it in takes that one away again.
  await expect(badge(app)).toHaveText('6')
  await button(task, '完成').click()
  await app.addPhotos()
  await app.tap('完成')
  await button(dialog(app), '确认').click()
  await expect(badge(app)).toHaveText('5')

  await switchTo(app, '社区管理员')
  await app.tap('任务列表')
  await app.screen.getByRole('tab', { name: '志愿者任务' }).click()
  await button(task, '确认办结').click()
  await expect(app.screen).toContainText('任务认领人员：赵国强')
  await app.tap('确认办结')
  // The button before and the button after bear the same words. Waiting for "全选", which belongs to
  // the second step, keeps the next tap from hitting the first button again.
  await expect(app.screen).toContainText('全选')
  await app.tap('确认办结')
  await expect(dialog(app)).toContainText('办结成功！')
  await app.pressBack()
  await button(task, '评价').click()
  await app.tap('去评价')
  await expect(app.screen).toContainText('全选')
  await app.tap('评价')
  // Three aspects each offer a "完美", so they are told apart by position and tapped one after the
  // other.
  for (const nth of [0, 1, 2]) await app.screen.getByRole('radio', { name: '完美' }).nth(nth).click()
  await app.tap('提交评价')
  await button(dialog(app), '点击返回').click()
  await isShown(app, '任务列表')
  await app.pressBack()

  await switchTo(app, '赵国强')
  await tabBar(app).getByText('服务认领').click()
  // The task is closed by now, so it is looked for among those with the status "已完结".
  await pick(app, '任务状态', '已完结')
  await task.getByText('任务编号').click()
  await expect(app.screen).toContainText('完美')
})

test('a branch goes from its open work straight to its meetings', async ({ app }) => {
  await app.login('PartyBranch')
  await app.tap('工作台')
  await buttonWith(app, '我的待办').click()
  await app.tap('去完成')
  // The right tab must be chosen already on arrival, as the test taps none.
  await expect(app.screen.getByRole('tab', { selected: true })).toHaveText('支部议事')
  await expect(button(cardOf(app, '讨论小区停车位'), '处理')).toBeVisible()
})
