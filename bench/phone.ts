import type { Page } from '@playwright/test'

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!

export async function slowProcessor(page: Page, rate: number) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate })
}

/** A slow phone with a slow signal. */
export async function slowPhone(page: Page) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false, latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8,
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
