/*
 * Checks what belongs to no single page: the way back through the history, quick taps, pulling
 * down, frames, storage, and starting without a network. Many tests end by leaving the app with
 * one step back, which fails if an entry too many is left in the history. Some replace browser
 * functions to stand for other phones; these scripts are installed before the app loads, as it may
 * look at such functions while starting. Arrays of watched requests are emptied in place, because
 * the watcher goes on filling the same array.
 */
import { App, expect, test } from './app'
import { doubleTap } from './helpers/gestures'
import { answerWith, loseRequests, watchRequests } from './helpers/network'
import { button, cards, dialog, isShown } from './helpers/screen'
import { serve } from './helpers/server'

/**
 * Rounded because a scroll position can be a fraction, while the tests compare it exactly.
 */
const scrolled = (app: App) => app.screen.locator('.scroller').evaluate(scroller => Math.round(scroller.scrollTop))
const arrow = (app: App) => app.screen.getByRole('button', { name: '返回' })

/** The phone's key on the lowest page. */
async function expectToLeave(app: App) {
  await app.pressBack()
  await expect(app.page).toHaveURL('about:blank')
}

// Both ways run through the same steps, so the arrow and the phone's key can't drift apart.
for (const [way, goBack] of Object.entries({
  'phone\'s key': (app: App) => app.pressBack(),
  arrow: (app: App) => arrow(app).click(),
})) {
  test(`the ${way} leads back through the pages, each as it was left`, async ({ app }) => {
    await app.login('GridMember')
    await app.tap('我的网格')
    await cards(app).nth(7).scrollIntoViewIfNeeded()
    const depth = await scrolled(app)
    // A list that had hardly moved would make the comparison after the return worthless.
    expect(depth).toBeGreaterThan(300)
    await cards(app).nth(7).getByRole('heading').click()
    await isShown(app, '详细信息')

    await goBack(app)
    await isShown(app, '我的网格')
    // The title can be there before the list has got back to its place, hence the polling.
    await expect.poll(() => scrolled(app)).toBe(depth)
    await goBack(app)
    await isShown(app, '首页')
    await expectToLeave(app)
  })
}

test('the phone\'s key closes a dialog before it leaves the page, however the one before was closed', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('我的网格')
  // The order matters: if a dialog closed by 取消 or Escape left its history entry behind, the
  // phone's key would use that up in a later round and the dialog would stay open.
  for (const close of [() => app.tap('取消'), () => app.page.keyboard.press('Escape'), () => app.pressBack()]) {
    await app.tap('搜索方式')
    await expect(dialog(app)).toBeVisible()
    await close()
    await expect(dialog(app)).toBeHidden()
    await expect(app.screen.getByRole('button', { name: '搜索方式' })).toBeFocused()
  }
  await isShown(app, '我的网格')
  // One press has to be enough to get home after three dialogs, and the focus goes to the tile the
  // page was opened with.
  await app.pressBack()
  await expect(app.screen.getByRole('button', { name: '我的网格' })).toBeFocused()
})

test('hurried taps don\'t lose the way', async ({ app }) => {
  await app.login('GridMember')
  const tile = app.screen.getByRole('button', { name: '我的网格' })
  for (let i = 0; i < 2; i++) {
    // If the second tap opened the page twice, one arrow wouldn't lead back to the tile and the
    // next round would fail.
    await tile.dblclick()
    await arrow(app).click()
  }
  await tile.click()
  await isShown(app, '我的网格')
  // The second step is asked for from a timer, without waiting for the page that the first one
  // brings back.
  await app.page.evaluate(() => { history.back(); setTimeout(() => history.back()) }) // the second leaves the app
  await expect(app.page).toHaveURL('about:blank')
})

test('the second tap of a double tap never hits what the first one has brought', async ({ app }) => {
  await app.login('GridMember')
  await app.page.evaluate(() => {
    const clicks: Event[] = []
    Object.assign(window, { clicks })
    // Listening on the window in the capture phase sees a click before the elements below can stop
    // it.
    addEventListener('click', click => clicks.push(click), true)
  })
  // Taking the clicks out while counting them makes each reading start from zero.
  const clicks = () => app.page.evaluate(() => (window as unknown as { clicks: Event[] }).clicks.splice(0).length)

  await loseRequests(app, /mobileterminal\/list/, { times: 1 })
  const retry = button(app, '重新加载')
  // The list fails once so that the first tap brings a button. One click counted means that the
  // second tap never became a click on it.
  await doubleTap(app, button(app, '我的网格'), () => expect(retry).toBeVisible())
  expect(await clicks()).toBe(1)
  await doubleTap(app, retry, () => expect(cards(app)).toHaveCount(10))
  expect(await clicks()).toBe(1)
  // The heading is the counterpart: where a tap brings nothing new, both taps stay clicks.
  await doubleTap(app, app.screen.getByRole('heading', { level: 1 })) // opens nothing
  expect(await clicks()).toBe(2)
})

