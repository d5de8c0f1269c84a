import type { App } from '../app'
import { button } from './screen'

/** Two taps, the second before the first has done anything. */
export const tapTwice = (app: App, name: string) => button(app, name).evaluate((it: HTMLElement) => { it.click(); it.click() })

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
