import { expect, type App } from './app'

export const chip = (app: App, label: string) => app.screen.getByRole('button', { name: label, exact: true })

/** Turns the wheel behind a chip to a choice: the one with this text, or at this position. */
export async function pick(app: App, label: string, choice: string | number) {
  await chip(app, label).click()
  const wheel = app.page.getByRole('dialog', { name: label })
  await (typeof choice === 'string' ? wheel.getByText(choice, { exact: true }) : wheel.locator('li').nth(choice)).click()
  await app.tap('确定')
  await expect(wheel).toBeHidden()
}

/** Keeps back the answers from this address; the function that is returned lets them go, and waits for the first. */
export async function holdAnswers({ page }: App, address: RegExp) {
  let letGo = () => {}
  const isFree = new Promise<void>(resolve => { letGo = resolve })
  await page.route(address, route => isFree.then(() => route.fallback()))
  return async () => {
    const answer = page.waitForResponse(address)
    letGo()
    await (await answer).finished()
    await page.evaluate(() => new Promise(drawn => requestAnimationFrame(() => requestAnimationFrame(drawn))))
  }
}