test('the app is left from every tab, however long the way there was', async ({ app }) => {
  await app.login('PartyMember', 1) // through the pages of another city
  await app.tap('工作台')
  await isShown(app, '个人中心')
  await expectToLeave(app)
})

test('a document with links on a page: the arrow leads back through it first, like the phone\'s key', async ({ app }) => {
  const pages = { agreement: '<a href="/more.html">更多</a>', more: '补充条款' }
  for (const [name, body] of Object.entries(pages)) {
    await app.page.route(`**/${name}.html`, route => route.fulfill({ contentType: 'text/html; charset=utf-8', body }))
  }
  // as in WebKit, where it may stay the same once a frame has gone back
  await app.page.addInitScript(() => {
    let last: unknown = null
    // The real function is bound to the history, since it fails when called without it. The getter
    // then keeps giving the last pushed state, so the app can't tell from it that a frame has gone
    // back.
    const push = history.pushState.bind(history)
    history.pushState = (state, title) => { push(last = state, title) }
    Object.defineProperty(history, 'state', { get: () => last })
  })
  await app.start()
  await app.tap('《用户协议》')
  const text = app.page.frameLocator('iframe')
  await text.getByText('更多').click()
  await expect(text.getByText('补充条款')).toBeVisible()
  // The first arrow goes back inside the frame, the second closes the document.
  await arrow(app).click()
  await expect(text.getByText('更多')).toBeVisible()
  await arrow(app).click()
  await expect(app.screen).toContainText('获取验证码')
  await expectToLeave(app)
})

test('what a page was opened with stays in memory, and a reload starts anew', async ({ app }) => {
  await app.start()
  const address = app.page.url()
  await app.tap('其他城市')
  await app.tap('Amberton市')
  await expect(app.screen).toContainText('请选择社区')
  expect(app.page.url()).toBe(address)
  // The exact comparison allows nothing beside the depth, so the chosen city is neither in the
  // history nor in the address.
  expect(await app.page.evaluate(() => history.state as unknown)).toEqual({ depth: 3 })

  await app.page.reload()
  await expect(app.screen).toContainText('其他城市')
  // The older entries are still in the browser after the reload, yet a single step back has to
  // leave the app.
  await expect.poll(() => app.page.evaluate(() => history.state as unknown)).not.toEqual({ depth: 3 })
  await expectToLeave(app)
})

test('a page of somebody else can\'t frame the app, only lead to it', async ({ app, context, baseURL }) => {
  await app.login('GridMember')
  const asked = watchRequests(app, /\/api\//)
  // on the same host, so that the browser gives the session to the frame too
  const other = await serve('public')
  await app.page.goto(`${other.url.replace('127.0.0.1', 'localhost')}/agreement.html`)
  // The requests of the login are dropped, so what is counted from here on comes from the frame.
  asked.length = 0
  await app.page.setContent(`<iframe src="${baseURL}" width="390" height="800"></iframe>`)
  const frame = app.page.frameLocator('iframe')
  await expect(frame.getByText('不能在其他网页中使用')).toBeVisible()
  await expect(frame.getByRole('button')).toHaveCount(0)
  // The framed app must not even ask for data, though the session would be there for it.
  expect(asked).toEqual([])

  // Waiting begins before the click, or the new page could open unnoticed. It shows the grid at
  // once, so the session holds there.
  const [opened] = await Promise.all([context.waitForEvent('page'), frame.getByRole('link').click()])
  await expect(new App(opened).screen).toContainText('我的网格')
  other.close()
})

test('only some pages can be pulled down', async ({ app }) => {
  const lists = watchRequests(app, /mobileterminal/)
  await app.login('GridMember')
  await app.tap('我的网格')
  await expect(cards(app)).toHaveCount(10)
  lists.length = 0
  // The body is moved by 9 pixels although the list is at its top, and pulling must work all the
  // same.
  await app.page.evaluate(() => { // as a phone's keyboard can leave it
    document.body.append(Object.assign(document.createElement('p'), { style: 'height: 9px' }))
    document.body.scrollTop = 9
  })
  await app.pullDown()
  await expect.poll(() => lists.length).toBeGreaterThan(0)

  lists.length = 0
  const endPull = await app.dragDown()
  await expect(app.screen).toContainText('松开立即刷新')
  const fingers = await app.page.context().newCDPSession(app.page)
  // A second finger joins the first in the middle of the pull. The hint has to go, and lifting the
  // fingers must not load the list.
  await fingers.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 150, y: 400, id: 0 }, { x: 250, y: 300, id: 1 }] })
  await expect(app.screen).not.toContainText('刷新')
  await endPull()
  expect(lists).toEqual([])

  await cards(app).first().getByRole('heading').click()
  await expect(app.screen).toContainText('年龄')
  lists.length = 0
  const letGo = await app.dragDown()
  // A member's details don't offer to refresh, so the same movement shows no hint and sends
  // nothing.
  await expect(app.screen).not.toContainText('刷新')
  await letGo()
  expect(lists).toEqual([])
})

