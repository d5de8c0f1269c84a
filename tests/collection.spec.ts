/*
 * Walks a grid member through the collection of buildings, houses, residents and units, and
 * through relief tasks, from the hub to the saved record and back. The helpers that open a page
 * wait for a sign of it, so that the next step can't act on the page before. Where a test watches
 * the app's writes, their bodies gather in a list in the order of sending, which shows both what
 * was sent and that nothing was sent twice. Lost requests, lost answers and rows that change in
 * between are brought about on the network, not in the app.
 */
import type { Route } from '@playwright/test'
import { expect, test, type App } from './app'
import { tapThrough } from './helpers/gestures'
import { answerWith, changeRows, failRequests, holdAnswers, loseAnswers, loseRequests, watchRequests, watchWrites } from './helpers/network'
import { button, cardOf, cards, dialog, isShown } from './helpers/screen'
import { choose, turnWheel } from './helpers/wheels'

const FIRST_BUILDING = '清源路3号2栋'
/**
 * Matches a request for all buildings at once, with or without the summary; used to lose these and
 * to show that none is made again.
 */
const ALL_BUILDINGS = /Building\/(summary\/)?list.*pageSize=10000/

const field = (app: App, name: string) => app.screen.getByRole('textbox', { name })
const turn = (app: App, name: string) => app.screen.getByRole('switch', { name }).click()
const photos = (app: App) => app.screen.getByRole('button', { name: '查看图片' })
const pickedAddress = (app: App) => app.screen.locator('footer').getByRole('status')

async function go(app: App, tapped: string, pageTitle: string) {
  await app.tap(tapped)
  await isShown(app, pageTitle)
}

async function enter(app: App, work: '核采任务' | '救济任务') {
  await app.login('GridMember')
  await go(app, '数据核采', '我的任务')
  await go(app, work, work)
}

/** Sends the form, and waits for the page that follows. */
async function send(app: App, button: string, pageTitle: string) {
  await app.tap(button)
  await app.isTold('提交成功')
  await isShown(app, pageTitle)
}

/**
 * The typed words need only be part of the entry's name, as 理发 is of 清源理发店, but they must fit one
 * entry alone, or the click fails.
 */
async function chooseInCombo(app: App, placeholder: string, typed: string) {
  await app.tap(placeholder)
  const sheet = dialog(app)
  await sheet.getByRole('searchbox').fill(typed)
  await sheet.getByRole('button', { name: typed }).click()
}

async function openHouses(app: App) {
  await chooseInCombo(app, '请选择选择楼栋', FIRST_BUILDING)
  await app.tap('搜索')
  await app.tap('三实核采')
  // The units stand in the order of their numbers: sorted as text, 10 would come before 2.
  await expect(app.screen.getByRole('tab')).toHaveText(['1单元', '2单元', '10单元'])
}

async function openRoom(app: App, room: string) {
  await app.tap(room)
  await expect(app.screen.getByRole('tab', { name: '户室核采' })).toBeVisible()
}

/** So many pixels east of the map's middle; one is about a metre. */
async function tapMap(app: App, east: number) {
  const map = app.screen.getByRole('group', { name: '地图' })
  // Waits for the map's own buttons; a tap before the map is set up could pick nothing.
  await expect(map.getByRole('button', { name: '放大' })).toBeVisible()
  const { width, height } = (await map.boundingBox())!
  // The position counts from the top left corner, so the middle is added: 37 east on a map 400
  // wide is x 237.
  await map.tap({ position: { x: width / 2 + east, y: height / 2 } })
}

async function usePlace(app: App) {
  await app.tap('确认使用此定位')
  await app.tap('确认')
  await expect(field(app, '标准楼栋简称')).toBeVisible()
}

async function searchUnit(app: App, words: string) {
  await app.screen.getByRole('searchbox').fill(words)
  await app.tap('查询')
}

