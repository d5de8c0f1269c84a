/*
 * Follows the work on households as grid member, party member and administrator, from the list
 * through openHousehold to a single person and back. The tests check what a role may see and do,
 * and also what must be absent. Answers are replaced in mid-course to play a colleague who was
 * faster or a server that fails, so each replacement has to stand before the tap that asks for it,
 * and go before real data is needed again. Where access changes, a fake clock brings on the app's
 * next look at it.
 */
import { expect, test, type App } from './app'
import { grantAccess } from './helpers/access'
import { search } from './helpers/gestures'
import { answerWith, failRequests } from './helpers/network'
import { cardOf, cards, dialog } from './helpers/screen'

/**
 * Waits until the person's own card shows an age, so that the details have arrived. Checks for
 * absent things that follow would otherwise pass too early.
 */
async function openHousehold(app: App, name: string) {
  await app.tap(name)
  await expect(app.screen).toContainText('详细信息')
  await expect(cardOf(app, name)).toContainText('年龄')
}

test('a grid member finds a household, calls, checks its data, and removes who has moved', async ({ app }) => {
  // Writes the link that a script clicks into the page's title, where the test can read it,
  // instead of following it. Init scripts run only in documents loaded later, so this comes before
  // the login.
  await app.page.addInitScript(() => { HTMLAnchorElement.prototype.click = function () { document.title = this.href } })
  await app.login('GridMember')
  await app.tap('我的网格')
  await expect(cards(app)).toHaveCount(10)
  await app.tap('搜索方式')
  await app.tap('电话号码')
  await app.tap('确定')
  // Typed with country code and spaces, and must still find 15476872032.
  await search(app, '+86 154 7687 2032', '请输入电话号码')
  await expect(cards(app)).toHaveCount(1)
  await expect(app.screen).toContainText('1户数2人数')
  await app.fill('请输入电话号码', '')
  await expect(cards(app)).toHaveCount(10)
  await expect(app.screen).not.toContainText('1户数')

  await openHousehold(app, '罗国林')
  await app.tap('拨打15476872032')
  await expect(app.page).toHaveTitle('tel:15476872032')
  await app.tap('核实无误')
  await app.isTold('操作成功')
  await expect(app.screen.getByText('核实无误')).toHaveCount(0)

  await expect(app.screen.getByText('移除')).toHaveCount(0) // the head goes last
  await app.tap('赵春云')
  await app.tap('移除')
  const reason = dialog(app).getByRole('textbox')
  await reason.fill('迁往外地')
  await app.tap('确定')
  await app.isTold('请将信息补充完整')
  await app.tap('移除')
  // The refusal for the missing type must not cost her the reason already typed.
  await expect(reason).toHaveValue('迁往外地')
  await app.tap('移除类型')
  await app.tap('其他')
  // The first 确定 closes the choice of the type, the second sends the removal.
  await app.tap('确定')
  await app.tap('确定')
  await app.isTold('移除成功!')
  await expect(cards(app)).toHaveText([/罗国林/])
})

test('whoever can\'t be corrected or removed, because a colleague was faster, goes from the household', async ({ app }) => {
  const household = /mobileterminal\/\d+$/
  // From this call on the household consists of its head alone. It is called when the household is
  // already on screen, so the app learns of it only by asking again.
  const isGone = () => answerWith(app, household, [{ id: 1, name: '罗国林', relationshipToFamilyHead: 1 }])
  await app.login('GridMember')
  await app.tap('我的网格')
  await openHousehold(app, '罗国林')
  await app.tap('赵春云')
  await app.tap('修改')
  await isGone()
  await app.tap('提交')
  await app.isTold('该人员已不在本户，请返回查看')
  await app.pressBack()
  await expect(cards(app)).toHaveText([/罗国林/])

  await app.page.unroute(household)
  await app.pressBack()
  await openHousehold(app, '罗国林')
  await app.tap('赵春云')
  // The refusal is the same in both attempts below. Only a fresh look at the household tells
  // whether she is still there or has gone.
  await app.page.route(/family\/member/, route => route.fulfill({ status: 400, json: { message: '暂不能移除' } }))
  await app.tap('移除')
  await dialog(app).getByRole('textbox').fill('迁往外地')
  await app.tap('移除类型')
  await app.tap('其他')
  await app.tap('确定')
  // Begins to wait before the tap, or a quick answer could be missed.
  const looked = app.page.waitForResponse(household)
  await app.tap('确定')
  await app.isTold('暂不能移除')
  await looked
  await expect(cardOf(app, '赵春云')).toContainText('年龄') // for another reason: she stays
  await isGone()
  // Reason and type are still filled in from the refused attempt, so one 确定 is enough.
  await app.tap('移除')
  await app.tap('确定')
  await expect(cards(app)).toHaveText([/罗国林/])

  await app.page.unroute(household)
  await app.pressBack()
  await openHousehold(app, '罗国林')
  await app.tap('赵春云')
  await failRequests(app, /family\/comfirm/)
  await isGone()
  await app.tap('核实无误')
  await expect(cards(app)).toHaveText([/罗国林/])
})

