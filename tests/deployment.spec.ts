// A new build comes to the server while phones have the old one. These tests build, and serve, for themselves.
import type { Page } from '@playwright/test'
import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import civora from '../package.json' with { type: 'json' }
import { App, expect, phoneOf, test as base } from './app'
import { dialog } from './helpers/screen'
import { serve, type Server } from './helpers/server'

/**
 * Vite runs in a process of its own, by a path relative to the working directory, so the tests
 * must start from the project's root. The given variables come last and win over inherited ones. A
 * build that exits with an error rejects, and the message carries what it wrote to stderr.
 */
const build = (outDir: string, env: Record<string, string>) => promisify(execFile)(
  process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--mode', 'demo', '--base', '/app/', '--outDir', outDir, '--bypass-lock'],
  { env: { ...process.env, ...env } })

/**
 * A function, because `base.info()` throws unless a test, hook or fixture is running. The
 * project's output folder is the same for all its tests, so they find what `beforeAll` built.
 */
const folderOf = (name: string) => `${base.info().project.outputDir}/builds/${name}`

const test = base.extend<{ server: Server }>({
  // Each test gets its own server, which starts on the old build, so a test that sets
  // `server.folder` doesn't affect the next. The cookie is set before the first page opens, so the
  // first request already carries it.
  server: async ({ context }, use, info) => {
    const server = await serve(folderOf('old'))
    await context.addCookies([{ name: 'world', value: info.testId, url: server.url }])
    await use(server)
    server.close()
  },
})

test.describe.configure({ mode: 'default' }) // one after the other: they share the builds
// Both lie under a path; their first screens name different communities, and the old one has the collectors' map.
test.beforeAll(() => Promise.all([
  build(`${folderOf('old')}/app`, { VITE_VERSION: `v${civora.version}-test` }),
  build(`${folderOf('new')}/app`, { VITE_COMMUNITIES: '[{"name":"新社区","baseUrl":"","prefix":"/qingchuan"}]' }),
]))

const firstCommunity = (page: Page) => page.locator('.communities button').first()

test.describe('with the app on the phone', () => {
  test.use({ serviceWorkers: 'allow' })

  async function install(page: Page, { url }: Server) {
    await page.goto(`${url}/app/`)
    await page.evaluate(() => navigator.serviceWorker.ready)
    await page.reload()
    await expect(firstCommunity(page)).toHaveText('晴川社区')
  }

  async function deploy(page: Page, server: Server) {
    server.folder = folderOf('new')
    // Runs in the browser, so it can use nothing from the test's scope. `waiting` is set only when
    // the new worker has finished installing, which can be after `update()` settles, hence the
    // poll.
    const hasArrived = async () => !!(await (await navigator.serviceWorker.ready).update()).waiting
    await expect.poll(() => page.evaluate(hasArrived)).toBe(true)
  }

  test('a new build takes over at a reload, but not while another tab uses the old one', async ({ app, context, server }) => {
    await install(app.page, server)
    const other = new App(await context.newPage())
    await other.page.goto(`${server.url}/app/`)
    await other.fill('手机号', '138')
    await deploy(app.page, server)

    await app.page.reload()
    await expect(firstCommunity(app.page)).toHaveText('晴川社区')
    // A reload of this tab too would have lost the typed digits.
    await expect(other.screen.getByLabel('手机号')).toHaveValue('138')
    await other.tap('其他城市')
    await expect(other.screen).toContainText('Amberton市')

    await other.page.close()
    await app.page.reload()
    await expect(firstCommunity(app.page)).toHaveText('新社区')
  })

  test('for the map, which is not kept, one new start brings the new build, once other tabs are closed', async ({ app, server }) => {
    await install(app.page, server)
    await app.logIn(phoneOf('GridMember', 2))
    await app.tap('数据核采')
    await app.tap('核采任务')
    const other = new App(await app.page.context().newPage())
    await other.page.goto(`${server.url}/app/`)
    await expect(other.screen).toContainText('我的网格')
    // Unlike `deploy`, this doesn't ask the browser for an update, so the running page meets the
    // new build only when it needs something from the server.
    server.folder = folderOf('new')

    await app.tap('开始核采')
    await expect(dialog(app)).toContainText('应用已更新')
    await app.tap('重新打开')
    await app.isTold('请先关闭本应用的其他窗口')
    await other.page.close()
    await app.tap('开始核采')
    await expect(dialog(app)).toContainText('应用已更新')
    await app.tap('重新打开')
    await app.tap('工作台')
    // The old build's version ends in "-test", so a digit at the end can't come from it.
    await expect(app.screen.getByText('应用版本')).toHaveText(/\d$/)
  })

  test('under a path it has its icons, and starts without a network', async ({ app, context, server, request }) => {
    await install(app.page, server)
    const manifest = await request.get(await app.page.locator('link[rel=manifest]').evaluate(link => (link as HTMLLinkElement).href))
    // An icon's `src` is relative to the manifest, not to the page, so it is resolved against the
    // manifest's own address. `request` goes past the page's service worker: the server itself
    // must have the files.
    for (const { src } of (await manifest.json() as { icons: { src: string }[] }).icons) {
      await expect(await request.get(new URL(src, manifest.url()).href)).toBeOK()
    }
    await context.setOffline(true)
    await app.page.goto(`${server.url}/app/?from=message`)
    await app.tap('重新登录')
    await app.tap('其他城市')
    await expect(app.screen).toContainText('Amberton市')
  })
})

test('without the app on the phone, a page whose code is gone offers a new start', async ({ app, server }) => {
  await app.page.goto(`${server.url}/app/`)
  await app.logIn(phoneOf('GridMember', 2))
  await expect(app.screen).toContainText('我的网格')
  server.folder = folderOf('new')
  await app.tap('我的网格')
  await expect(dialog(app)).toContainText('应用已更新')
  // The wait for `load` must begin before the tap, or a quick reload could be over before anyone
  // listens.
  await Promise.all([app.page.waitForEvent('load'), app.tap('重新打开')])
  await app.tap('我的网格')
  await expect(app.screen.getByRole('article')).toHaveCount(10)
})

test('a mistake in the communities ends the build, and is named', async () => {
  // In turn: a key without quotes, which is not JSON; a list without entries; an entry without the
  // `baseUrl` that the good one in `beforeAll` has.
  for (const json of ['[{name: "晴川社区"}]', '[]', '[{"name":"晴川社区","prefix":"/qingchuan"}]']) {
    await expect(build(folderOf('wrong'), { VITE_COMMUNITIES: json })).rejects.toThrow('VITE_COMMUNITIES')
  }
})
