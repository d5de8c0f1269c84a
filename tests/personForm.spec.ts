/*
 * Registers, corrects and removes residents through the forms, as a grid member or a party member,
 * and compares the writes with what was on the screen. The central rule is that a correction must
 * not damage what its user didn't change or can't see: hidden identity numbers are left out, and
 * the ethnic group is sent as the server has it at that moment. Most tests therefore check both
 * the fields that are sent and those that are not. Routes and the page clock are set up before the
 * step that depends on them.
 */
import { expect, test, type App } from './app'
import { grantAccess } from './helpers/access'
import { tapTwice } from './helpers/gestures'
import { answerWith, loseRequests, watchWrites } from './helpers/network'
import { cards, dialog } from './helpers/screen'
import { choose } from './helpers/wheels'

/**
 * Labels are matched exactly, so that 联系电话 doesn't also find 修改联系电话.
 */
async function fillIn(app: App, texts: Record<string, string>) {
  for (const [label, text] of Object.entries(texts)) await app.screen.getByLabel(label, { exact: true }).fill(text)
}

test('a household is registered, corrected and removed, and the list follows each step', async ({ app }) => {
  const households = watchWrites(app, /\/family\?/)
  const first = cards(app).first()
  await app.login('GridMember')
  await app.tap('我的网格')
  await loseRequests(app, '**/gridmember/list*')
  await app.tap('添加住户')
  await app.isTold('获取网格失败,请重试!')

  await fillIn(app, {
    '姓 名': '王小明', 身份证号: '110101198001011234', 当前生活所在地详细地址: '清源路18号', 联系电话: '1', 户籍所在地: '清源路18号',
  })
  await choose(app, '民族', '回族')
  await choose(app, '居住类型', '自住非常住（空置）')
  await choose(app, '文化程度', '本科')
  await choose(app, '政治面貌', '群众')
  // Submitting asks for the grid again. While that fails no household may be sent, and the form
  // keeps its texts for the next attempt.
  await app.tap('确认提交')
  await app.isTold('获取网格失败,请重试!')
  expect(households).toEqual([])

  // The pattern has to be the same string as above, or the route stays in place.
  await app.page.unroute('**/gridmember/list*')
  await tapTwice(app, '确认提交')
  await expect(first).toContainText('负责党员')
  await expect(first).toContainText('王小明')
  expect(households).toEqual([expect.objectContaining({
    national: '回族', newLiveType: 11, educationLevel: 3, relationshipToFamilyHead: 1, familyMembers: [],
  })])

  await app.tap('王小明')
  await app.tap('修改')
  await fillIn(app, { '姓 名': '王晓明' })
  await app.tap('提交')
  await expect(app.screen.getByRole('button', { name: '王晓明' })).toBeVisible()
  await app.pressBack()
  await expect(first).toContainText('负责党员')
  await expect(first).toContainText('王晓明')

  await app.tap('王晓明')
  await app.tap('移除')
  await dialog(app).getByRole('textbox').fill('迁往外地')
  await app.tap('移除类型')
  await app.tap('死亡')
  await app.tap('确定')
  await app.tap('确定')
  // Wait for a card of the household list first: the check for the missing name would also pass on
  // a card of some other screen.
  await expect(first).toContainText('负责党员')
  await expect(first).not.toContainText('王晓明')
})

test('a grid member adds a daughter to a household and corrects her name', async ({ app }) => {
  const members = watchWrites(app, /\/member/)
  await app.login('GridMember', 1)
  await app.tap('我的网格')
  await app.tap('王康')
  await app.tap('添加人员')
  await fillIn(app, {
    '姓 名': '王小红', 身份证号: '110101200501011221', 当前生活所在地详细地址: '清源路18号', 户籍所在地: '清源路18号',
  })
  await choose(app, '民族', '回族')
  await choose(app, '户籍状态', '本社区')
  await choose(app, '文化程度', '高中')
  await choose(app, '婚姻状况', '未婚')
  await choose(app, '政治面貌', '群众')
  await app.tap('与户主的关系')
  await expect(app.screen.getByRole('radio')).toHaveCount(39)
  await app.tap('女儿')
  await expect(app.screen.getByRole('button', { name: '与户主的关系' })).toContainText('女儿')
  await tapTwice(app, '提交')
  await app.isTold('添加成功!')

  await app.tap('王小红')
  await app.tap('修改')
  // The filled-in name shows that the form has loaded. Before that, the count of 0 below would
  // prove nothing.
  await expect(app.screen.getByLabel('姓 名')).toHaveValue('王小红')
  await expect(app.screen.getByLabel('身份证号')).toHaveCount(0) // she has no access to it
  await fillIn(app, { '姓 名': '王晓红' })
  await tapTwice(app, '提交')
  await app.isTold('修改成功!')
  await expect(app.screen.getByText('王晓红')).toBeVisible()

  // `more` has to be empty: two double taps may lead to one addition and one change, no third
  // write.
  const [added, changed, ...more] = members
  expect(added).toMatchObject({ relationshipToFamilyHead: 6, residentialType: 1, temperatureDetection: 0 })
  expect(changed).toMatchObject({ name: '王晓红', residentsId: expect.any(Number) as unknown })
  expect(changed).not.toHaveProperty('idNumber') // what was hidden must not be emptied
  expect(changed).not.toHaveProperty('familyId')
  expect(more).toEqual([])
})