test.describe('data collection', { tag: '@testBuild' }, () => {
  test('a building is moved to its place and sent with photos, of which none is lost or sent twice', async ({ app }) => {
    const sent = watchWrites(app, /hecai\/Building/)
    let uploads = 0
    // Two photos, the second upload lost: on the next try only that one goes up, which makes three
    // uploads in all and not four.
    await app.page.route(/fileUpload/, route => ++uploads === 2 ? route.abort() : route.continue())
    await enter(app, '核采任务')
    await expect(cardOf(app, '审核中')).toBeVisible()
    await expect(cardOf(app, '审核中').getByRole('button')).toHaveCount(0)
    await go(app, '开始核采', '楼栋地址核采')

    await app.tap('位置不准？点击修正')
    await app.tap('确认使用此定位')
    await app.isTold('请先修正地址')
    await tapMap(app, 37)
    await expect(pickedAddress(app)).toHaveText(FIRST_BUILDING)
    await usePlace(app)
    await expect(field(app, '标准楼栋简称')).toHaveValue(FIRST_BUILDING)

    await app.fill('标准楼栋简称', '二号楼')
    await choose(app, '建筑类型', '商住楼')
    await app.addPhotos(2)
    await app.tap('确认提交')
    await app.isTold('上传失败')
    await expect(photos(app)).toHaveCount(2)
    await send(app, '确认提交', '核采任务')

    expect(uploads).toBe(3)
    // closeTo with 4 allows a difference below 0.00005 degrees, since a tap meets a whole pixel
    // and not an exact coordinate.
    expect(sent).toEqual([{
      ld_name: '二号楼', bzdz: FIRST_BUILDING, x: expect.closeTo(112.5006, 4), y: expect.closeTo(30.20024, 4), build_type: '2',
      find_flag: 0, find_flag_remark: '', zImagePath: [expect.stringMatching(/^\/files/), expect.stringMatching(/^\/files/)],
    }])
    await app.tap('开始核采')
    await expect(field(app, '标准楼栋简称')).toHaveValue('二号楼')
  })

  test('a house is verified in three steps, and grid, list and hub show it', async ({ app }) => {
    const sent = watchWrites(app, /hecai\/Houses/)
    await enter(app, '核采任务')
    await openHouses(app)
    await app.tap('2单元')
    await openRoom(app, '101')
    await app.screen.getByRole('tab', { name: '三实核采' }).click()
    await expect(app.screen.locator('[aria-current=step]')).toHaveText('房屋核采')
    await choose(app, '房屋用途', '办公')
    await app.fill('不动产证号', '第0815号')
    await app.addPhotos(1)
    await tapThrough(button(app, '提交'), '下一步')
    await app.isTold('提交成功')
    await isShown(app, '101')

    await expect(app.screen).toContainText('暂无住户信息')
    await go(app, '新增住户', '新增住户')
    await app.fill('真实姓名', '欧阳明')
    await app.fill('手机号码', '15400001234')
    await choose(app, '证件类型', '居民身份证')
    await app.fill('证件号码', '990102900307001')
    await choose(app, '性别', '男')
    await app.tap('请选择出生日期')
    await turnWheel(app)
    await choose(app, '人口类型', '流动人口')
    await choose(app, '居住类型', '租住')
    await send(app, '提交', '101')
    // The list masks numbers: of 15 digits the first six and last four stay with five stars
    // between, of the phone number the first three and last four.
    await expect(cards(app)).toHaveText([/欧阳明.*154\*{4}1234.*990102\*{5}7001.*租住/])

    await tapThrough(button(app, '下一步'), '关联')
    await app.tap('关联')
    await app.isTold('请选择关联单位')
    await chooseInCombo(app, '请选择选择单位', '理发')
    await app.tap('关联')
    await expect(cards(app)).toHaveText([/清源理发店.*取消关联$/, /安康大药房.*移出该单位$/])

    await app.pressBack()
    await choose(app, '房屋用途', '商用') // as it was at first: a change all the same
    await send(app, '提交', '101')
    // The second save sends an empty list though the house has photos: only new uploads are named,
    // and the room still shows two below.
    expect(sent).toMatchObject([{ zImagePath: [expect.any(String)] }, { hs_user_type: '3', zImagePath: [] }])
    await app.pressBack()
    await app.pressBack()
    // The grid must come back on the unit that was left, not on the first.
    await expect(app.screen.getByRole('tab', { selected: true })).toHaveText('2单元')
    await openRoom(app, '101')
    await expect(field(app, '不动产证号')).toHaveValue('第0815号')
    await expect(photos(app)).toHaveCount(2)

    await app.pressBack()
    await app.pressBack()
    await app.pullDown()
    await expect(cardOf(app, FIRST_BUILDING)).toContainText('房屋1/63')
    await app.pressBack()
    // Another test here finds 8/103 before any work; the one verified house makes it 9.
    await expect(app.screen).toContainText('核采进展：9/103')
  })

  test('a number that a switch brings back is sent again, and only the saved room waits for the grid', async ({ app }) => {
    const sent = watchWrites(app, /hecai\/Houses/)
    await enter(app, '核采任务')
    // A value that the form doesn't show must still be sent back as it came, or a save would wipe
    // it.
    const unseen = { empty_reason: '曾空置' } // the house isn't empty now
    await changeRows(app, /Houses\/list/, unseen)
    await openHouses(app)
    await openRoom(app, '201')
    const wholeBuilding = /Houses\/list.*PageSize=100000/
    // After the saves the grid can't get fresh rows. Room 201 would open with old values and stays
    // disabled, while 202 has not changed and may be opened.
    await loseRequests(app, wholeBuilding)
    const bdc = await field(app, '不动产证号').inputValue()
    await app.screen.getByRole('tab', { name: '三实核采' }).click()
    await turn(app, '是否有不动产证')
    await choose(app, '不动产证原因', '历史遗留')
    await send(app, '提交', '201')
    await app.pressBack()
    await turn(app, '是否有不动产证')
    await send(app, '提交', '201')
    expect(sent).toMatchObject([{ bdc_flag: 0, bdc: '', ...unseen }, { bdc_flag: 1, bdc, no_bdc_reason: '', ...unseen }])

    await app.pressBack()
    await app.pressBack()
    const room = (name: string) => app.screen.getByRole('button', { name, exact: true })
    await expect(app.screen).toContainText('加载失败')
    await expect(room('201')).toBeDisabled()
    await expect(room('202')).toBeEnabled()
    await app.page.unroute(wholeBuilding)
    await app.tap('加载失败，点击重新加载')
    await expect(room('201')).toBeEnabled()
  })

  test('after a lost answer, what the form shows is saved: a switch turned back, a unit with a new name and code', async ({ app }) => {
    const sent = watchWrites(app, /hecai\/(Houses|Unit)/)
    async function sendInVain(button: string) {
      // Fits the address of one record, which ends in its number, and so leaves the lists alone.
      const record = /hecai\/(Houses|Unit)\/\d+$/
      await loseAnswers(app, record)
      await app.tap(button)
      await app.isTold('无法确定是否成功')
      await app.page.unroute(record)
    }
    await enter(app, '核采任务')
    await openHouses(app)
    await openRoom(app, '201')
    const bdc = await field(app, '不动产证号').inputValue()
    await app.screen.getByRole('tab', { name: '三实核采' }).click()
    await turn(app, '是否有不动产证')
    await choose(app, '不动产证原因', '历史遗留')
    await sendInVain('提交')
    // The form now equals what it had loaded, but the server may have taken the first save.
    // Comparing with the loaded values would send nothing and could leave bdc_flag at 0.
    await turn(app, '是否有不动产证')
    await send(app, '提交', '201')
    expect(sent).toMatchObject([{ bdc_flag: 0, bdc: '' }, { bdc_flag: 1, bdc, no_bdc_reason: '' }])

    await app.tap('下一步')
    await app.screen.getByRole('button', { name: '单位核采' }).click()
    await searchUnit(app, '91990102MA00001002')
    await field(app, '企业名称').fill('新风美发')
    await sendInVain('核采提交')
    await field(app, '统一社会信用代码').fill('91990102MA00009999')
    await sendInVain('核采提交')
    await answerWith(app, /Unit\/list.*Tyshxydm=/, { count: 1, data: [{ id: 0 }] }) // another that matches the old code
    await send(app, '核采提交', '201')
    expect(sent.at(-1)).toMatchObject({ jgmc: '新风美发', tyshxydm: '91990102MA00009999' })
  })

  test('a missing house is added, though the code tables came only when asked again', async ({ app }) => {
    const sent = watchWrites(app, /hecai\/Houses/)
    await enter(app, '核采任务')
    await openHouses(app)
    await app.tap('10单元')
    // Only the first request is lost, so the choices below work only if the tables are asked for
    // again.
    await loseRequests(app, /hecai\/Code/, { times: 1 })
    await go(app, '新增户室', '新增户室')
    await expect(app.screen).toContainText(FIRST_BUILDING)
    const typed = { 户室标准地址: '阁楼', 单元: '10', 楼层: '7', 房号: '701', 楼栋地址: FIRST_BUILDING, 户室编码: 'HS701' }
    for (const [name, value] of Object.entries(typed)) await field(app, name).fill(value)
    // Enter in a text field must not send the form; a second entry in the list of writes would
    // show it.
    await field(app, '楼栋地址').press('Enter')
    await choose(app, '房屋用途', '居住')
    await choose(app, '无不动产证原因', '历史遗留')
    await turn(app, '是否有不动产证')
    // A number typed while the switch was on must not be sent once it is off: bdc goes out empty,
    // with the reason in its place.
    await app.fill('不动产证号', '误填')
    await turn(app, '是否有不动产证')
    await send(app, '提交', '三实核采')

    expect(sent).toMatchObject([{ lddz: FIRST_BUILDING, bdc_flag: 0, bdc: '', no_bdc_reason: '2', zImagePath: [] }])
    await expect(app.screen.getByRole('listitem').filter({ hasText: 'F7' })).toContainText('701')
  })

  test('a correction undoes nothing that changed meanwhile; removal asks; a photo goes with its unit', async ({ app }) => {
    const sent = watchWrites(app, /hecai\/(Population|Unit)/)
    await enter(app, '核采任务')
    await openHouses(app)
    await openRoom(app, '201')
    await app.screen.getByRole('tab', { name: '三实核采' }).click()
    await send(app, '提交', '201')

    await cards(app).nth(2).getByText('编辑信息').click()
    await expect(app.screen.getByRole('button', { name: '证件类型' })).toContainText('护照')
    // The phone number changes on the server's side after the form was filled. The save has to
    // read the row again and keep the number that ends in 0000, not write back the one it had
    // loaded.
    await changeRows(app, /Population\/list/, { sjhm: '15499990000' }, { times: 1 })
    await app.fill('真实姓名', '安娜')
    await send(app, '提交', '201')
    await expect(cardOf(app, '安娜')).toContainText('154****0000')

    await cardOf(app, '安娜').getByText('不住在这').click()
    await app.tap('取消')
    expect(sent).toHaveLength(1)
    await cardOf(app, '安娜').getByText('不住在这').click()
    await app.tap('确认')
    await expect(cards(app)).toHaveCount(3)

    await app.tap('下一步')
    await app.screen.getByRole('button', { name: '单位核采' }).click()
    await searchUnit(app, '没有这家')
    await expect(app.screen).toContainText('*未找到企业信息，请核实')
    await searchUnit(app, '超市')
    await app.addPhotos(1)
    // The search in between fails. The unit found before must not stay on the page, and its photo
    // must not pass to the next one.
    await failRequests(app, /Unit\/list/, { times: 1 })
    await searchUnit(app, '91990102MA00001002')
    await app.isTold('查询失败')
    await expect(field(app, '企业名称')).toHaveCount(0)
    await app.tap('查询')
    await expect(field(app, '企业名称')).toHaveValue('清源理发店')
    await expect(photos(app)).toHaveCount(0)
    await app.fill('法定代表人', '新店主')
    await app.addPhotos(1)
    await send(app, '核采提交', '201')
    // A unit has one path here as plain text, where houses and buildings send a list.
    expect(sent.at(-1)).toMatchObject({ jgmc: '清源理发店', zrrxm: '新店主', zImagePath: expect.stringMatching(/^\/files/) })
  })

  // The counts are the tasks in all and those done at the start: [5, 2] gives the tab 楼栋(5) and,
  // after one more, 楼栋：3/5 on the hub.
  const reliefs = [
    { kind: '楼栋', counts: [5, 2], button: '确认提交', shown: '车棚', fillIn: (app: App) => choose(app, '构筑物类型', '车棚') },
    { kind: '房屋', counts: [12, 2], button: '提交', shown: '出租', fillIn: (app: App) => choose(app, '房屋用途', '出租') },
    { kind: '单位', counts: [4, 2], button: '确认提交', shown: '已更正', fillIn: (app: App) => choose(app, '救济结果', '已更正') },
    {
      kind: '人口', counts: [5, 2], button: '提交', shown: '搬去子女家',
      async fillIn(app: App) {
        await choose(app, '救济结果', '已更正')
        await app.fill('不住在这里原因', '搬去子女家')
        await app.fill('更换户室地址', '无')
      },
    },
  ]
  for (const { kind, counts: [all, done], button, shown, fillIn } of reliefs) {
    test(`a relief task is handed in and locked, and the hub follows: ${kind}`, async ({ app }) => {
      await enter(app, '救济任务')
      await app.tap(`${kind}(${all})`)
      await cardOf(app, '退回').click()
      await fillIn(app)
      await send(app, button, '救济任务')

      // The record just sent is the second in the list; opening it shows the new value with
      // nothing left to edit.
      await expect(cards(app).nth(1)).toHaveText(/审核中$/)
      await cards(app).nth(1).click()
      await expect(app.screen).toContainText(shown)
      await expect(app.screen.locator('footer, textarea, input:not([type=search])')).toHaveCount(0)
      await expect(app.screen.getByRole('button', { name: /添加图片|删除图片/ })).toHaveCount(0)
      await app.pressBack()
      await app.pressBack()
      await expect(app.screen).toContainText(`${kind}：${done! + 1}/${all}`)
    })
  }

  test('a building is handed in with its last house, and its list shows that on return', async ({ app }) => {
    await enter(app, '核采任务')
    await chooseInCombo(app, '请选择选择楼栋', '清源路6号3栋')
    await app.tap('搜索')
    await app.tap('楼栋核采')
    await send(app, '确认提交', '核采任务')
    await go(app, '三实核采', '三实核采')
    for (const room of ['101', '102']) {
      await openRoom(app, room)
      await app.tap('提交')
      // The button for a new house shows that the app has gone back to the grid, where the next
      // room can be tapped.
      await expect(app.screen.getByRole('button', { name: '新增户室' })).toBeVisible()
    }
    await app.pressBack()
    await expect(cards(app)).toHaveText([/审核中$/])
  })

  test('a locked record whose code tables failed asks for them again, and stays locked', async ({ app }) => {
    await changeRows(app, /ReliefLd\/list/, { gz_type: '' })
    await enter(app, '救济任务')
    await loseRequests(app, /hecai\/Code/, { times: 1 })
    await cardOf(app, '审核中').click()
    // The row is a button only as long as its table is missing: the tap asks for it again, and
    // then plain text takes its place.
    await app.screen.getByRole('button', { name: '建筑类型' }).click()
    await expect(app.screen).toContainText('住宅楼')
    await expect(app.screen).not.toContainText('请选择')
    await expect(dialog(app)).toHaveCount(0)
    await expect(app.screen.getByRole('button', { name: '建筑类型' })).toHaveCount(0)
  })

  test('an address is marked as not existing, and a house far down is deleted from its list', async ({ app }) => {
    await enter(app, '救济任务')
    await cards(app).first().click()
    await app.tap('地址不存在')
    await send(app, '确认', '救济任务')
    await expect(cards(app).first()).toContainText('审核中')

    await app.tap('房屋(12)')
    // Scrolls down first so that the list has a position to keep: after 403 is deleted, its
    // neighbour 402 must still be in view.
    await cardOf(app, '2单元401室').scrollIntoViewIfNeeded()
    await cardOf(app, '2单元403室').click()
    await app.tap('删除户室')
    await app.tap('确认')
    await expect(app.screen.getByRole('tab', { selected: true })).toHaveText('房屋(11)')
    await expect(cards(app)).toHaveCount(11)
    await expect(cardOf(app, '2单元402室')).toBeInViewport()
  })

  test('on a map without tiles, only the answer for the last tap counts', async ({ app }) => {
    const lookUps: Route[] = []
    // Answers the look-up with this index, whenever it arrives. No address means a server error;
    // an empty one is a good answer for a place without a name.
    const answer = async (i: number, address?: string) => {
      await expect.poll(() => lookUps.length).toBeGreaterThan(i)
      await lookUps[i]!.fulfill(address === undefined ? { status: 500 } : { json: { result: { address } } })
    }
    const sent = watchWrites(app, /hecai\/Building/)
    await loseRequests(app, /map\/tiles/)
    // The routes are kept and not answered, which lets the test choose the order of the answers.
    await app.page.route(/map\/address/, route => void lookUps.push(route))
    await enter(app, '核采任务')
    await app.tap('开始核采')
    await app.tap('位置不准？点击修正')

    await tapMap(app, -100)
    await tapMap(app, 100)
    await answer(1, '东边')
    await answer(0, '西边')
    await expect(pickedAddress(app)).toHaveText('东边')
    expect(await lookUps[0]!.request().headerValue('token')).toBeNull()

    await tapMap(app, -50)
    await answer(2)
    await app.isTold('地址解析失败')
    // The failed look-up has also cleared the address of the tap before, so there is nothing to
    // confirm.
    await app.tap('确认使用此定位')
    await app.isTold('请先修正地址')

    await tapMap(app, 50)
    await answer(3, '')
    await expect(pickedAddress(app)).toHaveText('请选择标准地址')
    await usePlace(app)
    await send(app, '确认提交', '核采任务')
    // Without an address of its own the place still counts: the building keeps its standard
    // address and takes the new coordinates.
    expect(sent).toMatchObject([{ ld_name: '2栋', bzdz: FIRST_BUILDING, x: expect.closeTo(112.50074, 4) }])
  })

  test('a building without coordinates is looked for among the others; the filter ends with a pull-down', async ({ app }) => {
    await enter(app, '核采任务')
    await app.tap('仅看未完成')
    await expect(cards(app).nth(2)).toContainText('清源路15号')
    const wholeLists = watchRequests(app, ALL_BUILDINGS)
    await cards(app).nth(2).getByText('开始核采').click()
    await app.tap('尚未定位，点击选择位置')
    await expect(app.screen.getByRole('button', { name: '确认使用此定位' })).toBeVisible()
    await expect(app.screen.locator('.leaflet-tile-loaded').first()).toBeAttached()
    await tapMap(app, 0)
    await expect(pickedAddress(app)).toContainText('晴川路')
    // No request for all buildings is made on the way to the map: the neighbours come from what is
    // already loaded.
    expect(wholeLists).toEqual([])

    await app.pressBack()
    await app.pressBack()
    await app.pullDown()
    await expect(cardOf(app, '已核采')).toHaveCount(1)
  })

  test('a map that waits for the other buildings can be used, and says when they don\'t come', async ({ app }) => {
    await loseRequests(app, ALL_BUILDINGS)
    await changeRows(app, /ReliefLd\/list/, { x: null, y: null })
    await enter(app, '救济任务')
    await cardOf(app, '退回').click()
    // Held after the route that loses the same list was set. Later routes are asked first, so the
    // failure comes only when the hold ends.
    const buildings = await holdAnswers(app, /Building\/list/)
    await app.tap('查看修改位置')
    // Enter picks a place without a finger, while the neighbours are still on their way.
    await app.screen.getByRole('group', { name: '地图' }).press('Enter')
    await expect(app.screen.locator('.picked')).toBeVisible()
    await buildings.letGo()
    await app.isTold('楼栋位置加载失败，请返回重试')
  })

  test('counts that fail are not passed off as none, and feedback is read by its state', async ({ app }) => {
    await loseRequests(app, /hecai\/Statistics/)
    await app.login('GridMember')
    await app.tap('数据核采')
    await expect(app.screen).toContainText('核采进展：8/103')
    // A dash, where 0 would claim that nothing is there.
    await expect(app.screen).toContainText('楼栋：–')
    await go(app, '问题反馈', '问题反馈')
    await expect(cards(app)).toHaveCount(3)
    await app.tap('已处理')
    await expect(cards(app)).toHaveText([/学府路5号/])

    // only what has failed is asked for on return
    const wholeLists = watchRequests(app, ALL_BUILDINGS)
    // Lifts the loss of the counts; going back must then ask for these, and not for all the
    // buildings again.
    await app.page.unrouteAll()
    await app.pressBack()
    await expect(app.screen).toContainText('楼栋：2/5')
    expect(wholeLists).toEqual([])
  })
})
