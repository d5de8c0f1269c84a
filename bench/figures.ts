/*
 * Builds the app and a bare Vue page once, serves both, and prints how they behave on throttled
 * phones. It measures rather than asserts: a test fails only when one of its steps throws or times
 * out. The two servers are shared by the tests, while the browser contexts are made per test, each
 * with a random `world` cookie so that no run meets another's data. Two tests hang a slow line on
 * the shared `app` server and take it off at their end, so the tests have to run one after
 * another.
 */
import { test, type Browser, type Page } from '@playwright/test'
import { build } from 'vite'
import { fileURLToPath } from 'node:url'
import { App, phoneOf } from '../tests/app'
import { serve, type Server } from '../tests/helpers/server'
import { loadHouseholds, thereAndBack } from './longList'
import { median, slowLine, slowPhone, slowProcessor, timeToUse } from './phone'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const kilobytes = (bytes: number) => `${(bytes / 1024).toFixed(1)} KB`

/** What a first visit loads, compressed, until the network is quiet for the first time. */
async function weigh(page: Page, url: string) {
  const weight = { script: 0, stylesheet: 0, font: 0 }
  // The listener has to be attached before `goto`, or the first files would be missed. Kinds
  // without a counter, such as images and fetches, fall through the `in` check.
  page.on('requestfinished', async request => {
    const kind = request.resourceType() as keyof typeof weight
    if (kind in weight) weight[kind] += (await request.sizes()).responseBodySize
  })
  await page.goto(url)
  await page.getByText('登录', { exact: true }).first().waitFor()
  // `sizes()` is asynchronous and nobody awaits the handlers above, so this pause lets the last
  // files still be added before the sums are returned.
  await page.waitForTimeout(300)
  return weight
}

let app: Server
let bare: Server

test.beforeAll(async () => {
  await build({ mode: 'demo', logLevel: 'warn', build: { outDir: here('../dist/bench-app') } })
  // `configFile: false` keeps the app's own plugins and settings out of the yardstick. Vite
  // doesn't empty a folder outside its root unless told to, and this one lies outside `bare`,
  // hence `emptyOutDir`.
  await build({
    configFile: false, root: here('bare'), logLevel: 'warn', build: { outDir: here('../dist/bench-bare'), emptyOutDir: true },
  })
  app = await serve(here('../dist/bench-app'))
  bare = await serve(here('../dist/bench-bare'))
})

test.afterAll(() => {
  app.close()
  bare.close()
})

/** A phone that has never seen the app. */
async function newPhone(browser: Browser, serviceWorkers: 'allow' | 'block' = 'block') {
  // Service workers are blocked unless a test asks for them, because their requests escape the
  // page's throttling and would blur the times.
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, serviceWorkers, baseURL: app.url })
  await context.addCookies([{ name: 'world', value: crypto.randomUUID(), url: app.url }])
  return context.newPage()
}

async function onNewPhone<T>(browser: Browser, use: (page: Page) => Promise<T>) {
  const page = await newPhone(browser)
  try {
    // The `await` matters: without it, `finally` would close the context while `use` is still
    // working with the page.
    return await use(page)
  } finally {
    await page.context().close()
  }
}

test('first screen', async ({ browser }) => {
  // Each start gets a new context, so nothing is cached from the round before. With seven rounds
  // the median is the fourth fastest, which a single outlier can't move.
  const firstStart = (url: string) => onNewPhone(browser, async page => {
    await slowPhone(page)
    return timeToUse(page, url, '登录')
  })
  const rows: Record<string, Record<string, string>> = {}
  const times: Record<string, number[]> = { app: [], bare: [] }
  for (let i = 0; i < 7; i++) { // in turns, so that a busy machine slows down both
    times.app!.push(await firstStart(app.url))
    times.bare!.push(await firstStart(bare.url))
  }
  for (const [name, { url }] of Object.entries({ app, bare })) {
    const weight = await onNewPhone(browser, page => weigh(page, url))
    rows[name] = {
      script: kilobytes(weight.script), style: kilobytes(weight.stylesheet), fonts: kilobytes(weight.font),
      'usable after': `${Math.round(median(times[name]!))} ms`,
    }
  }
  console.log('The first screen, compressed, on a slow phone with a slow signal:')
  console.table(rows)
})

