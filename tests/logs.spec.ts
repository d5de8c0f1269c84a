/*
 * Drives the app in a browser through the life of visit logs: writing, replying, judging, deleting
 * and reading them month by month. A test takes the app fixture, signs in with a role and works
 * through the texts on the screen, while the network helpers fail, hold or replace single answers.
 * Rules and waits for a request are set up before the step that sends it, or the step could outrun
 * them. Locators kept in constants are evaluated anew at each use, so they follow a log across
 * screens and roles. Badge figures tie the steps together: each is read against the one before.
 */
import { expect, phoneOf, test, type App } from './app'
import { grantAccess } from './helpers/access'
import { search, tapTwice } from './helpers/gestures'
import { answerWith, changeRows, failRequests, holdAnswers, loseAnswers, loseRequests, watchRequests } from './helpers/network'
import { badge, button, cards, dialog, isShown, tabBar } from './helpers/screen'
import { choose, chooseAsOffered, turnWheel } from './helpers/wheels'

/**
 * Clicks instead of using check(), because check() throws when the box doesn't end up ticked, and
 * the app may refuse a tick with a message. A second call therefore unticks. The name matches as a
 * substring, so 加装电梯 finds the box with the whole policy title.
 */
const tick = (app: App, name: string) => app.screen.getByRole('checkbox', { name }).click()

/**
 * Submits and waits for the message that names what is missing. It doesn't look at the network, so
 * a test that cares about requests must watch them itself. Forms whose button isn't 提交日志 pass
 * their own label.
 */
async function isRefused(app: App, words: string, button = '提交日志') {
  await app.tap(button)
  await app.isTold(words)
}

/**
 * Waits until the search has narrowed the list to one card, so that 查看 belongs to the person asked
 * for. It returns once the month button is there, not once the logs are, so callers must wait for
 * the logs themselves.
 */
async function openMonthOf(app: App, name: string) {
  await app.tap('党员日志')
  await search(app, name, '请输入党员姓名')
  await expect(cards(app)).toHaveCount(1)
  await app.tap('查看')
  await expect(button(app, '月份')).toBeVisible()
}

