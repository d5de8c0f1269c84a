/*
 * Drives the app through slow, cut and false answers and through two tabs with one login, and
 * checks both what the user is told and what is sent. The helpers bring a page to a known state,
 * usually an open form; the test then bends a route and submits, because a route bent earlier
 * could hit the loading as well. A bent route stays until `unroute` or until its `times` runs out,
 * so the order of steps decides which request is hit. Pages of the same `context` share
 * `localStorage`, which is how a login or logout in one tab reaches the other.
 */
import { writeFile } from 'node:fs/promises'
import { App, expect, phoneOf, test } from './app'
import { answerWith, failRequests, holdAnswers, loseAnswers, loseRequests, watchRequests } from './helpers/network'
import { button, cards, dialog, tabBar } from './helpers/screen'

/**
 * `*` stops at a slash, so this takes one segment after `member/`. The pattern below wants digits
 * right after `mobileterminal/`, so the write and the reading of the household can be disturbed
 * separately.
 */
const MEMBER = '**/mobileterminal/member/*'
const HOUSEHOLD = /mobileterminal\/\d+$/

/**
 * The callback runs in the browser and can't see this scope, hence `key` is passed in. Gives the
 * raw stored text, or null if there is none.
 */
const kept = (app: App, key: string) => app.page.evaluate(key => localStorage.getItem(`civora.${key}`), key)

async function openHousehold(app: App) {
  await app.login('GridMember')
  await app.tap('我的网格')
  await app.tap('罗国林')
  await expect(button(app, '修改')).toBeVisible()
}

/**
 * Leaves the form filled but not sent, so that a test can prepare the network before it taps 提交.
 */
async function correct(app: App, label: string, value: string) {
  await app.tap('修改')
  await app.screen.getByRole('textbox', { name: label }).fill(value)
}

async function logOut(app: App) {
  await app.tap('工作台')
  await app.tap('退出登录')
  await app.tap('确认')
  await expect(button(app, '获取验证码')).toBeVisible()
}

test.describe('a correction', () => {
  test('that is answered late is waited for, by the back key too, and the old record is not offered again', async ({ app }) => {
    // Has to come before the app is opened, so that the timers it sets run on the clock the test
    // moves.
    await app.page.clock.install()
    await openHousehold(app)
    await correct(app, '工作单位', '晴川邮局')
    const write = await holdAnswers(app, MEMBER)
    await app.tap('提交')
    await write.reached
    await app.page.clock.fastForward(20_000)
    await app.pressBack()
    // The form is still there with its text: neither 20 seconds nor the back key has ended the
    // wait.
    await expect(app.screen.getByRole('textbox', { name: '工作单位' })).toHaveValue('晴川邮局')

    // Set while the write is still held: the write then succeeds, but reading the household
    // afterwards fails. The page must offer 重新加载 instead of the record from before the correction.
    await loseRequests(app, HOUSEHOLD)
    await write.letGo()
    await app.isTold('修改成功!')
    await expect(button(app, '重新加载')).toBeVisible()
    await expect(button(app, '修改')).toHaveCount(0)
    await app.page.unroute(HOUSEHOLD)
    await app.tap('重新加载')
    await expect(app.screen).toContainText('晴川邮局')
  })

  test('that a Wi-Fi\'s login page answers has failed; one without an answer can be looked for', async ({ app }) => {
    await openHousehold(app)
    await correct(app, '工作单位', '晴川邮局')
    // `fulfill` answers with status 200 unless told otherwise, so just the type and the body show
    // that this is no answer of the server. One use, so that the next submission meets the lost
    // answer instead.
    await app.page.route(MEMBER, route => route.fulfill({ contentType: 'text/html', body: '<html>请先登录</html>' }), { times: 1 })
    await app.tap('提交')
    await app.isTold('修改人员失败!')

    await loseAnswers(app, MEMBER)
    await app.tap('提交')
    await app.isTold('无法确定是否成功')
    await app.tap('取消')
    // The new value appears after 取消, so the write had reached the server although its answer was
    // lost.
    await expect(app.screen).toContainText('晴川邮局')
  })

  test('that is taken back after its answer was lost is taken back on the server too', async ({ app }) => {
    await openHousehold(app)
    await app.tap('修改')
    const tel = app.screen.getByRole('textbox', { name: '联系电话' })
    const before = await tel.inputValue()
    await tel.fill('15400001111')
    await loseAnswers(app, MEMBER)
    await app.tap('提交')
    await app.isTold('无法确定是否成功')
    await app.page.unroute(MEMBER)
    // The field is now back to what it held when the form opened. Compared with that alone,
    // nothing would have changed, yet `tel` must be sent, as the server may already hold the other
    // number.
    await tel.fill(before)
    // Listens before the tap, or the request could be gone before anyone waits for it.
    const write = app.page.waitForRequest(MEMBER)
    await app.tap('提交')
    expect((await write).postDataJSON()).toMatchObject({ tel: before })
  })

  test('whose signal goes is said to be in doubt, whatever else fails then', async ({ app }) => {
    await app.page.clock.install()
    await openHousehold(app)
    await correct(app, '工作单位', '晴川邮局')
    const write = await holdAnswers(app, MEMBER)
    await app.tap('提交')
    await write.reached
    await loseRequests(app, HOUSEHOLD)
    await app.page.clock.fastForward(60_000)
    await expect(app.page.getByText('重新加载')).toBeAttached() // on the page beneath
    // `textContent` reads once and does not retry. By now the household has failed to load as
    // well, and that must not have pushed the message about the write aside.
    expect(await app.page.locator('.toasts').textContent()).toContain('无法确定是否成功')
  })

  test('leaves alone what was corrected elsewhere since the form was opened', async ({ app, context }) => {
    await openHousehold(app)
    await correct(app, '工作单位', '晴川邮局')

    // Starts without a login, since it shares the storage of the first tab.
    const elsewhere = new App(await context.newPage())
    await elsewhere.start()
    await elsewhere.tap('我的网格')
    await elsewhere.tap('罗国林')
    await expect(button(elsewhere, '修改')).toBeVisible()
    await correct(elsewhere, '联系电话', '15400001111')
    await elsewhere.tap('提交')
    await expect(elsewhere.screen.getByRole('article').first()).toContainText('15400001111')

    // This form still shows the old phone number. If it sent all its fields as they stand, it
    // would undo the other tab's correction; the card must show both new values.
    await app.tap('提交')
    await expect(cards(app).first()).toContainText(/15400001111.*晴川邮局/)
  })
})

