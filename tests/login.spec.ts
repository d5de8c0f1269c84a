/*
 * Drives the login page from the SMS code, or from account, password and picture, to the tab bar,
 * which is the sign of having been let in. Routes fail, hold, lose or rewrite answers, so a test
 * decides what arrives when, and they must be in place before the request is sent. Several tests
 * start the app again or look into localStorage, where the user, the community and the token of a
 * requested code are kept. The last ones open the street office, an iframe in a dialog, and check
 * how back leads out of it.
 */
import { expect, phoneOf, test, type App } from './app'
import { failRequests, holdAnswers, loseAnswers, loseRequests, watchRequests } from './helpers/network'
import { dialog, tabBar } from './helpers/screen'

const communityOf = async (app: App) =>
  JSON.parse((await app.page.evaluate(() => localStorage.getItem('civora.shequmessage')))!) as object

/**
 * Fills the form without sending it; consent and the tap are left to the caller. The picture is
 * read at the moment of the call, so after a refusal the new one must be there first.
 */
async function fillPassword(app: App, phone: string, password = 'Civora2026') {
  await app.fill('账号', phone)
  await app.fill('密码', password)
  await app.fill('图片验证码', await app.readCaptcha())
}

test('a code by SMS opens the home tab, however often the button is hit, and later starts need no form', async ({ app }) => {
  const logins = watchRequests(app, /\/phonelogin$/)
  await app.start()

  await app.fill('手机号', '12800000201')
  await app.tap('获取验证码')
  await app.isTold('请填写正确的手机号码！')

  // The country code and the blanks must not matter: this stands for 13800000201.
  await app.fill('手机号', '+86 138 0000 0201')
  await app.tap('获取验证码')
  await app.isTold('验证码已发送！')
  await app.fill('验证码', '123456')
  await app.screen.getByRole('checkbox').check()
  await app.screen.getByRole('button', { name: '登录' }).dblclick()
  await expect(tabBar(app)).toBeVisible()
  // The double click above must end in a single request.
  expect(logins).toHaveLength(1)

  // With a session at hand the next start asks for its state. When that request is lost, a retry
  // is offered, and after it the tab bar comes without any form.
  await loseRequests(app, '**/onlineState')
  await app.start()
  await expect(app.screen).toContainText('网络连接失败')
  await app.page.unroute('**/onlineState')
  await app.tap('重试')
  await expect(tabBar(app)).toBeVisible()
})

test('a mistyped code is corrected and counts, though the line was too slow when it was asked for', async ({ app }) => {
  const token = await holdAnswers(app, '**/public/token', { times: 1 })
  await app.start()
  await app.fill('手机号', phoneOf('GridMember'))
  await app.tap('获取验证码')
  // Let go only after the tap, so the wish for a code has to outlast the wait for the token.
  await token.letGo()
  await app.isTold('验证码已发送！')

  await app.screen.getByRole('checkbox').check()
  // The last two digits are swapped. No new code is asked for afterwards, so the refusal must not
  // use up the first one.
  await app.fill('验证码', '123465')
  await app.tap('登录')
  await app.isTold('短信验证码错误!')
  await app.fill('验证码', '123456')
  await app.tap('登录')
  await expect(tabBar(app)).toBeVisible()
})

