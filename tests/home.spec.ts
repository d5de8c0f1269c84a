/*
 * Checks the home page, the tab bar and the personal centre for users of different roles. A table
 * gives what to log in with and what must then be on screen, and a loop makes one test of each
 * row. The tests after it take single cases: other tabs, the badge, paging of the articles, and
 * recovery after lost or failed requests. They set up the bad network before the step that sends
 * the request, and lift it before they try again.
 */
import { expect, test, type App } from './app'
import { answerWith, holdAnswers, loseRequests, watchRequests } from './helpers/network'
import { isShown, tabBar } from './helpers/screen'

/**
 * Leaving out badge or menu is a claim too: the tab bar must then end in 工作台, and the centre must
 * have no menu buttons. Only opens skips its step when it is missing.
 */
interface Home {
  who: Parameters<App['login']>
  /**
   * In the order on screen, as toHaveText with an array wants just as many buttons, in the same
   * sequence.
   */
  tiles: string[]
  /** A tile, and the title of the page that it opens. */
  opens?: [tile: string, title: string]
  firstNews: 'news' | 'notices'
  second: [tab: string, title: string]
  badge?: string
  /** The rows of the personal centre, with their counts. */
  menu?: string[]
}

/**
 * Each who must differ from the others, since it becomes the test's title and Playwright refuses
 * two equal titles in a file.
 */
const homes: Home[] = [
  {
    who: ['GridMember'],
    tiles: ['我的网格', '数据核采', '志愿者任务', '拍一拍审核', '重点人员', '我的待办', '党员日志', '街道新闻'],
    opens: ['我的网格', '我的网格'], firstNews: 'news', second: ['日志', '重点人员遍访'], badge: '4',
    menu: ['我的待办4', '门店列表', '居民身份认证', '异常人员'],
  },
  {
    who: ['PartyMember'],
    tiles: ['服务居民', '我的日志', '民意汇总', '政策解读', '积分排名', '党员报表', '街道新闻', '评价管理 评价'],
    opens: ['服务居民', '我的管理'], firstNews: 'news', second: ['服务认领', '服务认领'], badge: '5',
    menu: ['我的待办5'],
  },
  {
    who: ['CommunitySecretary'],
    tiles: ['人户管理', '任务列表', '党员日志', '重点人员', '授权管理', '下沉党员', '街道动态'],
    opens: ['人户管理', '人户管理'], firstNews: 'news', second: ['统计', '管理员报表'], menu: ['异常人员'],
  },
  {
    who: ['AdminMember'],
    tiles: ['人户管理', '重点人员', '走访日志', '下沉党员', '任务列表', '街道动态'],
    opens: ['人户管理', '人户管理'], firstNews: 'news', second: ['统计', '管理员报表'], menu: ['异常人员'],
  },
  {
    who: ['PartyBranch'], tiles: ['支部列表', '支部动态', '支部工作', '更多服务'],
    opens: ['更多服务', '更多服务'], firstNews: 'notices', second: ['统计', '统计'], badge: '3',
    menu: ['我的待办3'],
  },
  {
    who: ['PartyCommittee'], tiles: ['党委列表', '党委动态', '党委工作', '街道新闻'],
    firstNews: 'notices', second: ['统计', '统计'],
  },
  {
    who: ['GeneralPartyBranch'], tiles: ['党总支列表', '党总支动态', '党总支工作', '街道新闻'],
    firstNews: 'notices', second: ['统计', '统计'],
  },
  {
    who: ['GridMember', 1],
    tiles: ['我的网格', '党员二维码', '志愿者任务', '拍一拍审核', '重点人员', '我的待办', '党员日志', '街道新闻'],
    firstNews: 'news', second: ['日志', '重点人员遍访'], badge: '4',
    menu: ['我的待办4', '门店列表', '移除人员列表', '居民身份认证', '异常人员'],
  },
  {
    who: ['AdminMember', 1],
    tiles: ['人户管理', '重点人员', '走访日志', '下沉党员', '任务列表', '街道动态', '授权管理', '应急管理'],
    firstNews: 'news', second: ['统计', '管理员报表'], menu: ['异常人员'],
  },
  {
    who: ['CommunitySecretary', 3],
    tiles: ['人户管理', '任务列表', '党员日志', '重点人员', '推送审核', '授权管理', '下沉党员', '街道动态'],
    firstNews: 'news', second: ['统计', '管理员报表'], menu: ['异常人员'],
  },
  {
    who: ['GridMember', 4],
    tiles: ['我的网格', '我的待办', '党员日志', '重点人员', '志愿者任务', '党员二维码', '拍一拍审核', '街道新闻'],
    opens: ['我的网格', '我的网格'], firstNews: 'notices', second: ['日志', '重点人员遍访'], badge: '4',
    menu: ['我的待办4', '门店列表', '移除人员列表', '居民身份认证', '异常人员'],
  },
  {
    who: ['PartyMember', 4],
    tiles: ['服务居民', '我的日志', '民意汇总', '政策解读', '评价管理 评价', '党员报表', '积分排名', '街道新闻'],
    firstNews: 'notices', second: ['服务认领', '服务认领'], badge: '5', menu: ['我的待办5'],
  },
  {
    who: ['AdminMember', 4],
    tiles: ['人户管理', '任务列表', '走访日志', '重点人员', '下沉党员', '应急管理', '街道动态', '暂无内容'],
    firstNews: 'notices', second: ['统计', '管理员报表'], menu: ['异常人员'],
  },
]

