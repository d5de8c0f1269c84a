import type { Page } from '@playwright/test'

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!

export async function slowProcessor(page: Page, rate: number) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate })
}

const LATENCY = 150 // ms
const DOWNLOAD = 1.6e6 / 8 // bytes a second

/** The slow signal as a server's `line`, for the service worker, which the browser's own throttling doesn't reach. */
export function slowLine() {
  const files = new Map<string, number>()
  let freeAt = 0
  function carry(path: string, bytes: number) {
    files.set(path, bytes)
    freeAt = Math.max(freeAt, Date.now() + LATENCY) + bytes / DOWNLOAD * 1000
    return freeAt - Date.now()
  }
  return { files, carry }
}

/** A slow phone with a slow signal. */
export async function slowPhone(page: Page) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false, latency: LATENCY, downloadThroughput: DOWNLOAD, uploadThroughput: 0.75e6 / 8,
  })
  await slowProcessor(page, 4)
}

/** Milliseconds from the start until a button with these words stands on the screen and the processor is free. */
export async function timeToUse(page: Page, url: string, words: string) {
  await page.addInitScript(words => {
    const isThere = () => [...document.querySelectorAll('button')].some(button => button.textContent?.includes(words))
    const look = () => {
      if (!isThere()) return void requestAnimationFrame(look)
      requestAnimationFrame(() => setTimeout(() => { (window as { usableAt?: number }).usableAt = performance.now() }))
    }
    look()
  }, words)
  await page.goto(url)
  const usableAt = await page.waitForFunction(() => (window as { usableAt?: number }).usableAt)
  return await usableAt.jsonValue() as number
}
