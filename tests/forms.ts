import { expect, type App } from './app'

/** Turns the wheel of a row to one of its choices. */
export async function choose(app: App, row: string, choice: string) {
  await app.screen.getByRole('button', { name: row }).click()
  const wheel = app.page.getByRole('dialog', { name: row })
  await wheel.getByText(choice, { exact: true }).click()
  await app.tap('确定')
  await expect(wheel).toBeHidden()
  await expect(app.screen.getByRole('button', { name: row })).toContainText(choice)
}

/** Takes the day or the time that each of these rows begins with. */
export async function pickAsOffered(app: App, ...rows: string[]) {
  const wheel = app.page.getByRole('dialog')
  for (const row of rows) {
    await app.screen.getByRole('button', { name: row }).click()
    await wheel.getByRole('button', { name: '确定', exact: true }).click()
    await expect(wheel).toBeHidden()
  }
}

/** The bodies of all writes to this address. */
export function watchWrites(app: App, address: RegExp) {
  const sent: Record<string, unknown>[] = []
  app.page.on('request', request => {
    if (request.method() !== 'GET' && address.test(request.url())) sent.push(request.postDataJSON() as Record<string, unknown>)
  })
  return sent
}

/** Two taps, the second before the first has done anything. */
export const tapTwice = (app: App, button: string) =>
  app.screen.getByRole('button', { name: button, exact: true }).evaluate((it: HTMLElement) => { it.click(); it.click() })