test.describe('while somebody reads the SMS, a phone short of memory drops the page', () => {
  const noteOf = (app: App) => app.page.evaluate(() => localStorage.getItem('civora.codeToken'))

  async function askForCode(app: App, phone: string) {
    await app.fill('手机号', phone)
    await app.tap('获取验证码')
    await app.isTold('验证码已发送！')
    expect(await noteOf(app)).not.toBeNull()
  }

  async function useCode(app: App, phone: string) {
    await app.fill('手机号', phone)
    await app.fill('验证码', '123456')
    await app.screen.getByRole('checkbox').check()
    // Holding the answer gives time to look into localStorage while the login is under way: the
    // note must be gone by then, not only after success.
    const { reached, letGo } = await holdAnswers(app, '**/phonelogin')
    await app.tap('登录')
    await reached
    expect(await noteOf(app)).toBeNull() // from here on the token may be somebody's
    await letGo()
    await expect(tabBar(app)).toBeVisible()
  }

  test('the code still counts', async ({ app }) => {
    await app.start()
    await askForCode(app, phoneOf('GridMember'))
    // A second start stands for the dropped page. What was typed is gone, and only the stored note
    // still ties the code to this phone.
    await app.start()
    await useCode(app, phoneOf('GridMember'))
  })

  test('a mistyped code can be looked up again', async ({ app }) => {
    await app.start()
    await askForCode(app, phoneOf('GridMember'))
    await app.fill('验证码', '123465')
    await app.screen.getByRole('checkbox').check()
    await app.tap('登录')
    await app.isTold('短信验证码错误!')
    // useCode asks for no new code, so after the refusal a fresh page must still find a token it
    // can use.
    await app.start()
    await useCode(app, phoneOf('GridMember'))
  })

  test('the code still counts in another city, whose server is another than that of the first page', async ({ app }) => {
    const elsewhere = 'https://elsewhere.example'
    // Gives each community in the list another base address, so that the app talks to a different
    // origin than the one its page came from.
    await app.page.route('**/shequ.json*', async route => {
      const config = await (await route.fetch()).json() as { shequ: object[] }
      await route.fulfill({ json: { ...config, shequ: config.shequ.map(one => ({ ...one, baseUrl: elsewhere })) } })
    })
    const cookie = (await app.page.context().cookies()).map(({ name, value }) => `${name}=${value}`).join()
    // Nothing answers at that address: each request is passed on to the origin of the page, with
    // the cookies that the browser would not send elsewhere. The access-control header lets the
    // page read the answer.
    await app.page.route(`${elsewhere}/**`, async route => {
      const url = route.request().url().replace(elsewhere, new URL(app.page.url()).origin)
      const headers = { ...route.request().headers(), cookie }
      await route.fulfill({ response: await route.fetch({ url, headers }), headers: { 'access-control-allow-origin': '*' } })
    })
    const choose = async () => {
      await app.start()
      await app.chooseCommunity(3)
    }
    await choose()
    await askForCode(app, phoneOf('GridMember', 3))
    await choose()
    await useCode(app, phoneOf('GridMember', 3))
    await app.page.unrouteAll({ behavior: 'ignoreErrors' }) // the home tab is still asking
  })
})

test('whatever the server answers with the end of the session, the next try is taken', async ({ app }) => {
  // Holds the tokens whose session is over. A request without a token counts as undefined and can
  // end as well.
  const ended = new Set<string | undefined>()
  let last = ''
  await app.page.route('**/api/**', route => {
    const { token } = route.request().headers()
    const asked = new URL(route.request().url()).pathname
    // The armed path works once: its first request ends the session of the token it carries, and
    // that token gets 402 from then on. Asking for a new token is exempt, so the app can recover,
    // but only by really fetching one instead of going on with the old.
    if (asked === last) ended.add(token)
    last = asked === last ? '' : last
    return ended.has(token) && asked !== '/api/public/token' ? route.fulfill({ status: 402, json: {} }) : route.continue()
  })

  await app.start()
  await app.screen.getByRole('checkbox').check()
  await app.fill('手机号', phoneOf('GridMember'))
  last = '/api/public/msgcaptcha'
  await app.tap('获取验证码')
  await app.isTold('获取验证码失败')
  await app.tap('获取验证码')
  await app.isTold('验证码已发送！')
  await app.fill('验证码', '123456')
  last = '/api/public/phonelogin'
  await app.tap('登录')
  await app.isTold('登录失败,请重试!')

  // Armed before the tap, because opening this form is what asks for the picture. The session ends
  // on that request, and fillPassword must still find a picture to read.
  last = '/api/public/captch'
  await app.tap('账号密码登录')
  await fillPassword(app, phoneOf('GridMember'))
  const picture = await app.readCaptcha()
  last = '/api/public/login'
  await app.tap('登录')
  await app.isTold('登录失败,请重试!')
  await expect(app.screen.getByAltText('图片验证码')).toBeVisible()
  // The refused login has used the picture, so a different one must have taken its place before
  // the next try.
  expect(await app.readCaptcha()).not.toBe(picture)
  await app.fill('图片验证码', await app.readCaptcha())
  await app.tap('登录')
  await expect(tabBar(app)).toBeVisible()
})