test('one log through three pairs of hands', async ({ app }) => {
  // Triples the time limit, as this test changes roles three times after the first login.
  test.slow()
  await app.login('PartyMember')
  // The starting figure for the badge: it drops to 4 when an unvisited household gets its log and
  // must be 5 again once that log is deleted.
  await expect(badge(app)).toHaveText('5')
  await app.tap('服务居民')
  const open = cards(app).filter({ hasText: '新增日志', hasNotText: '已走访' })
  await expect(cards(app).nth(1)).toBeVisible()
  // Households further down aren't attached at first, so the scroll to the end is repeated until
  // an unvisited one turns up. The short inner timeout matters: with the default one, a single
  // attempt would wait for seconds before scrolling again.
  await expect(async () => {
    await app.screen.locator('.scroller').evaluate(list => list.scrollTo(0, list.scrollHeight))
    await expect(open.first()).toBeAttached({ timeout: 500 })
  }).toPass()
  // Read before the form opens, because the card drops out of the open filter as soon as it says
  // 已走访. The name then finds both the card and the log's heading.
  const name = (await open.first().getByRole('heading').textContent())!
  await open.first().getByText('新增日志').click()

  // The entry 空 counts as no choice, so the refusal still asks for the way of visiting. The
  // refusals then come one at a time, in the order method, date and time, obligatory topics,
  // pictures.
  await choose(app, '走访方式', '空')
  await isRefused(app, '请选择走访方式！')
  await choose(app, '走访方式', '线下走访')
  await chooseAsOffered(app, '走访日期')
  await isRefused(app, '请将日期时间选择完整！')
  await chooseAsOffered(app, '走访时间')
  // Three of the four obligatory topics are not enough; the refusal goes away only with 租户人员 as
  // the fourth.
  for (const duty of ['流出情况', '联系方式', '健康状况']) await tick(app, duty)
  await isRefused(app, '您未勾选约定必须走访的内容')
  await tick(app, '租户人员')
  await isRefused(app, '请提交走访图片！')
  await app.addPhotos(2)
  await tick(app, '已协助社区其他事务')
  await app.fill('协助的事务', '代买药品')
  await tick(app, '已进行政策宣传')
  // Ticking the policy box prompts for a title at once, before anything is submitted, and brings
  // up the titles that are ticked next.
  await app.isTold('请先选择政策宣传标题！')
  await tick(app, '加装电梯')
  await tick(app, '居家养老')
  await app.tap('提交日志')
  await app.isTold('添加成功!')
  await expect(cards(app).filter({ hasText: name }).first()).toContainText('已走访')
  await app.pressBack()
  await expect(badge(app)).toHaveText('4')

  await app.changeTo('GridMember')
  await openMonthOf(app, '赵国强')
  const log = cards(app).filter({ hasText: '代买药品' })
  // The ticked boxes come back as one sentence: the four topics in a fixed order, the typed help
  // after its colon, and each policy with its full title, though the test ticked it by a part of
  // it.
  await expect(log).toContainText('已上报家庭成员流出情况及目的地，已修正家庭成员联系方式，已登记家庭成员健康状况，已询问是否有租户人员变化，'
    + '已协助社区其他事务：代买药品，已进行政策宣传，宣传了“老旧小区加装电梯办事指南”，宣传了“居家养老服务补贴政策解读”')
  await log.getByRole('button', { name: '回复' }).click()
  await app.page.getByPlaceholder('请回复').fill('照片不是这一户')
  await app.tap('确认回复')
  await app.isTold('回复成功!')
  await log.getByText('情况不属实').click()
  await app.tap('确认')
  await app.isTold('修改成功!')
  // Reply and verdict can each be given once, so neither button is left on this log after both.
  await expect(log.getByRole('button', { name: /回复|不属实/ })).toHaveCount(0)

  await app.changeTo('CommunitySecretary')
  await openMonthOf(app, '赵国强')
  await isShown(app, '党员走访日志')
  // Texts of neighbouring elements are compared without a gap, hence no space between the verdict
  // and the reply. The secretary reads both but gets no button to change them.
  await expect(log).toContainText('是否属实：否回复：照片不是这一户')
  await expect(app.screen.getByRole('button', { name: /回复|不属实/ })).toHaveCount(0)

  await app.changeTo('PartyMember')
  await app.tap('我的日志')
  await log.getByText(`${name}走访`).click()
  // 2/4 stands for the two photos added above, out of the four a log can hold.
  await expect(app.screen).toContainText('回复照片不是这一户图片2/4')
  await app.pressBack()
  await log.getByText('删除').click()
  await app.tap('确认')
  await app.isTold('删除成功!')
  await expect(log).toHaveCount(0)
  await expect(cards(app).first()).toBeVisible() // the month is still open
  await app.pressBack()
  await expect(badge(app)).toHaveText('5')
})

test('an activity whose upload failed is sent again with nothing lost, and is there once', async ({ app }) => {
  await app.login('PartyMember', 1)
  await app.tap('服务居民')
  await app.tap('新增公共事务')
  await isRefused(app, '请将日期时间选择完整!')
  await chooseAsOffered(app, '走访日期', '走访时间')
  await isRefused(app, '请提交走访图片!')
  await app.addPhotos(4)
  // Fails the first matching request and lets the later ones through. The pattern ends at
  // partymemberworklog, so the request for the list below it isn't caught.
  await app.page.route('**/partymemberworklog', route => route.fulfill({ status: 500, body: '' }), { times: 1 })
  await isRefused(app, '添加日志失败!')
  // Two quick taps on the retry must still store one activity, which the count in the list shows
  // further down.
  await tapTwice(app, '提交日志')
  await isShown(app, '我的管理')

  await app.pressBack()
  const listed = app.page.waitForResponse(/partymemberworklog\/list/)
  await app.tap('我的日志')
  const { data } = await (await listed).json() as { data: { residentsId: number; visitImagePath: string[] }[] }
  // An activity for the public carries -1 as its residentsId. Asking for four pictures as well
  // makes this one check cover both risks: with pictures lost in the failed attempt it finds 0
  // logs, with a double sending 2.
  expect(data.filter(log => log.residentsId === -1 && log.visitImagePath.length === 4)).toHaveLength(1)
  await expect(cards(app).filter({ hasText: '社区走访' }).first()).toContainText('社区活动/会议社区活动')
})