test.describe('a resident\'s log', () => {
  async function write(app: App, photo?: string) {
    await app.login('GridMember', 1)
    await app.tap('我的网格')
    await cards(app).nth(2).getByText('添加日志').click()
    await app.fill('走访内容', '上门看望')
    await app.addPhotos(1, '走访凭证', photo)
  }

  /** A picture of noise, which stays heavy however it is packed. */
  async function heavyPhoto({ page }: App) {
    const source = await page.evaluate(() => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 1000, height: 1000 })
      const noise = new ImageData(1000, 1000)
      // Every fourth byte is the alpha value: i = 3, 7, 11 get 255, so the picture is opaque. The
      // other bytes are random colour, which hardly compresses.
      noise.data.forEach((_, i) => { noise.data[i] = i % 4 === 3 ? 255 : Math.random() * 256 })
      canvas.getContext('2d')!.putImageData(noise, 0, 0)
      return canvas.toDataURL()
    })
    const path = test.info().outputPath('noise.png')
    // A data URL has its base64 after the one comma, so part 1 is the picture. The output path
    // belongs to this test, so parallel tests don't overwrite each other's file.
    await writeFile(path, source.split(',')[1]!, 'base64')
    return path
  }

  test('can\'t be changed while it is sent, and after half an answer may be sent again', async ({ app }) => {
    const text = app.screen.getByLabel('走访内容')
    await write(app)
    // JSON that breaks off: the status says success, but the body can't be read, so the app can't
    // know whether the log was stored. Both this route and the held one serve once, which leaves
    // the second submission undisturbed.
    await app.page.route(/gridmemberlog/, route => route.fulfill({ contentType: 'application/json', body: '{"id":7,"con' }), { times: 1 })
    const upload = await holdAnswers(app, /gridmemberlog/, { times: 1 })
    await app.tap('提交')
    await expect(text).not.toBeEditable()
    await expect(button(app, '删除图片1')).toBeDisabled()
    await upload.letGo()
    await app.isTold('可以再试一次，但可能产生重复记录')
    await text.fill('上门看望，一切都好')
    await app.tap('提交')
    await app.isTold('上传成功')
  })

  test('goes up for as long as it moves, and says how far it is; stuck halfway, it has failed', async ({ app, context }) => {
    const waiting = app.page.getByRole('status').filter({ hasText: /提交中\s*\d+%/ })
    // A DevTools session, which exists in Chromium alone. Speeds are in bytes per second, and -1
    // means no limit.
    const line = await context.newCDPSession(app.page)
    const setSpeed = (uploadThroughput: number) =>
      line.send('Network.emulateNetworkConditions', { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput })
    await app.page.clock.install()
    // The argument is worked out first, so the picture is drawn before the login. The line is
    // slowed after the form is filled, so that the upload alone suffers.
    await write(app, await heavyPhoto(app))
    await line.send('Network.enable')
    await setSpeed(15_000)

    await app.tap('提交')
    await expect(waiting).toBeVisible()
    // One jump of a minute with no progress in between counts as stuck.
    await app.page.clock.fastForward(60_000)
    await app.isTold('上传失败')

    await app.tap('提交')
    for (let i = 0; i < 3; i++) {
      // Waits for a new percentage before each jump. The three jumps add up to 90 seconds, more
      // than the 60 that failed above, yet the upload must live on because it moved in between.
      await expect(waiting).not.toHaveText((await waiting.textContent())!)
      await app.page.clock.fastForward(30_000)
    }
    await setSpeed(-1)
    await app.isTold('上传成功')
  })
})

