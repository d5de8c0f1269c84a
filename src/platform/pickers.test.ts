/*
 * Works the date and month wheels as a user would, in a mounted `OverlayHost`. A picker is called
 * and left pending, `turn` clicks its wheels and confirms, and then the answer is awaited; awaited
 * sooner, it would never come.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, type App } from 'vue'
import OverlayHost from '@/components/shell/OverlayHost.vue'
import { pickDate, pickMonth } from './pickers'

const TODAY = '2026-07-20'

let app: App

beforeEach(() => {
  // Fakes the clock alone: `TODAY` stays fixed while timers still run for the page.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${TODAY}T10:00`) })
  app = createApp(OverlayHost)
  app.mount(document.body.appendChild(document.createElement('div')))
})
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

const marked = () => [...document.querySelectorAll('.van-picker-column__item--selected')].map(one => one.textContent).join('-')

/** Turns wheel after wheel, from the position of the first, and confirms. */
async function turn(...choices: [wheel: number, text: string][]) {
  await expect.poll(marked).toBeTruthy()
  const start = marked()
  for (const [wheel, text] of choices) {
    const column = document.querySelectorAll('.van-picker-column')[wheel]!
    const choice = [...column.querySelectorAll('li')].find(one => one.textContent === text)!
    choice.click()
    // The next wheel's entries may depend on this choice: 29 can be clicked only once February
    // 2024 stands.
    await expect.poll(() => choice.className).toContain('selected')
  }
  document.querySelector<HTMLElement>('.confirm')!.click()
  return start
}

test.each([
  ['2024-03-05', '2024-03-05'],
  ['2026-12-27T00:00:00', '2026-12-27'],
  ['1990/3/7 0:00:00', '1990-03-07'],
  ['', TODAY],
  ['不详', TODAY],
  ['2026-07-31', '2026-07-28', '2026-07-28'],
  ['1899-12-31', '1900-01-01'],
])('a wheel for "%s" starts on %s', async (value, start, max = '2100-12-31') => {
  const chosen = pickDate({ value, max })
  expect(await turn()).toBe(start)
  expect(await chosen).toBe(start)
})

const YEAR = 0, MONTH = 1, DAY = 2
// A day that the month lacks gives way to its last: 2026-01-31 turned to 02 gives min(31, 28) =
// 28. Beyond a limit, the limit counts: 2020-01-31 becomes 2020-03-10.
test.each<[from: string, choices: [number, string][], to: string]>([
  ['2026-01-31', [[MONTH, '02']], '2026-02-28'],
  ['2024-02-29', [[YEAR, '2025']], '2025-02-28'],
  ['2026-01-31', [[MONTH, '02'], [YEAR, '2024'], [DAY, '29']], '2024-02-29'],
  ['2026-01-30', [[MONTH, '04']], '2026-04-30'],
  ['2025-12-31', [[YEAR, '2027']], '2027-07-15'],
  ['2027-06-30', [[MONTH, '07']], '2027-07-15'],
  ['2025-01-31', [[YEAR, '2020']], '2020-03-10'],
])('from %s, %j leads to %s', async (value, choices, to) => {
  const chosen = pickDate({ value, min: '2020-03-10', max: '2027-07-15' })
  await turn(...choices)
  expect(await chosen).toBe(to)
})

// Months are compared by their first day: 2026-12-01 lies after 2026-07-01, so July is marked.
test('a month beyond the latest gives way to it', async () => {
  const chosen = pickMonth({ value: '2025-12', max: '2026-07' })
  await turn([YEAR, '2026'])
  expect(await chosen).toBe('2026-07')
})