test('policies that could not be loaded are asked for again, and a title is offered once', async ({ app }) => {
  // The route handler reads this variable at each request, so assigning a new value changes the
  // answer without registering another route.
  let answer: object = { status: 500 }
  await app.login('PartyMember')
  await app.tap('服务居民')
  await app.page.route(/cms\/public\/content.*IsTop=true/, route => route.fulfill(answer))
  await app.tap('新增日志')
  await tick(app, '已进行政策宣传')
  await app.isTold('加载失败')
  answer = { json: { data: [{ title: '甲政策' }, { title: '甲政策' }] } }
  // The failed load must have left the box unticked, otherwise this click would take the tick away
  // instead of asking for the policies again.
  await tick(app, '已进行政策宣传')
  await tick(app, '甲政策')
  // An array demands exactly these two boxes in this order: the policy box and one title, although
  // the answer held that title twice.
  await expect(app.screen.getByRole('checkbox', { checked: true })).toHaveText(['已进行政策宣传（选填）', '甲政策'])
  // Unticking the policy box takes the chosen title with it, so that none stays chosen out of
  // sight.
  await tick(app, '已进行政策宣传')
  await expect(app.screen.getByRole('checkbox', { checked: true })).toHaveCount(0)
  await expect(app.screen).not.toContainText('甲政策')
})

test('the policies are found also when the home could not read the channels', async ({ app }) => {
  // Set before the login, since the home page asks for the channels while it opens. One failure is
  // enough: ticking the policy box later has to ask again, and the prompt for a title shows that
  // it got its answer.
  await failRequests(app, '**/public/channel', { times: 1 })
  await app.login('PartyMember')
  await app.tap('服务居民')
  await app.tap('新增日志')
  await tick(app, '已进行政策宣传')
  await app.isTold('请先选择政策宣传标题！')
})

test('what the home that was left hears late doesn\'t count for the next one', async ({ app }) => {
  // Does nothing until the route handler puts the real release in its place, which happens when
  // the first home page asks for its channels. The one-time route leaves the second login's
  // request alone.
  let answerLate = () => {}
  await app.page.route('**/public/channel', async route => {
    await new Promise<void>(resolve => { answerLate = resolve })
    // The late answer is an empty list, so if it were taken over by the second home page, no
    // policies could be found through it.
    await route.fulfill({ json: [] })
  }, { times: 1 })
  await app.login('PartyMember')
  await app.tap('工作台')
  await app.tap('退出登录')
  await app.tap('确认')
  await app.logIn(phoneOf('PartyMember'))
  await expect(app.screen.getByRole('listitem').first()).toBeVisible()
  const answered = app.page.waitForResponse('**/public/channel')
  answerLate()
  // Waits for the whole body and not just the headers, so that the stale answer has really arrived
  // before the form is opened.
  await (await answered).finished()

  await app.tap('服务居民')
  await app.tap('新增日志')
  await tick(app, '已进行政策宣传')
  await app.isTold('请先选择政策宣传标题！')
})

test('an author whom the row does not identify has no logs, not everybody\'s', async ({ app }) => {
  // Begins to watch before the login, so the empty list at the end covers the whole test: with no
  // userId in the row, not one request for a month may go out. The screen says the same as for a
  // month without logs.
  const asked = watchRequests(app, /MonthTime=/)
  await app.login('GridMember')
  await changeRows(app, '**/partymember/list?*', { userId: null })
  await openMonthOf(app, '赵国强')
  await expect(app.screen).toContainText('该党员本月未提交日志 !')
  expect(asked).toEqual([])
})

