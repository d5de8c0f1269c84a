/*
 * Covers the households flagged as abnormal and the list of key persons. A correction goes through
 * openFlagged, openHeadless, openForm and handBack, in that order; handing back only keeps it in
 * the app, and the button at the foot sends the household as a whole. Before sending, the app
 * reads the household again, and the tests change that answer to play a colleague who was there in
 * the meantime. What goes out is collected by watchWrites and compared with the persons as they
 * first arrived. Tests about access move a fake clock forward.
 */
import type { FamilyMemberRecord } from '../src/api/household'
import { expect, test, type App } from './app'
import { grantAccess } from './helpers/access'
import { search, tapTwice } from './helpers/gestures'
import { answerWith, loseRequests, watchRequests, watchWrites } from './helpers/network'
import { cards, isShown } from './helpers/screen'
import { choose } from './helpers/wheels'

/**
 * Is there only once a correction has been handed back, so it also tells whether any are waiting.
 */
const foot = (app: App) => app.screen.getByRole('button', { name: '提交修改' })
const NUMBER = /\d{17}[\dX]/
const NOTICE = '对不起，您暂无敏感信息的访问权限，请您联系社区书记为您授权'

/**
 * Starts where the tab bar can be reached, and ends with the first ten entries loaded, which
 * openHeadless needs to find its household.
 */
async function openFlagged(app: App) {
  await app.tap('工作台')
  await app.tap('异常人员')
  await expect(cards(app)).toHaveCount(10)
}

/** Finds by its address, and opens, the first household without a head. Gives its persons as they arrive. */
async function openHeadless(app: App) {
  // Takes the address up to the first 室, so "家庭住址：8幢101室" followed by other text gives "8幢101室".
  const address = (await cards(app).filter({ hasText: '该户没有户主' }).first().textContent())!.match(/家庭住址：(.*?室)/)![1]!
  await search(app, address, '请输入现居住地址')
  await expect(cards(app)).toHaveCount(1)
  // Waits from before the click, so that the answer can't slip by. Its raw persons, in card order,
  // are what later checks compare with.
  const answer = app.page.waitForResponse(/abnormalhouseholdinfo\/\d+/)
  await cards(app).getByRole('heading').click()
  const persons = await (await answer).json() as FamilyMemberRecord[]
  await expect(cards(app)).toHaveCount(persons.length)
  return persons
}

/**
 * The position counts from 0, in the order of the persons that openHeadless gives.
 */
async function openForm(app: App, position: number) {
  await cards(app).nth(position).getByRole('button').first().click()
  await app.tap('修改')
  await isShown(app, '修改人员信息')
}

/** Fills in what the seed may lack, and hands the correction back. */
async function handBack(app: App) {
  await choose(app, '居住类型', '自住')
  await choose(app, '政治面貌', '群众')
  // The second tap must not reach the page beneath: after it the household's details are still
  // open and the correction is waiting.
  await tapTwice(app, '提交')
  await app.isTold('请提交最终修改!')
  await isShown(app, '人员信息详情')
}