test('a clock that is set back makes nobody wait longer for another code', async ({ app }) => {
  // Has to come before the start, so that the page's timers run on the clock that the test
  // controls.
  await app.page.clock.install()
  await app.start()
  await app.fill('手机号', phoneOf('GridMember'))
  await app.tap('获取验证码')
  await app.isTold('验证码已发送！')
  // One hour back. Five seconds later the button must show fifty-odd seconds; a wait reckoned from
  // the changed time of day would be 3600 seconds longer.
  await app.page.clock.setSystemTime(Date.now() - 3_600_000)
  await app.page.clock.runFor(5000)
  await expect(app.screen.getByRole('button', { name: /^5\d秒后可重新获取验证码$/ })).toBeVisible()
  // Together with the 5 seconds above this makes 65, more than the minute that the countdown
  // takes.
  await app.page.clock.runFor(60_000)
  await expect(app.screen.getByRole('button', { name: '获取验证码' })).toBeVisible()
})

test('a code that the server never answers is said to have failed', async ({ app }) => {
  await app.page.clock.install()
  const answer = await holdAnswers(app, '**/msgcaptcha')
  await app.start()
  await app.fill('手机号', phoneOf('GridMember'))
  await app.tap('获取验证码')
  // The clock may only be moved once the request is out; otherwise the time would pass before the
  // app has begun to wait.
  await answer.reached
  await app.page.clock.runFor(61_000)
  await app.isTold('获取验证码失败')
})

test('another code can be had at once when the community is another', async ({ app }) => {
  await app.start()
  await app.fill('手机号', phoneOf('GridMember'))
  await app.tap('获取验证码')
  await app.isTold('验证码已发送！')
  // Without exact, the button of the countdown would match too, since its text ends in the same
  // words.
  const another = app.screen.getByRole('button', { name: '获取验证码', exact: true })
  const communities = app.screen.locator('.communities button')
  await communities.first().click()
  await app.page.waitForTimeout(1500) // a second is what the countdown takes to notice
  // A count of 0 is met at once if the button is merely late, which is why the pause comes first.
  await expect(another).toHaveCount(0)
  await communities.nth(1).click()
  await expect(another).toBeVisible()
})

test('account, password and picture: nothing is sent without consent, and a refusal brings a new picture', async ({ app }) => {
  await app.start()
  await app.tap('账号密码登录')
  await fillPassword(app, phoneOf('AdminMember'), 'wrong')
  await app.tap('登录')
  const consent = app.page.getByRole('dialog', { name: '用户协议和隐私条款' })
  // Reading the terms leads to another screen; after going back, the question must still be open
  // to be answered.
  await consent.getByText('《隐私条款》').click()
  await expect(app.screen).toHaveAccessibleName('隐私政策')
  await app.pressBack()
  await consent.getByText('同意', { exact: true }).click()
  await expect(app.screen.getByRole('checkbox')).toBeChecked()

  // Keeps the new picture back, so that the moment between the refusal and its arrival can be
  // looked at.
  const { letGo } = await holdAnswers(app, '**/public/captch?*')
  await app.tap('登录')
  await app.isTold('账号或密码错误!')
  await expect(app.screen.getByAltText('图片验证码')).toHaveCount(0) // has served, and would only be read again
  await app.tap('登录')
  await app.isTold('请输入验证码！')
  await letGo()

  await app.fill('密码', 'Civora2026')
  await app.fill('图片验证码', await app.readCaptcha())
  await app.page.keyboard.press('Enter')
  await expect(tabBar(app)).toBeVisible()
})

test('of several accounts behind one number, those of residents are not offered', async ({ app }) => {
  await app.start()
  await app.logIn('13800000210')
  await expect(app.screen).toContainText('轻触登录账号')
  // The list must have exactly these two entries in this order, so an account of a resident would
  // fail it. The mask hides six of eleven digits: 13800000210 becomes 138******10.
  await expect(app.screen.getByRole('button', { name: '蒋敏' })).toHaveText([/138\*{6}10-w.*网格员/, /138\*{6}10-d.*党员/])
  await app.tap('(党员)')
  await expect(tabBar(app)).toBeVisible()
})

test('of several accounts, the one that is logged in lets its user in, though another was tapped meanwhile', async ({ app }) => {
  await app.page.route('**/phonelogin', async route => { // the other one is named like their phone
    const response = await route.fetch()
    // Only the first match is replaced: a name such as 13800000210-d becomes the bare number, the
    // same that was typed in for the login.
    await route.fulfill({ response, body: (await response.text()).replace('-d"', '"') })
  })
  await app.start()
  await app.logIn('13800000210')
  await loseRequests(app, '**/api/user', { times: 2 })
  await app.tap('(网格员)')
  await app.isTold('身份信息异常!')
  await app.tap('(党员)')
  // The session belongs to the account tapped first. Another one must be refused, not let in under
  // that session, and the refusal must not spoil the first account's next try.
  await app.isTold('请先验证该账号的手机号!')
  await app.tap('(网格员)')
  await expect(tabBar(app)).toBeVisible()
})