test('of two labels removed one after the other, the second does not wait for the first', async ({ app }) => {
  const metas = [{ metaId: 21, metaName: '独居老人' }, { metaId: 22, metaName: '助餐服务' }]
  const removals: string[] = []
  await answerWith(app, '**/mobileterminal/metas?*', [{ id: 1, metas }])
  // Reading a label's comment is answered; a removal is noted by the last part of its address,
  // such as 21, and left hanging. The second can thus be noted only if the app doesn't wait for
  // the first.
  await app.page.route(/familymember\/\d+\/\d+$/, async route => {
    if (route.request().method() === 'GET') await route.fulfill({ json: { comment: '' } })
    else removals.push(route.request().url().split('/').at(-1)!) // and no answer
  })
  await openHousehold(app)
  for (const { metaName } of metas) {
    await app.tap(metaName)
    await app.tap('删除')
  }
  await expect.poll(() => removals).toEqual(['21', '22'])
})

test('a removed label goes at once, before the labels are read anew', async ({ app }) => {
  await openHousehold(app)
  await app.tap('低保户')
  // Held from here on and not let go, so the label can't vanish because of a fresh list.
  await holdAnswers(app, '**/mobileterminal/metas?*')
  await app.tap('删除')
  await app.isTold('删除成功！')
  await expect(button(app, '低保户')).toHaveCount(0)
})

test('the reason for a removal that failed is still there', async ({ app }) => {
  const reason = dialog(app).getByRole('textbox')
  await openHousehold(app)
  await app.tap('赵春云')
  await app.tap('移除')
  await reason.fill('迁往外地')
  // The 确定 in this loop closes the choice of the type; the one after `failRequests` sends the
  // removal.
  for (const text of ['移除类型', '其他', '确定']) await app.tap(text)
  await failRequests(app, '**/api/**')
  await app.tap('确定')
  await app.isTold('移除失败,请重试!')
  await app.tap('移除')
  await expect(reason).toHaveValue('迁往外地')
})

test('a tab starts anew when another has logged out or in, and leaves that one in peace', async ({ app, context }) => {
  await openHousehold(app)
  await correct(app, '工作单位', '晴川邮局')

  const other = new App(await context.newPage())
  let starts = 0
  // Registered before `start`, so the first load counts. The final 1 means this tab did not reload
  // through its own logout and login.
  other.page.on('load', () => starts++)
  await other.start()
  await logOut(other)
  await expect(button(app, '获取验证码')).toBeVisible()
  await app.isTold('其他窗口')

  await other.logIn(phoneOf('PartyMember'))
  await expect(app.screen).toContainText('服务居民')
  await expect(other.screen).toContainText('服务居民')
  expect(starts).toBe(1)
})