test('two persons of a flagged household are corrected, and sent together', async ({ app }) => {
  const sent = watchWrites(app, /abnormalhouseholdinfo/)
  await app.login('GridMember')
  await openFlagged(app)
  const [father, mother, son] = await openHeadless(app)
  await expect(cards(app).first()).toContainText('与户主关系未知')
  await expect(app.screen).not.toContainText('身份证号')
  await expect(foot(app)).toHaveCount(0)

  await openForm(app, 0)
  await app.tap('提交')
  // His relation to the head is unknown, and the form is not accepted without one.
  await app.isTold('请选择')
  await app.screen.getByRole('button', { name: '与户主的关系' }).click()
  await app.tap('户主')
  await isShown(app, '修改人员信息')
  await app.fill('姓 名', '欧阳明')
  await handBack(app)
  await openForm(app, 1)
  await app.fill('联系电话', '15400000002')
  await handBack(app)
  await expect(cards(app).nth(1)).toContainText('15400000002')
  await openForm(app, 2)
  await app.fill('姓 名', '不保存')
  // Going back drops what was typed. The son is later sent under his old name, while the two
  // corrections handed back stay.
  await app.pressBack()
  await expect(foot(app)).toBeVisible()
  expect(sent).toEqual([])

  // meanwhile a colleague has noted something else of the mother, and that the son has moved away
  const current = [father, { ...mother, comment: '同事所记' }, { ...son, residentialType: 10 }]
  // Only the read just before sending gets this state. Changed fields must be laid over it one by
  // one: the mother keeps her new phone number and also gains the colleague's comment.
  await answerWith(app, /abnormalhouseholdinfo\/\d+/, current, { times: 1 })
  await tapTwice(app, '提交修改')
  await app.isTold('修改成功!')
  await expect(app.screen).toContainText('暂无数据异常的人员信息!')
  // One request with all three persons. The son was not corrected, and goes out as the server has
  // him now, with residentialType 10.
  expect(sent).toMatchObject([[
    { id: father!.id, name: '欧阳明', relationshipToFamilyHead: 1, residentialType: father!.residentialType },
    { id: mother!.id, tel: '15400000002', comment: '同事所记', residentialType: mother!.residentialType },
    { id: son!.id, name: son!.name, residentialType: 10 },
  ]])
  // Searches the whole text sent, so these fields may not appear for any of the persons.
  expect(JSON.stringify(sent)).not.toMatch(/gender|gridName|idNumber|logicFamilyId/)

  await app.pressBack()
  await app.tap('首页')
  // The household must now be found by its new name in the ordinary list too, with the mother's
  // new number.
  await app.tap('我的网格')
  await search(app, '欧阳明', '请输入姓名')
  await app.tap('欧阳明')
  await app.tap(mother!.name)
  await expect(cards(app).nth(1)).toContainText('15400000002')
})

test('corrections that were refused can be sent again', async ({ app }) => {
  await app.login('GridMember')
  await openFlagged(app)
  await openHeadless(app)
  await openForm(app, 1)
  await app.fill('备注', '已核实')
  await handBack(app)

  const address = /abnormalhouseholdinfo\/\d+/
  // Lets the read before sending through and fails only the write, so the refusal comes at the
  // last step.
  await app.page.route(address, route => route.request().method() === 'GET' ? route.fallback() : route.fulfill({ status: 500 }))
  await app.tap('提交修改')
  await app.isTold('修改失败!')
  await expect(cards(app).nth(1)).toContainText('已核实')
  await app.page.unroute(address)
  // Sent without being typed again: a refusal must keep the corrections.
  await app.tap('提交修改')
  await app.isTold('修改成功!')
})

test('a double tap on the form\'s 取消 does not cancel the corrections beneath', async ({ app }) => {
  await app.page.clock.install()
  await app.login('GridMember')
  await openFlagged(app)
  await openHeadless(app)
  await openForm(app, 1)
  await handBack(app)
  await openForm(app, 2)

  const cancel = (await app.screen.getByRole('button', { name: '取消' }).boundingBox())!
  // Jumps a minute ahead and then stands still, so for the app both taps fall in the same instant.
  // The time is read in the page, where the fake clock runs.
  await app.page.clock.pauseAt(await app.page.evaluate(() => Date.now() + 60_000))
  for (let taps = 0; taps < 2; taps++) {
    // Clicks a spot, not a button: a box at x 20 and 100 wide is hit at 70. The second click thus
    // lands on whatever the closed form has uncovered.
    await app.page.mouse.click(cancel.x + cancel.width / 2, cancel.y + cancel.height / 2)
    await expect(foot(app)).toBeVisible()
  }
  // Time must run again for what follows, as the app's timers stand still while the clock is
  // paused.
  await app.page.clock.resume()
  await app.tap('提交修改')
  await app.isTold('修改成功!')
})

test('an entry that needs no correction is deleted, and the search starts anew', async ({ app }) => {
  await app.login('GridMember')
  await openFlagged(app)
  const name = (await cards(app).first().getByRole('heading').textContent())!
  // Narrows the list to one entry, so that 删除 can only mean this one.
  await search(app, (await cards(app).first().textContent())!.match(/家庭住址：(.*?室)/)![1]!, '请输入现居住地址')
  await expect(cards(app)).toHaveCount(1)
  await app.tap('删除')
  await expect(app.page.getByRole('dialog', { name: '确认删除此用户吗?' })).toContainText(name)
  // The first 删除 asks, this one in the dialog confirms.
  await app.tap('删除')
  await app.isTold('删除成功!')
  await expect(cards(app)).toHaveCount(10)
  await expect(cards(app).first()).not.toContainText(name)
  await expect(app.screen.getByRole('searchbox')).toHaveValue('')
})