test('a reply belongs to its log, and a verdict shows only once the server has it', async ({ app }) => {
  await app.login('GridMember')
  await openMonthOf(app, '赵国强')
  const [one, other] = [cards(app).filter({ hasText: '烟雾报警器' }), cards(app).filter({ hasText: '社区活动/会议' })]
  const field = app.page.getByPlaceholder('请回复')
  await one.getByRole('button', { name: '回复' }).click()
  await field.fill('辛苦了')
  await app.pressBack()
  await other.getByRole('button', { name: '回复' }).click()
  // Confirming an empty reply sends nothing and puts the cursor back into the field. The field is
  // empty because the words typed for the first log belong to that log alone.
  await app.tap('确认回复')
  await expect(field).toBeFocused()
  await expect(field).toHaveValue('')
  await app.tap('取消')

  await failRequests(app, /partymemberworklog\/(reply|istrue)/)
  await one.getByRole('button', { name: '回复' }).click()
  await isRefused(app, '回复失败!', '确认回复')
  await one.getByText('情况不属实').click()
  await isRefused(app, '修改是否属实失败!', '确认')
  // After both failures the card still shows the old verdict and no reply: the screen changes on
  // the server's answer and not on the tap.
  await expect(one).toContainText('是否属实：是回复：无')
  await one.getByRole('button', { name: '回复' }).click()
  // The draft has outlived leaving the dialog, replying to another log and a failed sending.
  await expect(field).toHaveValue('辛苦了')
})

test('a grid member logs visits to key persons and finds them on the second tab', async ({ app }) => {
  test.slow()
  await grantAccess(app, true)
  await app.login('GridMember')
  await expect(badge(app)).toHaveText('4')
  await app.tap('工作台')
  // Matches a figure such as 3/20, visits made over visits due. The parts are read once as the
  // starting point, while the locator is read again after the log is sent.
  const visits = app.screen.getByText(/^\d+\/\d+$/).first()
  const [done, due] = (await visits.textContent())!.split('/')
  // Starts from the home tab wherever the test stands, and fills in method, date and time. The
  // names are read before the form covers the list, and in its order: the first one is the person
  // the form opens for, the second is there to be chosen instead.
  async function begin() {
    await tabBar(app).getByText('首页').click()
    await app.tap('重点人员')
    await expect(cards(app).nth(1)).toContainText('添加走访日志')
    const names = await cards(app).getByRole('heading').allTextContents()
    await app.tap('添加走访日志')
    await isRefused(app, '请选择走访方式!')
    await choose(app, '走访方式', '上门走访')
    await chooseAsOffered(app, '走访日期', '走访时间')
    return names.map(name => name.trim())
  }

  const [first] = await begin()
  // The lower limit is tested on both sides: this text has five characters and is refused, the
  // next has six and passes.
  await app.fill('走访内容', '只有五个字')
  await isRefused(app, '至少输入六个字符')
  await app.fill('走访内容', '正好是六个字')
  const sent = app.page.waitForRequest(/gridmemberworklog$/)
  await app.tap('提交日志')
  await isShown(app, '重点人员遍访')
  await expect(cards(app).filter({ hasText: '正好是六个字' })).toContainText(`${first}家走访`)
  await expect(badge(app)).toHaveText('3')
  await app.tap('工作台')
  await expect(visits).toHaveText(`${Number(done) + 1}/${due}`)
  // With no request noted and no pictures, the fields still go out, as an empty text, an empty
  // list and false. Fields not named here are left unchecked.
  expect((await sent).postDataJSON()).toMatchObject({ visitWay: 1, comment: '', visitImagePath: [], isOpinoin: false })

  const [, another] = await begin()
  await choose(app, '走访对象', another!)
  await app.tap('有')
  await app.screen.getByRole('textbox', { name: '民意诉求' }).fill('希望安装楼道扶手')
  await app.fill('备注', '下周再去')
  await app.addPhotos(1, '凭证')
  await app.tap('提交日志')
  await isShown(app, '重点人员遍访')
  await cards(app).filter({ hasText: '希望安装楼道扶手' }).getByText(`${another}家走访`).click()
  // When the person has a request, its text takes the place of the visit content, which wasn't
  // filled in here.
  await expect(app.screen).toContainText('走访内容希望安装楼道扶手备注下周再去凭证1/4')
  await app.pressBack()

  // the line is gone for a moment: she looks at the list, where the one she has visited is no longer the most urgent
  const [visited] = await begin()
  await app.fill('走访内容', '答复没有收到')
  // The server stores the log but its answer is lost, so the app can't tell whether sending again
  // would double it and has to warn. That it was stored shows at the end, when the visited person
  // no longer heads the list.
  await loseAnswers(app, /gridmemberworklog$/)
  await loseRequests(app, '**/key-members*')
  await app.tap('提交日志')
  await app.isTold('可能产生重复记录')
  await app.pressBack()
  await expect(button(app, '重新加载')).toBeVisible()
  await app.page.unroute('**/key-members*')
  await app.tap('重新加载')
  await expect(cards(app).first()).not.toContainText(visited!)

  await app.changeTo('AdminMember')
  await app.tap('走访日志')
  await app.tap('网格员列表')
  await cards(app).filter({ hasText: '林晓燕' }).click()
  await isShown(app, '重点人员遍访')
  await expect(cards(app).filter({ hasText: '希望安装楼道扶手' })).toContainText('备注：下周再去')
  await expect(app.screen).not.toContainText('是否属实')
})