test('whoever corrects a phone number leaves the ethnic group as the server has it, and who has moved away', async ({ app }) => {
  const members = watchWrites(app, /\/member\//)
  const person = {
    id: 7, name: '王小明', relationshipToFamilyHead: 1, address: '清源路18号', placeOfDomicile: '清源路18号', placeOfDomicileStatus: 1,
    educationLevel: 3, maritalStatus: 1, politicalStatus: 1, residentialType: 10,
  }
  let national = '汉'
  // `national` is read at each request, so assigning to it later changes what the server seems to
  // hold.
  await app.page.route(/mobileterminal\/\d+$/, route => route.fulfill({ json: [{ ...person, national }] }))
  // The writes are answered here and change nothing on the server; the person shown comes from the
  // route above.
  await answerWith(app, /mobileterminal\/member\//, {})
  await app.login('GridMember', 1)
  await app.tap('我的网格')
  await app.tap('王康')

  for (const shown of ['汉族', '土族']) {
    await app.tap('修改')
    await expect(app.screen.getByRole('button', { name: '民族' })).toContainText(shown)
    // Assigned after the form has shown its value and before submitting. In the first round the
    // form shows 汉族 but must send 土; in the second it shows 土族 and sends 土. A form that sent back
    // what it had loaded would undo the colleague's change.
    national = '土' // so a colleague has noted it meanwhile
    await fillIn(app, { 联系电话: '13900002222' })
    await app.tap('提交')
    await app.isTold('修改成功!')
  }
  const corrected = { tel: '13900002222', national, residentialType: 10 }
  expect(members).toMatchObject([corrected, corrected])
})

test('an identity number in sight can\'t be emptied; one that is hidden again stays as it is', async ({ app }) => {
  const members = watchWrites(app, /\/member\//)
  // Installed before the login, so that the timers the page starts from then on can be moved
  // forward by hand.
  await app.page.clock.install()
  await app.login('GridMember')
  await grantAccess(app, true)
  await app.tap('我的网格')
  await app.tap('罗国林')
  await app.tap('修改')
  await fillIn(app, { 身份证号: '' })
  await app.tap('提交')
  await app.isTold('请填写正确的身份证！')
  expect(members).toEqual([])

  await grantAccess(app, false)
  await app.page.clock.fastForward(10_000)
  // Submitting has to wait until the form has noticed the lost access; until then the emptied
  // number would be refused as above.
  await expect(app.screen.getByLabel('身份证号')).toHaveAttribute('aria-required', 'false')
  await app.tap('提交')
  await app.isTold('修改成功!')
  // expect.anything() also matches an empty string, so an emptied number that was sent would fail
  // here.
  expect(members).toEqual([expect.not.objectContaining({ idNumber: expect.anything() as unknown })])
})

test('a party member changes only the phone number', async ({ app }) => {
  const members = watchWrites(app, /\/member\//)
  await app.login('PartyMember')
  await app.tap('服务居民')
  await app.tap('谢玉莲')
  await app.tap('修改')
  await expect(app.screen.getByRole('textbox')).toHaveCount(1)
  await expect(app.screen.getByLabel('修改联系电话')).toBeFocused()
  await fillIn(app, { 修改联系电话: '13900002222' })
  await app.tap('提交')
  await app.isTold('修改成功!')
  await expect(app.screen).toContainText('13900002222')
  // toEqual allows no other field, so nothing else about the resident can slip into the write.
  expect(members).toEqual([{ tel: '13900002222', temperatureDetection: expect.any(Number) as unknown }])
})