test('an entry that a colleague has settled meanwhile leads back to the list, which is renewed in place', async ({ app }) => {
  await app.login('GridMember')
  await openFlagged(app)
  await answerWith(app, /abnormalhouseholdinfo\/\d+/, [])
  // Set up before the click, as the way back and the renewal may follow at once.
  const renewed = app.page.waitForResponse(/abnormalhouseholdinfo\/list/)
  await cards(app).first().getByRole('heading').click()
  await renewed
  await isShown(app, '异常人员')
})

test('an entry that goes while it is corrected says so, and leads back to the renewed list', async ({ app }) => {
  await app.login('GridMember')
  await openFlagged(app)
  await openHeadless(app)
  await openForm(app, 1)
  await handBack(app)
  // Set only after the correction is handed back, so it is the submit that finds the household
  // empty.
  await answerWith(app, /abnormalhouseholdinfo\/\d+/, [])
  // Starts after the list and the search have loaded, so the one request expected is the renewal.
  const renewals = watchRequests(app, /abnormalhouseholdinfo\/list/)
  await app.tap('提交修改')
  await app.isTold('该异常记录已被处理或删除！')
  await isShown(app, '异常人员')
  await expect.poll(() => renewals).toHaveLength(1)
})

test('a correction of somebody who has been removed meanwhile is not called a success; the others can still be sent', async ({ app }) => {
  const sent = watchWrites(app, /abnormalhouseholdinfo/)
  await app.login('GridMember')
  await openFlagged(app)
  const [father, mother, son] = await openHeadless(app)
  for (const position of [1, 2]) {
    await openForm(app, position)
    await app.fill('备注', '已核实')
    await handBack(app)
  }
  // The son is missing from one answer only. The submit that meets it must stop before it writes
  // anything.
  await answerWith(app, /abnormalhouseholdinfo\/\d+/, [father, mother], { times: 1 })
  await app.tap('提交修改')
  await app.isTold('有修改过的人员已不在本户，请核对！')
  await expect(cards(app)).toHaveCount(2)
  expect(sent).toEqual([])
  await app.tap('提交修改')
  await app.isTold('修改成功!')
  // The second read contains the son again, so he is sent along, though his correction was dropped
  // with the warning.
  expect(sent).toMatchObject([[{ id: father!.id }, { id: mother!.id, comment: '已核实' }, { id: son!.id }]])
})

test('when the access ends, the numbers leave form, household and list; what she has typed stays and is sent', async ({ app }) => {
  const typed = '990102199003070011'
  const numberField = app.screen.getByRole('textbox', { name: '身份证号' })
  // Started early, to catch whatever is written during the whole test.
  const sent = watchWrites(app, /abnormalhouseholdinfo/)
  await app.page.clock.install()
  await app.login('GridMember')
  await grantAccess(app, true)
  await openFlagged(app)
  const [father, mother, son] = await openHeadless(app)
  await openForm(app, 1)
  await numberField.fill(typed)
  await handBack(app)
  await openForm(app, 2)
  await handBack(app)
  await expect(cards(app).nth(2)).toContainText(son!.idNumber!)
  await openForm(app, 0)
  await app.fill('备注', '已核实')
  // This number came from the server, unlike the one typed for the mother. The two must fare
  // differently when the access ends.
  await expect(numberField).toHaveValue(father!.idNumber!)

  await grantAccess(app, false)
  await app.page.clock.fastForward(10_000)
  // Emptied by the app, not by her, so it must not count as a correction, and the form must still
  // be accepted.
  await expect(numberField).toHaveValue('')
  await app.screen.getByRole('button', { name: '与户主的关系' }).click()
  await app.tap('户主')
  await isShown(app, '修改人员信息')
  await handBack(app)
  await expect(cards(app).first()).toContainText('已核实')
  await expect(cards(app).first()).not.toContainText('身份证号')
  await app.tap(son!.name)
  await expect(cards(app).nth(2)).toContainText('群众')
  // With the son's details open no number may be left, not even the one that stood there before.
  await expect(app.screen).not.toContainText(NUMBER)
  await app.tap(mother!.name)
  await expect(cards(app).nth(1)).toContainText(typed)

  await loseRequests(app, /abnormalhouseholdinfo\/list/, { times: 1 }) // the old rows stay
  await app.tap('提交修改')
  await isShown(app, '异常人员')
  expect(sent).toMatchObject([[{ comment: '已核实' }, { idNumber: typed }, {}]])
  // Exactly one hit in all that was sent: the number she typed. Numbers that the app has hidden,
  // and any logicFamilyId, must not go out.
  expect(JSON.stringify(sent).match(/idNumber|logicFamilyId/g)).toHaveLength(1)
  await app.page.clock.fastForward(10_000)
  // As the renewal was lost, these are rows loaded while she had access, and they must have shed
  // their numbers too.
  await expect(app.screen).not.toContainText(NUMBER)
})