test('the second tab stays where it was while a log is read', async ({ app }) => {
  const log = (id: number) => ({ id, name: `居民${id}`, visitWay: 1, periodOfTime: '2020-03-05T09:00:00', visitImagePath: [] })
  const data = Array.from({ length: 60 }, (_, id) => log(id))
  // Sixty rows numbered from 0 make the list long enough that row 40 has to be scrolled to. The
  // row must be in view again after the detail is closed, not merely present.
  await answerWith(app, '**/gridmemberworklog/list*', { data, count: data.length })
  await app.login('GridMember')
  await tabBar(app).getByText('日志').click()
  await app.tap('居民40家走访')
  await expect(app.screen).toContainText('走访对象居民40')
  await app.pressBack()
  await expect(app.screen.getByText('居民40家走访')).toBeInViewport()
})

test('a deleted log is gone, also when its month can\'t be read anew', async ({ app }) => {
  await app.login('PartyMember')
  await app.tap('我的日志')
  await expect(cards(app).first()).toBeVisible()
  // count() doesn't wait, so the check for a first card has to come before it. The list begins to
  // fail after this, which means the missing row at the end was taken out without a new list.
  const before = await cards(app).count()
  await failRequests(app, '**/partymemberworklog/list*')
  const remove = (await button(cards(app).first(), '删除').boundingBox())!
  // The point lies ten pixels below the drawn edge of the button, and still has to count as a tap
  // on it.
  await app.page.touchscreen.tap(remove.x + 10, remove.y + remove.height + 10) // as easy to hit as any button
  await app.tap('确认')
  await app.isTold('获取失败,请重试!')
  await expect(cards(app)).toHaveCount(before - 1)
})

test('a long month is drawn as the reader gets there, down to its last log', async ({ app }) => {
  const data = Array.from({ length: 250 }, (_, id) => ({ id, name: `居民${id}`, visitWay: 5, periodOfTime: '2020-03-05T09:00:00' }))
  await app.login('GridMember')
  await answerWith(app, '**/partymemberworklog/list*', { data, count: data.length })
  await openMonthOf(app, '赵国强')
  // All 250 logs have arrived, but 100 are drawn at first. Each scroll to the end lets more
  // follow, so the scroll is repeated until the last one, number 249 counted from 0, is in view.
  await expect(app.screen.locator('article')).toHaveCount(100)
  await expect(async () => {
    await app.screen.locator('.scroller').evaluate(list => list.scrollTo(0, list.scrollHeight))
    await expect(app.screen.getByText('居民249')).toBeInViewport({ timeout: 500 })
  }).toPass()
})