/**
 * Takes any list item on the screen, so the exact counts below hold only while the home page has
 * no other list.
 */
const articles = (app: App) => app.screen.getByRole('listitem')

for (const { who, tiles, opens, firstNews, second, badge, menu = [] } of homes) {
  // ['GridMember', 1] gives "GridMember in edition 1"; with the role alone there is nothing to
  // join, and the title is "GridMember".
  test(`${who.join(' in edition ')} at home`, async ({ app }) => {
    await app.login(...who)
    await isShown(app, '首页')
    await expect(app.screen.getByRole('navigation', { name: '服务' }).getByRole('button')).toHaveText(tiles)
    await expect(articles(app).first()).toContainText(firstNews === 'news' ? '党员志愿者走进独居老人家中' : '燃气安全入户检查')
    // Anchored at both ends, so a badge that should not be there fails as well. 日志 with badge 4
    // gives ^首页日志工作台4$, without a badge it would be ^首页日志工作台$.
    await expect(tabBar(app)).toHaveText(new RegExp(`^首页${second[0]}工作台${badge ?? ''}$`))

    if (opens) {
      await app.tap(opens[0])
      await isShown(app, opens[1])
      await app.pressBack()
    }
    // Looked for in the tab bar only, because a word like 日志 is also part of tiles such as 党员日志.
    await tabBar(app).getByText(second[0]).click()
    await isShown(app, second[1])
    await app.tap('工作台')
    await isShown(app, '个人中心')
    await expect(app.screen.getByRole('navigation', { name: '菜单' }).getByRole('button')).toHaveText(menu)
  })
}

// Both users log in within one test, so tabs left over from the first would show up for the
// second.
test('who controls a risk area has two tabs; the next user has three again', async ({ app }) => {
  await app.login('ControlResponsiblePerson')
  await isShown(app, '中高地区管控')
  await expect(tabBar(app).getByRole('button')).toHaveText(['应急管理责任岗', '工作台'])
  await app.tap('工作台')
  await app.tap('退出登录')
  await app.tap('确认')
  await app.login('CommunitySecretary')
  await expect(tabBar(app).getByRole('button')).toHaveText(['首页', '统计', '工作台'])
})

test('data collection waits for its release', async ({ app }) => {
  await app.login('GridMember')
  await app.tap('数据核采')
  await app.isTold('敬请期待')
  await isShown(app, '首页')
})

test('the badge follows the count, and is gone for the next user', async ({ app }) => {
  await loseRequests(app, /\/partybranch\?/) // a bad signal just after the login
  await app.login('PartyBranch')
  await app.isTold('未找到支部信息!')
  await app.page.unrouteAll()
  await app.pullDown()
  await expect(tabBar(app)).toContainText('工作台3')

  await answerWith(app, '**/incompletestatistics*', 0)
  await app.pullDown()
  // The whole text is compared, so a badge reading 0 would fail here.
  await expect(tabBar(app)).toHaveText('首页统计工作台')
  // Takes over from the 0 set for the same address. The count must appear in full, not shortened
  // to something like 99+.
  await answerWith(app, '**/incompletestatistics*', 120)
  await app.pullDown()
  await expect(tabBar(app)).toContainText('工作台120')

  await app.tap('工作台')
  await app.tap('退出登录')
  await app.tap('确认')
  await app.login('PartyCommittee')
  await expect(tabBar(app)).toHaveText('首页统计工作台')
})

