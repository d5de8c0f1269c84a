import { expect, type Page } from '@playwright/test'
import type { HouseholdRow } from '../src/api/household'
import { App } from '../tests/app'
import { slowProcessor } from './phone'

/** A grid without end: the demo server's first households, over and over. */
async function repeatHouseholds(page: Page) {
  let first: HouseholdRow[] | undefined
  await page.route(/mobileterminal\/list/, async route => {
    first ??= (await (await route.fetch()).json() as { data: HouseholdRow[] }).data
    const length = Number(new URL(route.request().url()).searchParams.get('PageSize'))
    await route.fulfill({ json: { data: Array.from({ length }, (_, i) => first![i % first!.length]), count: 1e6 } })
  })
}

/** Opens the households of a logged-in grid member and loads so many, on a processor that is then slowed down six times. */
export async function loadHouseholds(page: Page, rows: number) {
  const app = new App(page)
  await repeatHouseholds(page)
  await app.tap('我的网格')
  await expect(app.screen.locator('article')).toHaveCount(10)
  await app.screen.evaluate(async (screen, rows) => {
    while (screen.querySelectorAll('article').length < rows) {
      screen.querySelector<HTMLElement>('.more')!.click()
      await new Promise(resolve => setTimeout(resolve))
    }
  }, rows)
  await app.screen.locator('article').nth(rows - 8).scrollIntoViewIfNeeded()
  await slowProcessor(page, 6)
}

/** Milliseconds until a tapped household stands there, until the list is back, and until its rows are renewed too. */
export const thereAndBack = (page: Page) => page.evaluate(async () => {
  // Not a timer: an answer that has come meanwhile would be read before it, and count as part of the frame.
  const painted = () => new Promise<void>(resolve =>
    requestAnimationFrame(() => void scheduler.postTask(resolve, { priority: 'user-blocking' })))
  async function until(isSo: () => unknown, since: number) {
    while (!isSo()) await new Promise(requestAnimationFrame)
    await painted()
    return performance.now() - since
  }
  const pageNamed = (title: string) => document.querySelector(`.page[aria-label=${title}]`)
  const rows = [...pageNamed('我的网格')!.querySelectorAll<HTMLElement>('article h2 button')]
  const more = pageNamed('我的网格')!.querySelector<HTMLButtonElement>('.more')!

  const tappedAt = performance.now()
  rows.at(-8)!.click()
  const tap = await until(() => pageNamed('详细信息')?.querySelector('article'), tappedAt)
  await new Promise(resolve => setTimeout(resolve, 500)) // a glance at it

  const leftAt = performance.now()
  history.back()
  const back = await until(() => !pageNamed('详细信息'), leftAt)
  return { tap, back, renewed: await until(() => !more.disabled, leftAt) }
})