test('after a login that got no answer, nobody else is let in as its user', async ({ app }) => {
  const logIn = async (phone: string) => {
    await fillPassword(app, phone)
    await app.tap('登录')
  }
  await app.start()
  await app.tap('账号密码登录')
  await app.screen.getByRole('checkbox').check()
  // The app hears nothing of this login, so it cannot know whether a session for the grid member
  // now exists.
  await loseAnswers(app, '**/api/{public/login,user}')
  await logIn(phoneOf('GridMember'))
  await app.isTold('网络连接失败')
  await app.page.unroute('**/api/{public/login,user}')

  await loseRequests(app, '**/api/{public/login,user}')
  await logIn(phoneOf('PartyMember'))
  await app.isTold('网络连接失败')
  await app.page.unroute('**/api/{public/login,user}')

  const picture = await app.readCaptcha()
  await app.tap('登录')
  // Waits for the change, because logIn reads the picture straight away and would otherwise take
  // the used one.
  await expect.poll(() => app.readCaptcha()).not.toBe(picture)
  await logIn(phoneOf('PartyMember'))
  // This tab tells whose session it is: the party member must be in, not the grid member of the
  // first try.
  await expect(tabBar(app)).toContainText('服务认领')
})

test('a role that may not log in stays outside', async ({ app }) => {
  await app.start()
  await app.logIn('13800000209')
  await app.isTold('您没有登录权限!')
  // A fresh start must show the form again, so nothing of the refused login may be kept as a
  // session.
  await app.start()
  await expect(app.screen).toContainText('获取验证码')
})

test('a community found through its city is the one where the next start goes on', async ({ app }) => {
  await app.start()
  await app.tap('其他城市')
  await app.tap('Cobbwell市')
  // As long as no community is chosen, touching the phone field brings up the reminder. Each round
  // opens it anew and closes it in another way.
  for (const close of [() => app.tap('确认'), () => app.pressBack(), () => app.page.keyboard.press('Escape')]) {
    await app.screen.getByLabel('手机号').click()
    await expect(dialog(app)).toContainText('选择要登录的社区') // says it once
    await close()
    await expect(dialog(app)).toBeHidden()
  }
  await app.pressBack()
  await app.login('GridMember', 4)

  await app.start()
  await expect(tabBar(app)).toBeVisible()
  expect(await communityOf(app)).toMatchObject({ name: '新港社区', index: [0, 1, 0] })
})

test('the community is taken that the wheel shows, though the list is renewed meanwhile', async ({ app }) => {
  await app.start()
  await app.tap('其他城市')
  await app.tap('Amberton市')
  await app.tap('请选择社区')
  await expect(dialog(app)).toContainText('梧桐社区')
  await app.page.route('**/shequ.json*', async route => {
    const config = await (await route.fetch()).json() as { shequ: { familyId: string }[] }
    // The copies keep their ids but not their names, and stand before the old entries. A choice
    // remembered by its position would now fall on one of them.
    const other = config.shequ.map(one => ({ ...one, name: '新来社区' }))
    await route.fulfill({ json: { ...config, shequ: [...other, ...config.shequ] } })
  })
  // The wait is set up before the event that causes the request, since the answer could otherwise
  // be missed.
  const renewed = app.page.waitForResponse('**/shequ.json*')
  await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))) // back from another app
  await (await renewed).finished()
  await app.tap('确定')
  await expect(app.screen).toContainText('梧桐社区')
})

test('who looks at another city and comes back logs in to the community that is shown', async ({ app }) => {
  await app.start()
  await app.chooseCommunity(3)
  await app.pressBack()
  await expect(app.screen).toContainText('Amberton市')
  await app.pressBack()
  await expect(app.screen).toContainText('晴川社区')
  await app.logIn(phoneOf('GridMember'))
  await expect(tabBar(app)).toBeVisible()
  // The community chosen in the other city was left again by going back, so it must not be the one
  // that is stored.
  expect(await communityOf(app)).toMatchObject({ name: '晴川社区' })
})