test('first visit', async ({ browser }) => {
  const page = await newPhone(browser, 'allow')
  // A line sends one file after another. At 200,000 bytes a second, a file of 100,000 bytes takes
  // 150 + 500 = 650 ms; a second one asked for at the same moment has to wait for it and is done
  // after 1,150 ms.
  const line = slowLine()
  app.line = line.carry
  await slowProcessor(page, 4)
  const started = Date.now()
  await page.goto(app.url)
  // A worker becomes active only after its install step has finished, so whatever it stores while
  // installing is counted in the time and in `line.files`.
  await page.evaluate(() => navigator.serviceWorker.ready)
  const bytes = [...line.files.values()].reduce((sum, one) => sum + one)
  console.log(`Until the whole app is on the phone: ${Date.now() - started} ms, ${line.files.size} files, ${kilobytes(bytes)}`)
  app.line = undefined
  await page.context().close()
})

test('first login', ({ browser }) => onNewPhone(browser, async page => {
  const line = slowLine()
  await slowProcessor(page, 4)
  await page.goto(app.url)
  // The line is hung up only after this wait, so what loads during these three seconds is neither
  // slowed down nor counted in the figure below.
  await page.waitForTimeout(3000) // typing, and the wait for the SMS
  app.line = line.carry
  await new App(page).logIn(phoneOf('GridMember', 2))
  const tapped = Date.now()
  await page.waitForFunction(() => document.body.textContent.includes('我的网格'))
  console.log(`From the first login until the tiles stand: ${Date.now() - tapped} ms, ${line.files.size} files`)
  app.line = undefined
}))

test('second start', async ({ browser }) => {
  const first = await newPhone(browser, 'allow')
  await new App(first).login('GridMember')
  await first.evaluate(() => navigator.serviceWorker.ready)
  // Only the page is closed. Its context lives on and keeps the session and the worker's stored
  // files for the starts that follow.
  await first.close()
  const times: number[] = []
  for (let i = 0; i < 7; i++) {
    const page = await first.context().newPage()
    // Throttling belongs to a single page, so each new one must be slowed down again before it
    // navigates.
    await slowPhone(page)
    times.push(await timeToUse(page, app.url, '我的网格'))
    await page.close()
  }
  console.log(`A start with a session and the code on the phone, until the tiles can be tapped: ${Math.round(median(times))} ms`)
})

test('long list', async ({ browser }) => {
  type Times = Awaited<ReturnType<typeof thereAndBack>>
  const lists = await Promise.all([20, 2000].map(async rows => {
    const page = await newPhone(browser)
    await new App(page).login('GridMember')
    await loadHouseholds(page, rows)
    return { page, times: [] as Times[] }
  }))
  for (let i = 0; i < 9; i++) for (const { page, times } of lists) times.push(await thereAndBack(page)) // in turns
  const compared = (what: keyof Times) => {
    // Each measure gets its own median over the nine rounds. Medians of 120 and 180 ms would give
    // `times` 1.5, the factor by which the long list is slower.
    const [short, long] = lists.map(({ times }) => Math.round(median(times.map(one => one[what])))) as [number, number]
    return { '20 rows': `${short} ms`, '2,000 rows': `${long} ms`, times: Number((long / short).toFixed(1)) }
  }
  console.log('From a list to a household and back, on a processor slowed down six times:')
  console.table({ tap: compared('tap'), 'way back': compared('back'), 'rows renewed': compared('renewed') })
  for (const { page } of lists) await page.context().close()
})

test('memory', async ({ browser }) => {
  const memory = await onNewPhone(browser, async page => {
    const devtools = await page.context().newCDPSession(page)
    const used = async () => {
      // Without a forced collection, garbage that merely hasn't been cleared yet would count as
      // memory in use.
      await devtools.send('HeapProfiler.collectGarbage')
      const { usedSize } = await devtools.send('Runtime.getHeapUsage')
      const { nodes } = await devtools.send('Memory.getDOMCounters')
      return { memory: kilobytes(usedSize), nodes }
    }
    await page.goto(app.url)
    const result: Record<string, object> = {}
    for (let opened = 1; opened <= 50; opened++) {
      await page.getByText('《用户协议》').first().click()
      await page.getByLabel('返回').filter({ visible: true }).click()
      // Ten rounds fill whatever is loaded once and kept. What grows between the tenth and the
      // fiftieth is what closed pages leave behind.
      if (opened === 10 || opened === 50) result[`after ${opened} pages`] = await used()
    }
    return result
  })
  console.log('Memory after opening and closing a page:')
  console.table(memory)
})