test('what ends without a foot ends above the phone\'s home bar', async ({ app }) => {
  // Measures the room between the last card or button and the lower edge of the scroller, once
  // scrolled to the end.
  const room = () => app.screen.locator('.scroller').evaluate(page => {
    page.scrollTo(0, page.scrollHeight)
    return page.getBoundingClientRect().bottom - [...page.querySelectorAll('.card, button')].pop()!.getBoundingClientRect().bottom
  })
  await app.login('GridMember')
  await app.page.addStyleTag({ content: ':root { --home-bar: 34px }' })
  await expect.poll(room).toBeLessThan(34) // the tab bar has it beneath itself
  await app.tap('我的待办')
  await expect(cards(app)).toHaveCount(10)
  // This page has no tab bar, so its content has to keep more than the 34 pixels of the home bar
  // free.
  expect(await room()).toBeGreaterThan(34)
})

test('on a phone that would reload the app, a form that is drawn down at its top holds it back', async ({ app }) => {
  await app.page.addInitScript(() => {
    const { supports } = CSS
    // Denies this one property and passes other questions on to the real function, so the app has
    // to hold the page itself.
    CSS.supports = (...asked: string[]) => asked[0] !== 'overscroll-behavior' && supports.call(CSS, ...asked as [string])
    const held: boolean[] = []
    Object.assign(window, { held })
    // On the window this runs after the listeners further down, so it sees whether one of them has
    // held the movement back.
    addEventListener('touchmove', move => held.push(move.defaultPrevented))
  })
  // A set of just true means that there was at least one movement and each was held.
  const held = async () => new Set(await app.page.evaluate(() => (window as unknown as { held: boolean[] }).held.splice(0)))
  await app.login('GridMember')
  await app.tap('我的待办')
  await cards(app).first().getByText('任务编号').click()
  await isShown(app, '待办事项')
  await (await app.dragDown())()
  expect(await held()).toEqual(new Set([true]))

  await app.page.setViewportSize({ width: 412, height: 2000 })
  const text = app.screen.getByLabel('请输入处理结果')
  await text.fill('长\n'.repeat(60))
  // The text is scrolled by 100, so a finger drawn down inside it has something to scroll and must
  // be let through.
  await text.evaluate(it => it.scrollTo(0, 100))
  const { y } = (await text.boundingBox())!
  await (await app.dragDown(undefined, y + 20))()
  expect(await held()).toEqual(new Set([false]))
})

test('a page that breaks leaves the rest of the app alone', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('我的网格')
  // The birthday comes as a number where the page expects text, so calling a text method on it
  // throws while drawing.
  await answerWith(app, /mobileterminal\/\d+$/, [{ id: 1, birthday: 1980 }])
  const broken = app.page.waitForEvent('console', message => message.text().includes('is not a function'))
  await cards(app).first().getByRole('heading').click()
  await broken
  await app.page.unrouteAll()
  // Going back, another member's details and the other tab must all work after the error.
  await app.pressBack()
  await app.tap('罗国林')
  await expect(app.screen).toContainText('年龄')
  await arrow(app).click()
  await arrow(app).click()
  await app.tap('工作台')
  await expect(app.screen).toContainText('林晓燕')
})

// These functions run inside the page and can't use anything from this side. One phone throws as
// soon as the storage is touched, the other when something is written.
for (const [what, spoil] of Object.entries({
  'forbids to store anything': () => Object.defineProperty(window, 'localStorage', { get() { throw new DOMException('', 'SecurityError') } }),
  'has no room left': () => { Storage.prototype.setItem = () => { throw new DOMException('', 'QuotaExceededError') } },
})) {
  test(`a phone that ${what} serves until the app ends`, async ({ app }) => {
    await app.page.addInitScript(spoil)
    await app.login('GridMember')
    await app.tap('工作台')
    await expect(app.screen).toContainText('林晓燕')
    // Nothing could be stored, so a new start asks for a login again.
    await app.start()
    await expect(app.screen).toContainText('获取验证码')
  })
}

test.describe('kept on the phone', () => {
  test.use({ serviceWorkers: 'allow' })

  test('the app starts without a network, and answers for no page but its own', async ({ app, context }) => {
    await app.start()
    // Waits until the worker is active; a page loaded before that isn't necessarily served by it.
    await app.page.evaluate(() => navigator.serviceWorker.ready)
    const token = app.page.waitForResponse('**/public/token')
    await app.start() // from now on through what is kept
    // The token has to arrive completely before the network goes, or this start would be cut off
    // halfway.
    await (await token).finished()
    await context.setOffline(true)
    await app.start()
    await app.tap('重新登录') // nobody can tell whether the token is logged in
    await app.tap('其他城市') // in a piece of its own
    await expect(app.screen).toContainText('Amberton市')

    await context.setOffline(false)
    // The worker must let this address through to the server, query included, and not answer with
    // the app's own page.
    await app.page.goto('/agreement.html?from=here')
    await expect(app.page.getByRole('heading', { level: 1 })).toHaveText('用户协议')
  })
})