test('after a look at a household far down, the list is where it was', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('我的网格')
  // Each scroll to the last card brings ten more, so after 10, 20 and 30 the list holds 40.
  for (const count of [10, 20, 30]) {
    await expect(cards(app)).toHaveCount(count)
    await cards(app).last().scrollIntoViewIfNeeded()
  }
  await expect(cards(app)).toHaveCount(40)
  const row = cards(app).nth(24)
  await row.scrollIntoViewIfNeeded()
  const place = await row.boundingBox()
  const name = await row.getByRole('heading').textContent()

  await openHousehold(app, name!)
  // The list is renewed in one request as long as the four pages loaded before. With only the
  // first ten, the 25th row would be gone and its place lost.
  const renewed = app.page.waitForResponse(/list\?.*PageSize=40/)
  await app.pressBack()
  await renewed
  await expect(cards(app)).toHaveCount(40)
  // The box is measured from the viewport, so equal boxes mean an equal scroll position. It is
  // polled, as the page may still be settling.
  await expect.poll(() => row.boundingBox()).toEqual(place)
})

test('identity numbers come and go with the grid member\'s access, while she looks', async ({ app }) => {
  const number = /\d{17}[\dX]/
  // Installed before the login, so that the timers the app starts run on the fake clock and
  // fastForward can bring them due.
  await app.page.clock.install()
  await app.login('GridMember')
  await app.tap('我的网格')
  await expect(cards(app)).toHaveCount(10)
  await expect(cards(app).first()).not.toContainText(number)

  await grantAccess(app, true)
  await app.page.clock.fastForward(10_000)
  await expect(cards(app).first()).toContainText(number)
  await openHousehold(app, '罗国林')
  await expect(app.screen).toContainText('户主的妻子')
  await expect(cards(app).first()).toContainText('身份证号')

  await app.tap('修改')
  const numberField = app.screen.getByRole('textbox', { name: '身份证号' })
  await expect(numberField).toHaveValue(number)

  await grantAccess(app, false)
  await app.page.clock.fastForward(10_000)
  // The number must leave even a form that is open, not only the pages that show it.
  await expect(numberField).toHaveValue('')
  await app.pressBack()
  await expect(cards(app).first()).not.toContainText('身份证号')
  await expect(app.screen).not.toContainText('户主的妻子')
  await app.pressBack()
  await expect(cards(app)).toHaveCount(10)
  await expect(app.screen).not.toContainText(number)
})

test('a party member looks after residents, and sees which houses stand empty', async ({ app }) => {
  await app.login('PartyMember', 1)
  await app.tap('服务居民')
  await expect(cardOf(app, '新增公共事务')).toContainText('所属社区：梧桐社区')
  await expect(cardOf(app, '王康')).toContainText('已走访')
  await openHousehold(app, '王康')
  for (const hidden of ['身份证号', '工作单位', '添加人员', '移除']) await expect(app.screen).not.toContainText(hidden)
  await expect(app.screen.getByRole('button', { name: '修改' })).toBeVisible()
  await app.pressBack()

  await search(app, '南塘街9号8幢', '请输入地址')
  // The card of the community stays on top whatever is searched; only the households below it are
  // filtered.
  await expect(cards(app)).toHaveText([/^社区/, /王康/])
  await app.tap('空置房列表')
  // The address searched for on the page before must not be carried over.
  await expect(app.screen.getByPlaceholder('请输入地址')).toHaveValue('')
  await expect(app.screen.getByRole('listitem')).toHaveCount(10)
  await expect(app.screen).toContainText('原户主姓名：')
  await search(app, '月球', '请输入地址')
  await expect(app.screen).toContainText('暂无空置房列表!')
})

test('an administrator reads all of the community, and changes nothing', async ({ app }) => {
  await app.login('AdminMember')
  await app.tap('人户管理')
  await expect(app.screen).toContainText('180户数')
  await expect(cards(app).first()).toContainText(/\d{17}[\dX]/)
  await expect(app.screen).not.toContainText('查看日志')
  await openHousehold(app, '罗国林')
  await expect(cards(app).first()).toContainText('身份证号')
  // A tap on this label must open no dialog for an administrator.
  await cards(app).first().getByText('低保户').click()
  await expect(dialog(app)).toHaveCount(0)
  for (const action of ['修改', '移除', '核实无误', '添加人员', '添加']) await expect(app.screen.getByText(action)).toHaveCount(0)
})

test('totals that could not be had are not 0, nor those of the search before', async ({ app }) => {
  await app.login('AdminMember')
  await app.tap('人户管理')
  await expect(app.screen).toContainText('180户数')
  // Fails just one request, so that the count asked for by 重新加载 gets through.
  await failRequests(app, '**/household/count*', { times: 1 })
  await search(app, '罗国林', '请输入姓名')
  await expect(app.screen).toContainText('统计数据加载失败')
  // Rules out both 0户数 and the 180户数 from before the search.
  await expect(app.screen).not.toContainText('户数')
  await app.tap('重新加载')
  await expect(app.screen).toContainText('1户数')
})
