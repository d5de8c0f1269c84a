import { expect, test as base, type BrowserContext, type Locator, type Page } from '@playwright/test'
import { phoneOf } from '../demo/seed/users'
import type { RoleTag } from '../src/api/session'

const communities = {
  1: ['Amberton市', '东城区', '梧桐社区'],
  3: ['Cobbwell市', '北苑区', '云溪社区'],
  4: ['Cobbwell市', '港口区', '新港社区'],
} as const

/** The button with just this name; a filter's chip goes on with what is chosen. */
export const buttonIn = (place: Locator, name: string) =>
  place.getByRole('button', { name, exact: true }).or(place.locator(`button[aria-label^=${JSON.stringify(`${name}：`)}]`))

/** A person with a phone. Everything is found by what is seen on the screen. */
export class App {
  constructor(readonly page: Page) {}

  /** The page on top; those beneath are hidden. */
  get screen(): Locator {
    return this.page.locator('section.page:visible')
  }

  /** The app says this, or has said it since it was last asked for: short messages go before a busy machine looks. */
  async isTold(text: string) {
    await expect.poll(() => this.page.evaluate(text => {
      const { told } = window as unknown as { told: string[] }
      return told.splice(0, told.findIndex(message => message.includes(text)) + 1).length > 0
    }, text), { message: `"${text}" is said` }).toBe(true)
  }

  async start() {
    await this.page.goto('/')
    await expect(this.screen).toBeVisible()
  }

  /** Taps what carries this text or label: in a dialog if one is open, else on the page. */
  async tap(text: string) {
    const dialog = this.page.getByRole('dialog')
    const place = await dialog.count() ? dialog.last() : this.page.locator('#app')
    const words = place.getByText(text, { exact: true }).and(this.page.locator(':not(h1, h2)')) // a title may say the same
    const named = buttonIn(place, text).or(words)
    await named.filter({ visible: true }).first().click()
  }

  fill(label: string, value: string) {
    return this.screen.getByLabel(label).or(this.screen.getByPlaceholder(label)).first().fill(value)
  }

  /** Logs in with an SMS code, as the user with this role in the community of edition 1 to 4. */
  async login(role: RoleTag, edition: 1 | 2 | 3 | 4 = 2) {
    await this.start()
    if (edition !== 2) await this.chooseCommunity(edition)
    await this.logIn(phoneOf(role, edition))
    await expect(this.page.getByRole('navigation', { name: '主导航' })).toBeVisible()
  }

  /** Somebody else logs in, on a phone that knows nothing of the one before. */
  async changeTo(role: RoleTag) {
    await this.page.evaluate(() => localStorage.clear())
    await this.login(role)
  }

  /** Asks to be let in, on the login page that is shown. */
  async logIn(phone: string) {
    await this.fill('手机号', phone)
    const asked = this.page.waitForRequest('**/msgcaptcha')
    await this.tap('获取验证码')
    await asked // nobody has a code before
    await this.fill('验证码', '123456')
    await this.screen.getByRole('checkbox').check()
    await this.tap('登录')
  }

  /** The entry page knows only communities of edition 2; the others are found through their city. */
  async chooseCommunity(edition: 1 | 3 | 4) {
    const [city, district, community] = communities[edition]
    await this.tap('其他城市')
    await this.tap(city)
    await this.tap('请选择社区')
    await this.tap(district)
    await expect(this.page.getByRole('dialog')).toContainText(community)
    await this.tap('确定')
    await expect(this.screen).toContainText(community)
  }

  /** The text in the picture, as a person reads it. */
  async readCaptcha() {
    const source = await this.screen.getByAltText('图片验证码').getAttribute('src')
    return /(\w+)<\/text>/.exec(decodeURIComponent(source!))![1]!
  }

  /** Adds photos from the album: to the photo field with this name, or to the first on the page. */
  async addPhotos(count = 1, label?: string, file = 'public/icon-192.png') {
    const field = this.photoField(label)
    const photos = field.getByRole('button', { name: '查看图片' })
    await expect(field).toBeVisible()
    const before = await photos.count()
    const album = this.page.waitForEvent('filechooser')
    await field.getByRole('button', { name: '添加图片' }).click()
    await this.page.getByRole('dialog', { name: '拍照' }).getByRole('button', { name: '相册' }).click()
    await (await album).setFiles(Array.from({ length: count }, () => file))
    await expect(photos).toHaveCount(before + count)
  }

  photoField(label?: string) {
    return this.page.getByRole('region', { name: label, exact: true }).and(this.page.locator('.photos:visible')).first()
  }

  /** Refreshes the page by pulling it down; `meanwhile` happens under the finger. */
  async pullDown(meanwhile?: () => Promise<void>) {
    const letGo = await this.dragDown(meanwhile)
    await expect(this.screen.getByText('松开立即刷新')).toBeVisible()
    await letGo()
    await expect(this.screen.getByText('正在刷新')).toHaveCount(0)
  }

  /** Draws a finger down, while the page is at its top, and gives the way to let go. */
  async dragDown(meanwhile?: () => Promise<void>, from = 200) {
    // Playwright scrolls a page when it has to try a click again, as it does while the page slides in.
    await this.screen.locator('.scroller').evaluate(page => page.scrollTo(0, 0))
    const phone = await this.page.context().newCDPSession(this.page)
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
      phone.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 150, y }] : [] })
    await touch('touchStart', from)
    await meanwhile?.()
    for (let y = from + 20; y <= from + 200; y += 20) await touch('touchMove', y)
    return async () => {
      await touch('touchEnd')
      await phone.detach()
    }
  }

  /** The phone's own back key. */
  pressBack() {
    return this.page.goBack()
  }
}

/** Writes down the app's short messages. Runs in the page. */
function listen() {
  const told: string[] = []
  Object.assign(window, { told })
  new MutationObserver(changes => {
    for (const { target, addedNodes } of changes) {
      if ((target as Element).className === 'toasts') told.push(...[...addedNodes].map(node => node.textContent ?? ''))
    }
  }).observe(document, { childList: true, subtree: true })
}

/** All that the server refuses from now on, in its own words. */
function watchRefusals(context: BrowserContext) {
  const refusals: Promise<string>[] = []
  context.on('response', answer => {
    if (answer.status() < 400) return
    const asked = `${answer.request().method()} ${answer.url()}`
    refusals.push(answer.text().catch(() => '').then(words => `${answer.status()} ${asked}\n    ${words}`))
  })
  return refusals
}

/** Every test has its own phone, and a fresh demo server of its own. */
export const test = base.extend<{ app: App }>({
  app: async ({ page, context, baseURL, serviceWorkers }, use, info) => {
    await context.addCookies([{ name: 'world', value: info.testId, url: baseURL! }])
    await page.addInitScript(listen)
    // Playwright can lose a request that leaves while the last route ends: this one never ends, and answers nothing.
    if (serviceWorkers === 'block') await context.route(() => false, () => {})
    const refusals = watchRefusals(context)
    await use(new App(page))
    if (refusals.length && info.status !== info.expectedStatus) {
      await info.attach('refused by the server', { body: (await Promise.all(refusals)).join('\n') })
    }
  },
})

export { expect, phoneOf }