test('a slow answer neither skips nor repeats articles, nor lands under the other tab', async ({ app }) => {
  await app.login('PartyCommittee')
  const toEnd = () => articles(app).last().scrollIntoViewIfNeeded()
  // The & after the digit keeps Page=20 out, and first pages are not recorded.
  const asked = watchRequests(app, /Page=[23]&/)
  const { reached, letGo } = await holdAnswers(app, /Page=2&/)

  await expect(articles(app)).toHaveCount(10)
  await toEnd()
  await reached
  // Leaves the end of the list and comes back while page 2 is still awaited, which must not ask
  // for it a second time.
  await articles(app).first().scrollIntoViewIfNeeded()
  await toEnd()
  await app.tap('社区新闻') // while the second page of the notices is on its way
  await expect(articles(app).first()).toContainText('党员志愿者')
  await letGo()
  // The ten are still the news: the late page belongs to the notices and shows only after the
  // return to them, as 10 + 10 = 20, then 23 with the last three.
  await expect(articles(app)).toHaveCount(10)
  await app.tap('通知公告')
  await expect(articles(app)).toHaveCount(20)
  await toEnd()
  await expect(articles(app)).toHaveCount(23)
  await expect(app.screen).toContainText('─── 已显示全部内容 ───')

  expect(asked.map(url => /Page=\d/.exec(url)![0])).toEqual(['Page=2', 'Page=3'])
  // The count alone would not notice one article standing in twice for another; 23 different texts
  // do.
  expect(new Set(await articles(app).allTextContents()).size).toBe(23)
})

test('without the CMS the work goes on, and its articles come when it is back', async ({ app }) => {
  // The body is HTML, not JSON, so the app must also cope with an error answer that it can't
  // parse.
  await app.page.route('**/public/channel', answer => answer.fulfill({ status: 502, body: '<h1>Bad gateway</h1>' }))
  await app.login('CommunitySecretary')
  await app.isTold('获取栏目失败,请重试!')
  await app.tap('人户管理')
  await isShown(app, '人户管理')
  await app.pressBack()
  await app.page.unrouteAll()
  await app.tap('重新加载')
  await expect(articles(app)).toHaveCount(10)
})

test('what a bad line has kept from home and centre comes with a pull-down', async ({ app }) => {
  await loseRequests(app, /\/(ranking|publicopiniondemands\/list\?.*|performanceappraisalcycle|content\/11\?.*)$/)
  await app.login('PartyMember')
  // Waits for the articles first, as the check that something is absent would pass at once on a
  // page still empty.
  await expect(articles(app).first()).toBeVisible()
  await expect(app.screen).not.toContainText('美好社区')
  // The tile stays, with nothing between 第 and 名 where the rank will stand.
  await expect(app.screen).toContainText('全市下沉积分排名 第名')
  await app.tap('工作台')
  await expect(app.screen.getByRole('heading', { name: '工作足迹' })).toHaveText('工作足迹')

  await app.page.unrouteAll()
  await app.pullDown()
  await expect(app.screen.getByRole('heading', { name: '工作足迹' })).toHaveText(/^\d{4}年\d\d月.*工作足迹$/)
  await app.tap('首页')
  // Watches from here on, so the requests lost earlier don't count. Two pull-downs follow, and
  // only the first may ask for these two addresses.
  const asked = watchRequests(app, /\/(ranking|content\/11\?.*)$/)
  await app.pullDown()
  await expect(app.screen).toContainText(/全市下沉积分排名 第\d+名/)
  await expect(app.screen).toContainText('美好社区')
  await expect(app.screen.getByRole('button', { name: '评价管理' })).toContainText('评价管理 评价')
  await app.pullDown()
  expect(asked).toHaveLength(2) // once each: what is there is not asked for again
})

test('a second tab whose code could not be loaded says so, and is tried again', async ({ app }) => {
  // The star covers the part of the name that may change with a build. The same pattern is needed
  // again to lift the block.
  const code = '**/assets/logs-*.js'
  await loseRequests(app, code)
  await app.login('GridMember')
  await tabBar(app).getByText('日志').click()
  await expect(app.screen).toContainText('很抱歉，加载失败')
  await app.page.unroute(code)
  await app.tap('重新加载')
  await expect(app.screen).toContainText(/\d{4}年\d+月/)
})
