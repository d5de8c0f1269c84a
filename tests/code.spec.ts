import type { Route } from '@playwright/test'
import { expect, test, type App } from './app'

const troubles: Record<string, (route: Route) => unknown> = {
  'is lost': route => route.abort(),
  'is answered by a Wi-Fi login': route => route.fulfill({ contentType: 'text/html', body: '<h1>请先登录</h1>' }),
  'never comes': () => {},
}

async function openHouseholds(app: App) {
  await app.login('GridMember')
  await app.tap('我的网格')
  await expect(app.screen.getByRole('article')).toHaveCount(10)
}

for (const [file, trouble] of [
  ['PickerSheet-*.js', 'is lost'],
  ['PickerSheet-*.js', 'is answered by a Wi-Fi login'],
  ['PickerSheet-*.js', 'never comes'],
  ['PickerSheet-*.css', 'is lost'],
  ['DialogFrame-*.js', 'is lost'], // needed by the picker, and shared with others
] as const) {
  test(`a picker whose ${file} ${trouble} opens at the next tap, and what was typed stays`, async ({ app }) => {
    let isDown = true
    await app.page.route(`**/assets/${file}`, route => isDown ? troubles[trouble]!(route) : route.fallback())
    await openHouseholds(app)
    await app.fill('请输入姓名', '罗')
    await app.tap('搜索方式')
    await expect(() => app.isTold('加载失败,请重试!')).toPass()

    isDown = false
    await app.tap('搜索方式')
    await expect(app.page.locator('.van-picker__columns')).toHaveCSS('display', 'flex')
    await app.tap('取消')
    await expect(app.screen.getByRole('searchbox')).toHaveValue('罗')
  })
}

test('a page whose code is lost opens at the next tap', async ({ app }) => {
  await app.login('GridMember')
  await app.page.route('**/assets/HouseholdListPage-*.js', route => route.abort(), { times: 1 })
  await app.tap('我的网格')
  await app.isTold('页面加载失败,请重试!')
  await app.tap('我的网格')
  await expect(app.screen.getByRole('article')).toHaveCount(10)
})

test('pickers come unasked, and open when the signal has gone', async ({ app, context }) => {
  await openHouseholds(app)
  await app.page.waitForFunction(() => performance.getEntriesByType('resource')
    .filter(({ name }) => /PickerSheet-.*\.(js|css)$/.test(name)).length === 4) // each fetched, then added to the page
  await context.setOffline(true)
  await app.tap('搜索方式')
  await app.tap('地址')
  await expect(app.page.getByRole('dialog').locator('[aria-current=true]')).toHaveText('地址')
})
