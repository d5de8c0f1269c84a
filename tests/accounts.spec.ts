/*
 * Takes accounts on one phone through adding, switching, deleting, cancelling and registering, and
 * then tries the popup for a newer version. The app fixture gives each test its own phone and demo
 * server, so an account cancelled in one test is still there for the others. isTold uses up the
 * messages it passes, so its calls stand in the order in which the app speaks.
 */
import { expect, phoneOf, test, type App } from './app'
import { answerWith, holdAnswers, loseRequests } from './helpers/network'
import { dialog, tabBar } from './helpers/screen'

async function openSwitcher(app: App) {
  await app.tap('工作台')
  await app.tap('切换账号')
  await expect(app.screen).toContainText('轻触头像以切换账号')
}

/**
 * Ends on a login page opened from inside the app, so logIn can go on from there without a new
 * start.
 */
async function goToAdd(app: App) {
  await openSwitcher(app)
  await app.tap('添加账号')
  await app.tap('确认')
  await expect(app.screen).toContainText('验证码登录')
}

test('three people share a phone', async ({ app }) => {
  // A locator searches anew at each use, so this one finds the admin first and 林晓燕 after the
  // switch.
  const inUse = app.screen.getByRole('listitem').filter({ hasText: '当前使用' })

  await app.login('GridMember')
  await goToAdd(app)
  await app.logIn(phoneOf('PartyMember'))
  await goToAdd(app)
  // Unlike logIn, login loads the app again and goes through 其他城市 to the community of edition 1
  // before it asks for a code.
  await app.login('AdminMember', 1)

  // back to the first: without a login, and in her own community
  await openSwitcher(app)
  await expect(inUse).toContainText('吴建平 / 社区管理员138****0104')
  await app.tap('林晓燕 / 网格员')
  await expect(dialog(app)).toContainText('是否切换至:林晓燕 / 网格员')
  await app.tap('确认')
  await expect(tabBar(app)).toBeVisible()
  await app.start() // the server tells who it is
  await openSwitcher(app)
  await expect(inUse).toContainText('林晓燕')
})

test('an account can be taken off the phone, but not the one in use', async ({ app }) => {
  await app.login('GridMember')
  await goToAdd(app)
  await app.logIn(phoneOf('PartyMember'))
  await openSwitcher(app)
  await app.tap('管理账号')
  // click fails when two buttons match, so this also shows that just one of the two accounts can
  // be deleted.
  await app.screen.getByRole('button', { name: '删除' }).click()
  await expect(app.screen.getByRole('listitem')).toHaveText([/赵国强.*当前使用/])
  await app.pressBack()
  await app.tap('切换账号')
  await expect(app.screen.getByRole('listitem')).toHaveText([/赵国强/])
})

test('phone numbers that come as numbers are called and shown like all others', async ({ app }) => {
  // The address of a clicked link goes into the title, where the test can read it, and no dialler
  // is called.
  await app.page.addInitScript(() => { HTMLAnchorElement.prototype.click = function () { document.title = this.href } })
  await app.page.route(/api\/user$|partymember\/list/, async route => {
    // Takes the quotes off the digits: "phone":"13900000001" becomes "phone":13900000001.
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace(/"(phone|gridMemberTel)":"(\d+)"/g, '"$1":$2') })
  })
  await app.login('PartyMember')
  await app.tap('工作台')
  await app.tap('拨打网格员电话')
  await expect(app.page).toHaveTitle(/^tel:1\d{10}$/)
  await app.tap('切换账号')
  await expect(app.screen).toContainText('138****0202')
})

test('a cancelled account is gone', async ({ app }) => {
  await app.login('PartyMember')
  await app.tap('工作台')
  await app.tap('注销账号')
  await app.tap('下一步')
  // The dialog has to be closed before the consent can be ticked, because tap looks only inside an
  // open dialog.
  await expect(dialog(app)).toContainText('请先阅读并同意上述内容')
  await app.tap('确认')
  await app.tap('我已阅读并同意以上内容')
  await app.tap('下一步')
  await app.tap('仍要注销')
  await app.tap('确认')
  // Asked before start, which loads a new window and with it an empty list of messages.
  await app.isTold('注销成功')

  await app.start()
  await app.logIn(phoneOf('PartyMember'))
  await app.isTold('该手机号尚未注册!')
})

test('a registration waits for the community\'s staff', async ({ app }) => {
  const phone = '13900000001'
  await app.start()
  await app.tap('新用户注册')
  await expect(app.screen).toContainText('当前注册用户身份-晴川书记')
  await app.fill('姓名', '王小明')
  await app.tap('注册')
  await app.isTold('请先同意用户协议和隐私政策')
  await app.tap('我已阅读并同意')
  // Has eleven digits like the good number, so it isn't the length that gets it refused.
  await app.fill('手机号', '19200000001')
  await app.tap('注册')
  await app.isTold('请输入正确手机号码！')
  await app.fill('手机号', phone)
  await app.tap('获取验证码')
  await app.fill('短信验证码', '12345')
  await app.tap('注册')
  await app.isTold('请输入正确验证码！')
  await app.fill('短信验证码', '123456')

  const captcha = await app.readCaptcha()
  // readCaptcha gives only word characters, so question marks can't be right by chance.
  await app.fill('图片验证码', '????')
  await app.tap('注册')
  await app.isTold('图片验证码错误')
  expect(await app.page.evaluate(() => localStorage.getItem('civora.codeToken'))).toBeNull() // no later start uses it
  // The old picture may still be there for a moment, and reading it too early would fill in the
  // old text again.
  await expect.poll(() => app.readCaptcha()).not.toBe(captcha)
  await app.fill('图片验证码', await app.readCaptcha())
  await app.tap('注册')
  await app.isTold('注册成功！')
  await expect(app.screen).toContainText('验证码登录')

  await app.logIn(phone)
  await app.isTold('注册申请正在审核')
})