test('a grid member logs visits to a resident, with and without what the resident asks for', async ({ app }) => {
  test.slow()
  await app.login('GridMember', 1)
  await app.tap('我的网格')
  const household = cards(app).nth(2)

  await household.getByText('添加日志').click()
  await app.fill('走访内容', '上门看望')
  await isRefused(app, '请填写完整信息后，再提交！', '提交')
  await app.addPhotos(2, '走访凭证')
  await app.photoField('走访凭证').getByLabel('查看图片1').hover()
  // Holding the mouse down on the picture, without letting go, opens the question about deleting
  // it. The pointer moves away before the release, so that letting go doesn't click the picture.
  await app.page.mouse.down()
  await expect(dialog(app)).toContainText('要删除这张图片吗？')
  await app.page.mouse.move(1, 1)
  await app.page.mouse.up()
  await app.tap('确认')
  await app.isTold('删除图片成功')
  await app.tap('有')
  await app.fill('民意内容', '想想还是算了')
  await app.addPhotos(2, '民意凭证')
  await app.tap('无')
  await app.tap('有')
  // Going from 有 to 无 and back clears the resident's request and its pictures, so nothing of a
  // withdrawn request is sent. With 无 the form then passes with the one remaining visit picture.
  await expect(app.screen.getByLabel('民意内容')).toHaveValue('')
  await expect(app.photoField('民意凭证')).toContainText('0/4')
  await app.tap('无')
  await app.tap('提交')
  await app.isTold('上传成功')

  await household.getByText('添加日志').click()
  await app.fill('走访内容', '再次看望')
  await app.addPhotos(2, '走访凭证')
  await app.tap('有')
  // Having chosen 有, the visit part alone isn't enough: the request has to be filled in as well.
  await isRefused(app, '请填写完整信息后，再提交！', '提交')
  await app.fill('民意内容', '楼道灯不亮')
  await app.addPhotos(3, '民意凭证')
  await app.tap('有') // changes nothing
  const sent = app.page.waitForRequest(/gridmemberlog\/\d+$/)
  await app.tap('提交')
  await household.getByText('查看日志').click()
  // The header names both picture fields, the visit's before the request's.
  expect((await sent).headers()['unifile-arr']).toBe('visitPictureImagePath,pictureImagePath')

  const logs = app.screen.getByRole('button', { name: '走访' })
  await expect(logs).toHaveCount(2)
  // The newest log comes first, so this opens the second visit with its two pictures.
  await logs.first().click()
  await expect(app.screen).toContainText(/联系电话1\d{10}.*走访内容再次看望走访凭证2\/4/)
})

// Each row gives the detail that is lacking, the one the resident does have, and the message
// expected for it, and becomes a test of its own.
for (const [missing, known, said] of [
  ['a phone number', { address: '清源路1号' }, '请修正手机号码！'],
  ['an address', { tel: 15400000001 }, '请修正居住地址！'],
] as const) {
  test(`where the older form is used, a grid member is told to mend a resident without ${missing}`, async ({ app }) => {
    await app.login('GridMember')
    await answerWith(app, '**/shequ.json*', { minyi: [] })
    // The name contains & and =, which would cut it short if it travelled in a query string
    // unescaped.
    await answerWith(app, '**/mobileterminal/list*', { data: [{ id: 1, residentsId: 1, name: '欧阳&测=试', ...known }], count: 1 })
    await app.tap('我的网格')
    await app.tap('添加诉求')
    await expect(app.screen).toContainText('服务对象欧阳&测=试')
    await app.isTold(said) // before anything is typed
    await isRefused(app, said, '提交')
  })
}

test('a resident\'s logs come in tens, and stay when they can\'t be renewed', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('我的网格')
  await cards(app).nth(1).getByText('查看日志').click()
  const logs = app.screen.getByRole('button', { name: '走访' })
  await expect(logs).toHaveCount(10)
  // Fails one renewal: the ten logs must stay, and the next pull succeeds. The resident has eleven
  // logs, so the last one shows that paging still works after that.
  await failRequests(app, '**/gridmemberlog/list*', { times: 1 })
  await app.pullDown()
  await app.isTold('加载失败')
  await expect(logs).toHaveCount(10)
  await app.pullDown()
  await app.isTold('刷新成功！')
  await app.screen.locator('.scroller').evaluate(list => list.scrollTo(0, list.scrollHeight))
  await expect(logs).toHaveCount(11)
})

