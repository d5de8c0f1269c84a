import { expect, type App } from '../app'
import { button, buttonWith } from './screen'

/** Turns the wheel that is opening to the choice with this text or at this position, if one is given, and confirms. */
export async function turnWheel({ page }: App, choice?: string | number, title?: string) {
  const wheel = page.getByRole('dialog', { name: title }).filter({ has: page.locator('.van-picker') })
  if (typeof choice === 'string') await wheel.getByText(choice, { exact: true }).click()
  if (typeof choice === 'number') await wheel.locator('li').nth(choice).click()
  await button(wheel, '确定').click()
  await expect(wheel).toBeHidden()
}

/** Through a form's row, which then shows the choice. */
export async function choose(app: App, row: string, choice: string) {
  await buttonWith(app, row).click()
  await turnWheel(app, choice, row)
  await expect(buttonWith(app, row)).toContainText(choice)
}

/** Takes what the wheel of each of these rows begins with. */
export async function chooseAsOffered(app: App, ...rows: string[]) {
  for (const row of rows) {
    await buttonWith(app, row).click()
    await turnWheel(app)
  }
}

/** Through the chip of a filter. */
export async function pick(app: App, chip: string, choice: string | number) {
  await button(app, chip).click()
  await turnWheel(app, choice, chip)
}