test('a late refusal of an SMS code that nobody waits for says nothing, and leaves the next one alone', async ({ app }) => {
  const askForCode = async () => {
    // Waiting for `reached` makes sure that the request has left before the test changes the page.
    const answer = await holdAnswers(app, '**/msgcaptcha', { times: 1 })
    await app.fill('手机号', '13900000001')
    await app.tap('获取验证码')
    await answer.reached
    return answer
  }
  await app.page.route('**/msgcaptcha', route => route.fulfill({ status: 500, json: { message: '短信服务繁忙' } }))
  await app.start()
  await app.tap('新用户注册')
  await expect(app.screen).toContainText('当前注册用户身份')
  const first = await askForCode()
  await app.tap('取消')
  const second = await askForCode()
  // The first refusal arrives while the countdown of the second request runs, and must not end it.
  await first.letGo()
  await expect(app.screen.getByRole('button', { name: '秒后可重新获取验证码' })).toBeVisible()

  await app.pressBack()
  await expect(app.screen).toContainText('验证码登录')
  await second.letGo()
  // No isTold has taken anything out of `told` in this test, so an empty text means that nothing
  // was said since the start.
  expect(await app.page.evaluate(() => (window as unknown as { told: string[] }).told.join(''))).toBe('')
})

test.describe('a newer version', () => {
  const file = { version: '9.0', updateContent: '<b>更快</b>\n更稳<img src=x onerror="document.title=1">', update: 1 }

  test('that the server doesn\'t have locks nobody out', async ({ app }) => {
    await answerWith(app, '**/appUpdateConfig.json', file)
    await app.start()
    const popup = app.page.getByRole('dialog', { name: '发现新版本' })
    await expect(popup).toContainText('发现新版本v9.0')
    await expect(popup.locator('b')).toHaveText('更快')
    await expect(popup.locator('img')).toHaveCount(0)
    await app.tap('立即升级')
    await expect(popup).toBeHidden()
  })

  test('is told of once, though two pages have heard of it', async ({ app }) => {
    await answerWith(app, '**/appUpdateConfig.json', file)
    // Held back until the second page is open, so that the news comes when both can hear it.
    const answer = await holdAnswers(app, '**/appUpdateConfig.json')
    await app.start()
    await app.tap('其他城市')
    await expect(app.screen).toContainText('Amberton市')
    await answer.letGo()
    await app.tap('立即升级')
    await app.isTold('请先继续使用')
    await app.pressBack()
    await app.tap('账号密码登录')
    // A count of 0 is true at once on a page that is still opening, so the password field is
    // waited for first.
    await expect(app.screen.getByLabel('密码', { exact: true })).toBeVisible()
    await expect(dialog(app)).toHaveCount(0)
  })

  test('that doesn\'t come in time locks nobody out, nor does a low screen', async ({ app }) => {
    await answerWith(app, '**/appUpdateConfig.json', file)
    await loseRequests(app, '**/assets/UpdatePopup-*.js')
    await app.page.addInitScript(() => {
      // This promise never settles, so whoever waits for it gets on only by a time limit.
      Object.defineProperty(navigator, 'serviceWorker', { value: { getRegistration: () => new Promise(() => {}) } })
    })
    // Comes before start, so that the app's timers run on the clock that fastForward moves.
    await app.page.clock.install()
    await app.page.setViewportSize({ width: 640, height: 280 })
    await app.start()
    await app.tap('账号密码登录')
    await expect(app.screen.getByLabel('密码', { exact: true })).toBeVisible()
    await app.page.unroute('**/assets/UpdatePopup-*.js')
    await app.page.clock.fastForward(5000)
    const button = app.page.getByRole('button', { name: '立即升级' })
    await expect(button).toBeInViewport({ ratio: 1 })
    await button.click()
    await expect(button).toBeDisabled()
    await app.page.clock.fastForward(30_000)
    await app.isTold('请先继续使用')
    await app.tap('其他城市')
    await expect(app.screen).toContainText('Amberton市')
  })

  test('without a signature is not installed', async ({ app }) => {
    await app.page.addInitScript(() => {
      // A call of install would leave its trace in the title, which the last check looks at.
      const runtime = { install: () => { document.title = 'installed' }, restart() {}, quit() {} }
      Object.assign(window, { nativeShell: { platform: 'android', plugins: { runtime } } })
    })
    const wgtUrl = 'https://files.example/civora.wgt'
    await answerWith(app, '**/appUpdateConfig.json', { ...file, wgtUrl })
    // The package lies on another origin: without this header the browser would withhold it, and
    // the update would fail for a reason that has nothing to do with the signature.
    await app.page.route(wgtUrl, route => route.fulfill({ body: 'anything', headers: { 'access-control-allow-origin': '*' } }))
    await app.start()
    await app.tap('立即升级')
    await app.isTold('升级失败')
    await expect(app.page.getByRole('button', { name: '立即升级' })).toBeEnabled()
    await expect(app.page).not.toHaveTitle('installed')
  })
})