test('a resident\'s log shows the phone number at once, and keeps it when the server has no list', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('我的网格')
  await cards(app).nth(1).getByText('查看日志').click()
  // The id in the query tells the request for a single log from the one for the resident's list.
  const ONE_LOG = /gridmemberlog\/list.*&id=/
  await answerWith(app, ONE_LOG, { data: null })
  const { letGo } = await holdAnswers(app, ONE_LOG)
  await isShown(app, '查看日志')
  await app.screen.getByRole('button', { name: '走访' }).first().click()
  // The end anchor shows that nothing follows the number while the answer is held, so the number
  // must come from what the list already knew.
  await expect(app.screen).toContainText(/联系电话1\d{10}$/)
  await letGo()
  await expect(app.screen).toContainText(/联系电话1\d{10}\s*暂无内容/)
})

test.describe('in the first hour of a year, eight hours ahead of Greenwich', () => {
  // Ten past midnight here is 16:10 of the day before in Greenwich, so a month reckoned in UTC
  // would be December instead of January. The clock has to be set before the app loads.
  test.beforeEach(({ app }) => app.page.clock.install({ time: '2031-01-01T00:10:00+08:00' }))

  const monthOf = (text: string) => ({ json: { data: [{ id: 1, name: text, visitWay: 5, periodOfTime: '', isTrue: true }] } })

  test('the own months are those of the phone; open ones are renewed, closed ones when they are opened', async ({ app }) => {
    const asked: string[] = []
    await app.page.route('**/partymemberworklog/list*', route => {
      const query = new URL(route.request().url()).searchParams
      asked.push(`${query.get('StartTime')} ${query.get('EndTime')}`)
      // Each answer is named after the number of its request, so a title on the screen tells which
      // request it came from.
      return route.fulfill(monthOf(`第${asked.length}次`))
    })
    await app.login('PartyMember')
    await app.tap('我的日志')
    const titles = cards(app).getByRole('heading')
    await expect(titles).toHaveText(['第1次走访'])
    await app.tap('2030年12月')
    await expect(titles).toHaveText(['第1次走访', '第2次走访'])
    await app.tap('2030年12月')
    await app.pullDown()
    // December is closed at this moment, so the pull asks for January alone, as request 3. Opening
    // December again sends request 4 instead of showing what request 2 brought.
    await expect(titles).toHaveText(['第3次走访'])
    await app.tap('2030年12月')
    await expect(titles).toHaveText(['第3次走访', '第4次走访'])
    expect(asked.slice(0, 2)).toEqual(['2031-01-01 2031-02-01', '2030-12-01 2031-01-01'])

    // The phone passes into February while the page is open; the next pull has to add the new
    // month on top and keep the others.
    await app.page.clock.setSystemTime('2031-02-01T00:10:00+08:00')
    await app.pullDown()
    await expect(app.screen.getByRole('heading', { level: 2 })).toHaveText(['2031年02月', '2031年01月', '2030年12月'])
  })

  test('a month shows its own logs only, however late or broken the answers', async ({ app }) => {
    await app.page.route(/MonthTime=2031-01/, route => route.fulfill(monthOf('一月的')))
    const { letGo } = await holdAnswers(app, /MonthTime=2031-01/)
    await app.page.route(/MonthTime=2030-01/, route => route.fulfill(monthOf('去年的')))
    await app.login('GridMember')
    await openMonthOf(app, '赵国强')
    await app.tap('2031 年 01 月')
    await turnWheel(app, '2030')
    await expect(cards(app)).toContainText(['去年的'])
    // The answer for the month chosen earlier is let go after the reader has moved on. It must not
    // replace the logs of the month now shown.
    await letGo()

    await answerWith(app, /MonthTime=2030-02/, { data: [] })
    await failRequests(app, /MonthTime=2030-02/, { times: 1 })
    await expect(cards(app)).toContainText(['去年的'])
    await app.tap('2030 年 01 月')
    await turnWheel(app, '02')
    await app.isTold('获取党员日志失败!')
    // When a month can't be read, the logs of the previous one must go too, or they would appear
    // under the wrong month.
    await expect(cards(app)).toHaveCount(0)
    await app.tap('重新加载')
    await expect(app.screen).toContainText('该党员本月未提交日志 !')
  })
})