test('a tab that has not heard of the other yet sends its form where it was opened', async ({ app, context }) => {
  // Runs before the app's own scripts, so this listener is first on the window and keeps `storage`
  // events from those added later. The tab stays unaware of the other's login.
  await app.page.addInitScript(() => addEventListener('storage', event => event.stopImmediatePropagation()))
  await openHousehold(app)
  await correct(app, '工作单位', '晴川邮局')
  const token = await kept(app, 'token')

  const other = new App(await context.newPage())
  await other.start()
  await logOut(other)
  await other.login('GridMember', 3)

  const write = app.page.waitForRequest(MEMBER)
  await app.tap('提交')
  expect((await write).url()).toContain('/qingchuan/')
  // The token is stored as JSON, quotes included, so the header's bare value is stringified before
  // comparing.
  expect(JSON.stringify((await write).headers().token)).toBe(token)
})

test('a logout while the open work is counted ends the counting, and nothing else', async ({ app }) => {
  // Holds the list of grids, so that the logout falls before the open work of those grids is asked
  // for.
  const grids = await holdAnswers(app, '**/gridmember/list*')
  const counts = watchRequests(app, /gridmemberworklog\/\w+\/incompletestatistics/)
  await app.login('GridMember')
  await app.tap('工作台')
  await app.tap('切换账号')
  await app.tap('添加账号')
  await app.tap('确认')
  await expect(button(app, '获取验证码')).toBeVisible()
  await grids.letGo()

  await app.logIn(phoneOf('PartyMember'))
  await expect(tabBar(app)).toBeVisible()
  expect(counts).toEqual([])
  // 添加账号 logs out but keeps the first account in the list, next to the new one.
  expect(JSON.parse((await kept(app, 'userList'))!)).toHaveLength(2)
})

test('the end of the session is said on the login page', async ({ app }) => {
  await app.login('GridMember')
  await app.page.route('**/household/count*', route => route.fulfill({ status: 402, json: { message: '账号已在别处登录' } }))
  await app.tap('我的网格')
  await app.isTold('账号已在别处登录')
  await expect(button(app, '获取验证码')).toBeVisible()
})

test.describe('a login', () => {
  test('whose answer is lost goes on by itself', async ({ app }) => {
    await loseAnswers(app, '**/phonelogin')
    await app.login('GridMember')
  })

  // The first pattern loses the answers to both requests, the second just the one about the user,
  // after the login itself was answered. With two ways to go on, this makes four tests.
  for (const [lost, words] of [['**/{phonelogin,user}', '网络连接失败'], ['**/api/user', '身份信息异常!']] as const) {
    for (const [way, goOn] of Object.entries({ tap: (app: App) => app.tap('登录'), start: (app: App) => app.start() })) {
      test(`that gets no answer from ${lost} goes on at the next ${way}`, async ({ app }) => {
        await app.start()
        await loseAnswers(app, lost)
        await app.logIn(phoneOf('GridMember'))
        await app.isTold(words)
        // Must come before `goOn`, or the next try would lose its answer too.
        await app.page.unroute(lost)
        await goOn(app)
        await expect(tabBar(app)).toBeVisible()
      })
    }
  }

  test('by password shows one picture, once the token is there', async ({ app }) => {
    const pictures = watchRequests(app, /\/captch\?/)
    // Keeps the token back until the password form is chosen, so that both the choice and the
    // token's arrival could ask for a picture.
    const token = await holdAnswers(app, '**/api/public/token')
    await app.start()
    await app.tap('账号密码登录')
    await token.letGo()
    await expect(app.screen.getByAltText('图片验证码')).toBeVisible()
    // Gives a second picture time to be asked for; without this the count could be taken too
    // early.
    await app.page.waitForLoadState('networkidle')
    expect(pictures).toHaveLength(1)
  })

  test('in another city is not covered on the way back from the SMS, and leads back to the entry page', async ({ app }) => {
    await app.start()
    await app.tap('其他城市')
    await app.tap('Amberton市')
    await app.tap('请选择社区')
    await expect(dialog(app)).toContainText('梧桐社区')
    await app.tap('确定')
    await expect(app.screen).toContainText('梧桐社区')

    const list = await holdAnswers(app, '**/shequ*.json')
    // Stands for the return from another app. The held list keeps the loading that follows under
    // way during the check.
    await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await list.reached
    // `count()` looks once, whereas `toHaveCount(0)` would wait for a covering message to go away.
    expect(await app.page.getByText('加载中').count()).toBe(0)

    await app.screen.getByText('返回').click()
    await expect(app.screen).toContainText('Cobbwell市')
    await app.tap('返回')
    await expect(app.screen).toContainText('其他城市')
  })
})
