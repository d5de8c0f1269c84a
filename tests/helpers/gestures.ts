import type { Locator } from '@playwright/test'
import type { App } from '../app'
import { button } from './screen'

/** Two taps, the second before the first has done anything. */
export const tapTwice = (app: App, name: string) => button(app, name).evaluate((it: HTMLElement) => { it.click(); it.click() })

/** Two taps on one spot; the second lands on whatever lies there once the page shows these words. */
export async function tapThrough(target: Locator, words: string) {
  await target.click({ trial: true })
  await target.evaluate((it: HTMLElement, words) => new Promise<void>(tapped => {
    const { x, y, width, height } = it.getBoundingClientRect()
    new MutationObserver((_, observer) => {
      if (!document.querySelector(':not(.isCovered) > section.page')!.textContent.includes(words)) return
      observer.disconnect()
      document.elementFromPoint(x + width * 0.75, y + height / 2)!.closest('button')?.click()
      tapped()
    }).observe(document.body, { childList: true, attributes: true, subtree: true })
    it.click()
  }), words)
}

/** Two taps of a finger on one spot, by the phone's clock 0.2 s apart, however long `between` takes here. */
export async function doubleTap({ page }: App, target: Locator, between?: () => Promise<unknown>) {
  const { x, y, width, height } = (await target.boundingBox())!
  const finger = { x: x + width / 2, y: y + height / 2 }
  const phone = await page.context().newCDPSession(page)
  async function tap(timestamp: number) {
    await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [finger], timestamp })
    await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })
  }
  const first = Date.now() / 1000
  await tap(first)
  await between?.()
  await tap(first + 0.2)
  await phone.detach()
}

/** Types into the page's search field, which may have to bear this hint, and hits the enter key. */
export async function search(app: App, words: string, hint?: string) {
  await (hint ? app.screen.getByPlaceholder(hint) : app.screen.getByRole('searchbox')).fill(words)
  await app.page.keyboard.press('Enter')
}

/** The user goes to another app, or comes back. */
export const setHidden = (app: App, value: boolean) => app.page.evaluate(value => {
  Object.defineProperty(document, 'hidden', { value, configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
}, value)