test.describe('while the answer to a login is on its way, somebody looks at another city', () => {
  // Leaves the login page with its request still unanswered. The caller gets the handle and
  // decides when the answer arrives; because only one request is held, a later login goes through.
  async function leave(app: App) {
    const answer = await holdAnswers(app, '**/phonelogin', { times: 1 })
    await app.start()
    await app.logIn(phoneOf('GridMember'))
    await answer.reached
    await app.tap('其他城市')
    await expect(app.screen).toContainText('Cobbwell市')
    return answer
  }

  test('and is let in on coming back', async ({ app }) => {
    const answer = await leave(app)
    // The answer comes while the list of cities is open. It is not to pull anybody away from
    // there, only to take effect once both screens are left again.
    await answer.letGo()
    await app.tap('Amberton市')
    await expect(app.screen).toContainText('请选择社区')
    await app.pressBack()
    await app.pressBack()
    await expect(tabBar(app)).toBeVisible()
  })

  for (const isLate of [false, true]) {
    test(`or at the same community there, and is let in by an answer ${isLate ? 'after' : 'before'} coming back`, async ({ app }) => {
      const answer = await leave(app)
      await app.tap('Birchley市')
      await app.screen.getByRole('button', { name: '社区' }).click()
      await expect(app.screen).toContainText('晴川社区')
      if (!isLate) await answer.letGo()
      await app.pressBack()
      await app.pressBack()
      if (isLate) {
        // Waits until the first page is really back, so that the late answer arrives after the
        // return and not during it.
        await expect(app.screen).toContainText('以小治促大和')
        await answer.letGo()
      }
      await expect(tabBar(app)).toBeVisible()
      await expect(app.screen).toContainText('重点人员')
    })
  }

  test('or at the registration, and is let in on coming back, also at the second try', async ({ app }) => {
    await failRequests(app, '**/phonelogin', { times: 1 })
    await app.start()
    await app.logIn(phoneOf('GridMember'))
    await app.isTold('登录失败,请重试!')
    // The first login has failed on the same page, so this checks that the second is followed up
    // just like a first one.
    const answer = await holdAnswers(app, '**/phonelogin', { times: 1 })
    await app.tap('登录')
    await answer.reached
    await app.tap('新用户注册')
    await expect(app.screen.getByAltText('图片验证码')).toBeVisible()
    await answer.letGo()
    await app.pressBack()
    await expect(tabBar(app)).toBeVisible()
  })

  test('and logs in there to the same community: a late refusal changes nothing', async ({ app }) => {
    // Tells whether a user and a code token are stored, in this order, without looking at their
    // values.
    const kept = () => app.page.evaluate(() => ['user', 'codeToken'].map(key => localStorage.getItem(`civora.${key}`) !== null))
    await app.start()
    await app.fill('手机号', phoneOf('GridMember'))
    await app.tap('获取验证码')
    await app.isTold('验证码已发送！')
    await app.tap('账号密码登录')
    await fillPassword(app, phoneOf('GridMember'), 'mistyped')
    await app.screen.getByRole('checkbox').check()
    const refusal = await holdAnswers(app, '**/public/login', { times: 1 })
    await app.tap('登录')
    await refusal.reached

    await app.tap('其他城市')
    await app.tap('Birchley市')
    await app.screen.getByRole('button', { name: '社区' }).click()
    await expect(app.screen).toContainText('晴川社区')
    await app.fill('手机号', phoneOf('GridMember'))
    // This code was asked for on the first page. It counts here because the community is the same.
    await app.fill('验证码', '123456')
    await app.screen.getByRole('checkbox').check()
    await app.tap('登录')
    await expect(tabBar(app)).toBeVisible()
    await refusal.letGo()
    // The user stays and the used token does not come back: the late refusal may undo neither.
    expect(await kept()).toEqual([true, false])
    expect(await app.page.evaluate(() => (window as unknown as { told: string[] }).told.join())).not.toContain('密码错误')
  })

  test('and logs in there: the answer changes nothing', async ({ app }) => {
    const answer = await leave(app)
    await app.tap('Cobbwell市')
    await app.tap('请选择社区')
    await app.tap('确定')
    await app.fill('手机号', phoneOf('GridMember', 3))
    // Comes while the form of another community is being filled in, and must neither let anybody
    // in nor disturb the login that follows.
    await answer.letGo()
    await app.tap('获取验证码')
    await app.fill('验证码', '123456')
    await app.screen.getByRole('checkbox').check()
    await app.tap('登录')
    await expect(tabBar(app)).toBeVisible()
    expect(await communityOf(app)).toMatchObject({ name: '云溪社区' })
  })

  test('and comes back without having chosen: another login is possible', async ({ app }) => {
    const answer = await leave(app)
    await app.tap('Cobbwell市')
    await app.tap('请选择社区')
    await app.tap('港口区')
    // The wheel is open and has been moved when the answer comes. Unlike in the first test of this
    // group, going back then ends at the form, and it must still work.
    await answer.letGo()
    await app.tap('取消')
    await app.pressBack()
    await app.pressBack()
    await app.tap('账号密码登录')
    await fillPassword(app, phoneOf('AdminMember'))
    await app.tap('登录')
    await expect(tabBar(app)).toBeVisible()
  })
})

