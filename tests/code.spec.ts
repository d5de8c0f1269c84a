/*
 * Withholds pieces of the app's own code and style and checks how it recovers. Routes for the
 * built files make them get lost, come as a web page or not come at all. A passing fault must end
 * with a message and a working second tap, while the app's own page in place of a script counts as
 * a removed file and leads to the offer of a new start.
 */
import type { Route } from '@playwright/test'
import { expect, test, type App } from './app'
import { loseRequests } from './helpers/network'
import { cards, dialog, tabBar } from './helpers/screen'

/**
 * The last one leaves the route unanswered, so the request hangs until the app gives it up.
 */
const troubles: Record<string, (route: Route) => unknown> = {
  'is lost': route => route.abort(),
  'is answered by a Wi-Fi login': route => route.fulfill({ contentType: 'text/html', body: '<h1>请先登录</h1>' }),
  'never comes': () => {},
}

async function openHouseholds(app: App) {
  await app.login('GridMember')
  await app.tap('我的网格')
  await expect(cards(app)).toHaveCount(10)
}

for (const [file, trouble] of [
  ['PickerSheet-*.js', 'is lost'],
  ['PickerSheet-*.js', 'is answered by a Wi-Fi login'],
  ['PickerSheet-*.js', 'never comes'],
  ['PickerSheet-*.css', 'is lost'],
] as const) {
  test(`a picker whose ${file} ${trouble} opens at the next tap, and what was typed stays`, async ({ app }) => {
    // Read at each request, so the same route first makes the trouble and later lets the file
    // through.
    let isDown = true
    await app.page.route(`**/assets/${file}`, route => isDown ? troubles[trouble]!(route) : route.fallback())
    await openHouseholds(app)
    await app.fill('请输入姓名', '罗')
    // Waited for before the tap that causes it, as a console message is not kept for latecomers.
    const givenUp = app.page.waitForEvent('console', message => message.text().includes('an overlay can\'t be loaded'))
    await app.tap('搜索方式')
    await givenUp
    await app.isTold('加载失败，请重试！')

    isDown = false
    await app.tap('搜索方式')
    // The text alone could show without its style sheet; flex proves that the sheet has arrived as
    // well.
    await expect(app.page.locator('.van-picker__columns')).toHaveCSS('display', 'flex')
    await app.tap('取消')
    await expect(app.screen.getByRole('searchbox')).toHaveValue('罗')
  })
}

test('the consent question comes at the next tap when a piece that it shares with others was lost', async ({ app }) => {
  await app.page.route('**/assets/shared-*.js', troubles['is lost']!)
  await app.start()
  await app.fill('手机号', '13800000201')
  await app.fill('验证码', '123456')
  await app.tap('登录')
  await app.isTold('加载失败，请重试！')
  await app.page.unroute('**/assets/shared-*.js')
  await app.tap('登录')
  await expect(app.page.getByRole('dialog', { name: '用户协议和隐私条款' })).toBeVisible()
})

test('a page whose code is lost opens at the next tap', async ({ app }) => {
  await app.login('GridMember')
  await loseRequests(app, '**/assets/households-*.js', { times: 1 })
  await app.tap('我的网格')
  await app.isTold('页面加载失败，请重试！')
  await app.tap('我的网格')
  await expect(cards(app)).toHaveCount(10)
})

test('a file for which the server gives the app\'s own page is gone: a new start is offered', async ({ app }) => {
  await app.login('GridMember')
  // Answers with status and type of the start page, as a server does that sends this page for any
  // path it doesn't know.
  await app.page.route('**/assets/logs-*.js', async route => route.fulfill({ response: await app.page.request.get('/') }))
  await tabBar(app).getByText('日志').click()
  await expect(dialog(app)).toContainText('应用已更新')
})

test('the back key gives up a page whose code is on its way, and does not leave the app', async ({ app }) => {
  await app.login('GridMember')
  await app.page.route('**/assets/households-*.js', troubles['never comes']!)
  await app.tap('我的网格')
  await expect(app.page.getByText('加载中', { exact: true })).toBeVisible()
  await app.pressBack()
  await app.tap('党员日志')
  await expect(app.screen.getByRole('article').first()).toBeVisible()
  // One step back must reach the home tab: the page that was given up has left no entry of its
  // own.
  await app.pressBack()
  await expect(app.screen.getByRole('heading', { level: 1 })).toHaveText('首页')
})

test('pickers come unasked, and open when the signal has gone', async ({ app, context }) => {
  await openHouseholds(app)
  await app.page.waitForFunction(() => performance.getEntriesByType('resource')
    .filter(({ name }) => /PickerSheet-.*\.(js|css)$/.test(name)).length === 4) // each fetched, then added to the page
  await context.setOffline(true)
  await app.tap('搜索方式')
  await app.tap('地址')
  await expect(dialog(app).locator('[aria-current=true]')).toHaveText('地址')
})
