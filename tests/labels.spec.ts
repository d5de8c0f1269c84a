/*
 * Takes a grid member to the first household and gives, corrects and reloads the labels of its
 * head. Each test begins with openPerson and then works through the label groups to a label's
 * form. Answers are failed, held or replaced on the way, to see what the app shows and sends when
 * something is missing or late.
 */
import { expect, test, type App } from './app'
import { answerWith, failRequests, holdAnswers, loseRequests } from './helpers/network'
import { buttonWith, cards, dialog } from './helpers/screen'
import { chooseAsOffered } from './helpers/wheels'

/** The head of the first household of the grid; what stands beside the labels tells that they have been asked for. */
async function openPerson(app: App, beside = '添加标签') {
  await app.login('GridMember')
  await app.tap('我的网格')
  await cards(app).first().getByRole('heading').getByRole('button').click()
  await expect(buttonWith(app, beside)).toBeVisible()
}

/**
 * Finds a choice whether it is a radio button or a checkbox. It clicks, so on a checkbox a second
 * call takes the tick away.
 */
const tick = (app: App, name: string) => app.screen.getByRole('radio', { name }).or(app.screen.getByRole('checkbox', { name })).click()

test('a grid member gives a label, corrects it, and sees it as it was left', async ({ app }) => {
  const sent: string[] = []
  app.page.on('request', request => { if (request.method() !== 'GET') sent.push(new URL(request.url()).pathname.split('/').at(-1)!) })
  await openPerson(app)
  // Empties the very array the listener pushes to, so the requests of the login do not count in
  // the comparison at the end.
  sent.length = 0
  await app.tap('添加标签')
  await app.tap('关爱服务')
  await app.tap('助餐服务')

  await app.tap('提交')
  await app.isTold('送餐联系人为必填项')
  await app.fill('送餐联系人', ' 李梅 ')
  await tick(app, '到店用餐')
  await chooseAsOffered(app, '补贴标准')
  await tick(app, '早餐')
  await chooseAsOffered(app, '开始日期')
  await chooseAsOffered(app, '首次送餐时间')
  await app.fill('饮食禁忌', '少盐\n不吃花生')
  await app.tap('提交')
  await app.isTold('请选择首次送餐时间的时间')
  await buttonWith(app, '请选择时间').click()
  await app.tap('确定')
  // Taken before sending and compared below with the reopened form, so every value must come back
  // as it was left.
  const given = await app.screen.ariaSnapshot()
  expect(given).toContain('李梅')
  // The double click must send once: the list at the end has one entry for giving the label and
  // one for correcting it.
  await buttonWith(app, '提交').dblclick()
  await app.isTold('添加成功!')

  // back at the person, where the label now stands
  await expect(buttonWith(app, '助餐服务')).toBeVisible()
  await app.tap('添加标签')
  await app.tap('关爱服务')
  await expect(buttonWith(app, '已有 助餐服务')).toBeVisible()
  await app.tap('助餐服务')
  // The snapshot on the next line is taken once, without retrying, so the form has to be there
  // first.
  await expect(buttonWith(app, '提交')).toBeVisible()
  expect(await app.screen.ariaSnapshot()).toBe(given)

  await tick(app, '午餐')
  await app.fill('备注', '周末不送')
  await buttonWith(app, '提交').dblclick()
  await app.isTold('修改成功!')

  await buttonWith(app, '助餐服务').click()
  await expect(dialog(app)).toContainText('周末不送')
  await expect(dialog(app)).toContainText('早餐')
  await expect(dialog(app)).not.toContainText('午餐')
  expect(sent).toEqual(['metas', 'familymembermetaaccessoryfield'])
})

test('no label opens before it is known what the person holds, and a group shows only its own', async ({ app }) => {
  await openPerson(app)
  await failRequests(app, '**/mobileterminal/metas?*')
  await app.tap('添加标签')
  await app.tap('关爱服务')
  await expect(buttonWith(app, '重新加载')).toBeVisible()
  await expect(buttonWith(app, '独居老人')).toHaveCount(0)

  const metas = [{ metaId: 21, metaName: '独居老人' }]
  await answerWith(app, '**/mobileterminal/metas?*', [{ id: 1, metas }])
  await app.tap('重新加载')
  await expect(buttonWith(app, '已有 独居老人')).toBeVisible()
  await expect(app.screen.getByLabel('已有')).toHaveCount(1)

  // Holds the list of group 1 while another group is opened. Let go late, it must not replace the
  // labels then on show.
  const { letGo } = await holdAnswers(app, '**/meta/list?*MetaGroupId=1')
  await app.tap('民生保障')
  await app.tap('群众力量')
  await expect(buttonWith(app, '志愿者')).toBeVisible()
  await letGo()
  await expect(buttonWith(app, '志愿者')).toBeVisible()
  await expect(buttonWith(app, '低保户')).toHaveCount(0)
})

test('a label\'s own field may be called like the remark above it: only what is missing is marked', async ({ app }) => {
  await openPerson(app)
  await app.tap('添加标签')
  await app.tap('群众力量')
  // The field shares a column name with the remark, so an error kept by column name alone would
  // mark both.
  await answerWith(app, '**/metacontrols/*', [{ columnName: 'comment', displayName: '服务时间', inputType: 'Text', isRequired: true }])
  await app.tap('志愿者')
  await app.tap('提交')
  await app.isTold('服务时间为必填项')
  await expect(app.screen.getByLabel('服务时间')).toHaveAttribute('aria-invalid', 'true')
  await expect(app.screen.getByLabel('备注')).toHaveAttribute('aria-invalid', 'false')
})

test('what could not be loaded is asked for again, and nothing is sent without it', async ({ app }) => {
  const retry = '加载失败，点击重新加载'
  await loseRequests(app, '**/mobileterminal/metas?*')
  await openPerson(app, retry)
  // Takes the same pattern as above, since a route is removed by the pattern it was set with.
  await app.page.unroute('**/mobileterminal/metas?*')
  await app.tap(retry)
  await app.tap('添加标签')
  await app.tap('群众力量')
  await app.page.route('**/metacontrols/*', route => route.fulfill({ status: 500, json: { message: '系统繁忙' } }))
  await app.tap('志愿者')
  await app.isTold('系统繁忙')
  await expect(buttonWith(app, '提交')).toHaveCount(0)
  await app.page.unroute('**/metacontrols/*')
  await app.tap('重新加载')
  await expect(buttonWith(app, '提交')).toBeVisible()
})