test('the street office opens over the page; back leads through its pages first', async ({ app }) => {
  await app.start()
  await app.tap('街道/OA')
  const office = app.page.frameLocator('iframe')
  for (const page of ['通知公告', '科室电话']) {
    await office.getByText(page).click()
    await expect(office.getByRole('heading', { name: page })).toBeVisible()
    // The arrow goes back inside the iframe as long as there is a page to return to; the dialog
    // stays open meanwhile.
    await dialog(app).getByLabel('返回').click()
    await expect(office.getByRole('heading', { name: 'Dunmere街道办事处' })).toBeVisible()
  }
  await app.pressBack()
  await expect(dialog(app)).toBeHidden()
  await expect(app.screen).toContainText('获取验证码')
})

// The number says how often the arrow must be tapped. location.replace leaves no entry in the
// history, so one tap closes the office. In the other two cases the first tap returns to the
// opening page, which leads on again, and the second one closes.
for (const [way, forward, taps] of [
  ['at once', 'location.replace("/jiedao/home")', 1],
  ['once it is there', 'onload = () => setTimeout(() => { location.href = "/jiedao/home" })', 2],
  ['after a while', 'setTimeout(() => { location.href = "/jiedao/home" }, 700)', 2],
] as const) {
  test(`a street office whose first page leads on ${way} is left with the arrow, and the app after it`, async ({ app }) => {
    const pages = { '/jiedao': `<script>${forward}</script>`, '/jiedao/home': '<h1>Home</h1>' }
    for (const [path, body] of Object.entries(pages)) {
      await app.page.route(`**${path}`, route => route.fulfill({ contentType: 'text/html', body }))
    }
    await app.start()
    // Set up before the tap that loads the page. The loop renews it before an arrow that loads the
    // page once more, but not before the last one, after which no answer would come.
    let isHome = app.page.waitForResponse('**/jiedao/home')
    await app.tap('街道/OA')
    for (let tap = 1; tap <= taps; tap++) {
      await (await isHome).finished()
      await expect(app.page.frameLocator('iframe').getByRole('heading')).toBeVisible()
      // The main frame is number 0, so number 1 is the office. The arrow waits until its page has
      // loaded.
      await app.page.frames()[1]!.waitForLoadState()
      if (tap < taps) isHome = app.page.waitForResponse('**/jiedao/home')
      await dialog(app).getByLabel('返回').click()
    }
    await expect(dialog(app)).toBeHidden()
    await app.pressBack()
    // A single back leaves the app, so the visit to the office may not leave entries of its own
    // behind.
    await expect(app.page).toHaveURL('about:blank')
  })
}

test('who goes on in a street office that has led on by itself is brought back step by step', async ({ app }) => {
  const pages = { '/jiedao': '<script>onload = () => setTimeout(() => { location.href = "/jiedao/home" })</script>', '/jiedao/home': '<a href="#news">News</a>' }
  for (const [path, body] of Object.entries(pages)) {
    await app.page.route(`**${path}`, route => route.fulfill({ contentType: 'text/html', body }))
  }
  await app.start()
  await app.tap('街道/OA')
  const news = app.page.frameLocator('iframe').getByText('News')
  await expect(news).toBeVisible()
  // The first arrow only makes the opening page lead on again, so the home page is loaded a second
  // time.
  const isHome = app.page.waitForResponse('**/jiedao/home')
  await dialog(app).getByLabel('返回').click()
  await (await isHome).finished()
  await app.page.frames()[1]!.waitForLoadState()
  await news.click()
  await expect.poll(() => app.page.frames()[1]!.url()).toContain('#news')
  // The user has moved on by a link since then, so this arrow must undo that step alone and not
  // close the office.
  await dialog(app).getByLabel('返回').click()
  await expect.poll(() => app.page.frames()[1]!.url()).not.toContain('#news')
  await expect(news).toBeVisible()
})
