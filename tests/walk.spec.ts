// Every way in, of every role in every edition: a row missing from a table of routes or rights shows here.
import type { Locator } from '@playwright/test'
import type { RoleTag } from '../src/api/session'
import { tabs } from '../src/pages/home/tabs'
import { expect, test, type App } from './app'
import { tabBar } from './helpers/screen'

/** Collects what no person should meet; asking for it waits until all requests are answered. */
function watchFaults({ page }: App) {
  const faults: string[] = []
  // Holds the request objects themselves, so two requests to the same address count as two.
  const underWay = new Set<unknown>()
  page.on('pageerror', error => faults.push(error.message))
  page.on('request', request => underWay.add(request))
  page.on('requestfinished', request => underWay.delete(request))
  page.on('requestfailed', request => underWay.delete(request))
  page.on('response', answer => { if (answer.status() >= 400) faults.push(`${answer.status()} ${answer.url()}`) })
  // The closure hands out the one growing list, which is not emptied: a fault from an earlier page
  // makes the next check fail too.
  return async () => {
    await expect.poll(() => underWay.size).toBe(0)
    return faults
  }
}

/**
 * Goes depth first: `look` checks a page and follows each open button on it, `follow` looks at the
 * page behind and comes back. Each step must end on the heading it began with, since the locators
 * from `all()` go by position and would otherwise seek their button on another page.
 */
async function walk(app: App) {
  const faults = watchFaults(app)
  const title = app.screen.getByRole('heading', { level: 1 })

  async function look(name: string) {
    await expect(app.screen.getByRole('status', { name: '加载中' }), name).toHaveCount(0)
    expect(await faults(), name).toEqual([])
    await expect(app.screen.getByText(/敬请期待|重新加载/), name).toHaveCount(0)
    const ways = app.screen.getByRole('navigation', { name: /服务|菜单/ }).getByRole('button', { disabled: false })
    for (const way of await ways.all()) await follow(way)
  }

  async function follow(way: Locator) {
    const [from, name] = [await title.innerText(), await way.innerText()]
    await way.click()
    // Needed before `look`: until the heading changes, the old page could pass for the new one.
    await expect(title, name).not.toHaveText(from)
    await look(name)
    await app.pressBack()
    await expect(title).toHaveText(from)
  }

  // `all()` does not wait, and an empty tab bar would pass without a single tab being opened.
  await expect(app.screen.getByRole('button').first()).toBeVisible()
  for (const tab of await tabBar(app).getByRole('button').all()) {
    await tab.click()
    await expect(tab).toHaveAttribute('aria-current', 'page')
    await look(await tab.innerText())
  }
}

for (const edition of [1, 2, 3, 4] as const) {
  for (const role of Object.keys(tabs) as RoleTag[]) {
    test(`${role} of edition ${edition} reaches every tab, tile and row of the centre`, { tag: '@testBuild' }, async ({ app }) => {
      await app.login(role, edition)
      await walk(app)
    })
  }
}