test('a number that was corrected can\'t be emptied later, but taken back once the server\'s own is hidden', async ({ app }) => {
  const typed = '990102199003070011'
  const numberField = app.screen.getByRole('textbox', { name: '身份证号' })
  await app.page.clock.install()
  await app.login('GridMember')
  await grantAccess(app, true)
  await openFlagged(app)
  await openHeadless(app)
  await openForm(app, 1)
  await numberField.fill(typed)
  await handBack(app)

  await app.tap('修改')
  await expect(numberField).toHaveValue(typed)
  // While the server's number is visible the field is required, so emptying it is refused.
  await numberField.fill('')
  await app.tap('提交')
  await app.isTold('请填写正确的身份证！')
  await numberField.fill(typed)
  await grantAccess(app, false)
  await app.page.clock.fastForward(10_000)
  await expect(numberField).toHaveAttribute('aria-required', 'false')
  await expect(numberField).toHaveValue(typed)
  // Now the field is optional, and emptying it withdraws her correction instead of deleting a
  // number.
  await numberField.fill('')
  await app.tap('提交')
  await app.isTold('请提交最终修改!')
  await isShown(app, '人员信息详情')
  await expect(app.screen).not.toContainText(NUMBER)
})

test('with access, a number that is missing reads as missing and must be filled in, even where nobody of the household has one', async ({ app }) => {
  await app.login('GridMember')
  await grantAccess(app, true)
  await openFlagged(app)
  await answerWith(app, /abnormalhouseholdinfo\/\d+/, [{ id: 1, name: '欧阳明', idNumber: '' }])
  await cards(app).first().getByRole('heading').click()
  // The label stays with 空 beside it; without access the label itself would be gone.
  await expect(app.screen).toContainText(/欧阳明.*身份证号\s*空/)
  await app.tap('修改')
  await app.tap('提交')
  await app.isTold('请填写正确的身份证！')
})

test('a secretary reads both lists, and changes nothing', async ({ app }) => {
  await app.login('CommunitySecretary', 1)
  await app.tap('重点人员')
  // Waits for a filled list, since no buttons would also be found in one that has not loaded.
  await expect(cards(app).first()).toContainText(NUMBER)
  await expect(cards(app).getByRole('button')).toHaveCount(0)
  await app.pressBack()
  await openFlagged(app)
  await expect(cards(app).getByRole('button')).toHaveCount(0)
})

test('the key persons come and go with the grid member\'s access, while she looks', async ({ app }) => {
  await app.page.clock.install()
  await app.login('GridMember')
  // Only the first request is lost. The app must ask again by itself, and then show the notice in
  // place of the error.
  await loseRequests(app, '**/key-members*', { times: 1 })
  await app.tap('重点人员')
  await app.isTold('获取人员信息列表失败!')
  await app.page.clock.fastForward(10_000)
  await expect(app.screen).toContainText(NOTICE)
  await expect(app.screen.getByRole('searchbox')).toHaveCount(0)

  await grantAccess(app, true)
  await app.page.clock.fastForward(10_000)
  await expect(cards(app).first()).toContainText(NUMBER)
  await expect(cards(app).first().getByRole('button')).toHaveText('添加走访日志')

  await grantAccess(app, false)
  // No tap in between: the list must be cleared by the app's own next look at the access.
  await app.page.clock.fastForward(10_000)
  await expect(app.screen).toContainText(NOTICE)
  await expect(app.screen).not.toContainText(NUMBER)
})
