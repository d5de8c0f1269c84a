import { test, type Page } from '@playwright/test'
import { build } from 'vite'
import { fileURLToPath } from 'node:url'
import { serve } from './serve'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const kilobytes = (bytes: number) => `${(bytes / 1024).toFixed(1)} KB`
const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!

/** What a first visit loads, compressed, until the network is quiet for the first time. */
async function weigh(page: Page, url: string) {
  const weight = { script: 0, stylesheet: 0, font: 0 }
  page.on('requestfinished', async request => {
    const kind = request.resourceType() as keyof typeof weight
    if (kind in weight) weight[kind] += (await request.sizes()).responseBodySize
  })
  await page.goto(url)
  await page.getByText('登录', { exact: true }).first().waitFor()
  await page.waitForTimeout(300)
  return weight
}

/** Milliseconds until a button "登录" stands on the screen and the processor is free, on a slow phone with a slow signal. */
async function timeToUse(page: Page, url: string) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false, latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8,
  })
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.addInitScript(() => {
    const isThere = () => [...document.querySelectorAll('button')].some(button => button.textContent?.includes('登录'))
    const look = () => {
      if (!isThere()) return void requestAnimationFrame(look)
      requestAnimationFrame(() => setTimeout(() => { (window as { usableAt?: number }).usableAt = performance.now() }))
    }
    look()
  })
  await page.goto(url)
  const usableAt = await page.waitForFunction(() => (window as { usableAt?: number }).usableAt)
  return await usableAt.jsonValue() as number
}

test('figures', async ({ browser }) => {
  await build({ logLevel: 'warn', build: { outDir: here('../dist/bench-app') } })
  await build({
    configFile: false, root: here('bare'), logLevel: 'warn', build: { outDir: here('../dist/bench-bare'), emptyOutDir: true },
  })
  const app = await serve(here('../dist/bench-app'))
  const bare = await serve(here('../dist/bench-bare'))
  const fresh = async <T>(use: (page: Page) => Promise<T>) => {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, serviceWorkers: 'block' })
    try {
      return await use(await context.newPage())
    } finally {
      await context.close()
    }
  }

  const rows: Record<string, Record<string, string>> = {}
  const times: Record<string, number[]> = { app: [], bare: [] }
  for (let i = 0; i < 7; i++) { // in turns, so that a busy machine slows down both
    times.app!.push(await fresh(page => timeToUse(page, app.url)))
    times.bare!.push(await fresh(page => timeToUse(page, bare.url)))
  }
  for (const [name, { url }] of Object.entries({ app, bare })) {
    const weight = await fresh(page => weigh(page, url))
    rows[name] = {
      script: kilobytes(weight.script), style: kilobytes(weight.stylesheet), fonts: kilobytes(weight.font),
      'usable after': `${Math.round(median(times[name]!))} ms`,
    }
  }
  console.log('The first screen, compressed, on a slow phone with a slow signal:')
  console.table(rows)

  const memory = await fresh(async page => {
    const devtools = await page.context().newCDPSession(page)
    const used = async () => {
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
      if (opened === 10 || opened === 50) result[`after ${opened} pages`] = await used()
    }
    return result
  })
  console.log('Memory after opening and closing a page:')
  console.table(memory)

  app.close()
  bare.close()
})
