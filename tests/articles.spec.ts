/*
 * Opens lists of articles and the articles in them, and checks what a reader sees, also when the
 * server fails or sends strange content. Locators are built from words on the screen and searched
 * anew at each use, so the same helper serves before and after a change. readAndReturn holds the
 * round trip that several tests share: list, article, back to the same place. Where an answer is
 * replaced, the route is set before the tap that asks for it.
 */
import { expect, test, type App } from './app'
import { loseRequests } from './helpers/network'
import { isShown } from './helpers/screen'

const rows = (app: App) => app.screen.getByRole('listitem')
const row = (app: App, words: string) => rows(app).filter({ hasText: words }).getByRole('button')
const article = (app: App) => app.screen.getByRole('article')
/**
 * Reads the number once, without waiting for it to change, so a caller that expects a new one has
 * to poll. A shortened "9999+" would give NaN.
 */
const readersOf = async (app: App, words: string) => Number(await row(app, words).getByLabel('次浏览').textContent())

/**
 * The tile 街道新闻 opens a page with another title, 街道动态; the policies keep theirs.
 */
async function openList(app: App, tile: '政策解读' | '街道新闻') {
  await app.tap(tile)
  await isShown(app, tile === '政策解读' ? tile : '街道动态')
}

/** The CMS gives out its articles with these fields changed. */
const rewriteArticles = (app: App, fields: object) => app.page.route('**/content/detail?*', async route =>
  route.fulfill({ json: { ...await (await route.fetch()).json(), ...fields } }))

/** Reads an article far down in the list that is shown, and comes back. */
async function readAndReturn(app: App, words: string, readerTitle: string) {
  const before = await readersOf(app, words)
  const count = await rows(app).count()
  await row(app, words).evaluate(row => row.scrollIntoView({ block: 'center' }))
  // A trial click scrolls and waits until the row is at rest, but doesn't press. Without it the
  // real click could still move the list after its place was measured.
  await row(app, words).click({ trial: true })
  const place = await row(app, words).boundingBox()

  await row(app, words).click()
  await isShown(app, readerTitle)
  await expect(article(app).getByRole('heading').first()).toContainText(words)
  // The article counts this visit already: a row that showed 41 readers leads to 阅读：42.
  await expect(article(app)).toContainText(new RegExp(`时间：\\d{4}-\\d\\d-\\d\\d \\d\\d:\\d\\d:\\d\\d阅读：${before + 1}`))
  // A picture that failed to load has a natural width of 0, so this shows that it really arrived.
  await expect(article(app).locator('img').first()).toHaveJSProperty('naturalWidth', 800)

  await app.pressBack()
  await expect.poll(() => readersOf(app, words)).toBe(before + 1)
  await expect(rows(app)).toHaveCount(count)
  // Compared only after the polls above, as this check isn't repeated. An equal box means that the
  // list has kept its scroll position.
  expect(await row(app, words).boundingBox()).toEqual(place)
}

async function scrollToEnd(app: App, count: number) {
  await expect(rows(app)).toHaveCount(10)
  // Each try scrolls to the last row there is by then, so the list can grow in several steps, as
  // from 10 to 23.
  await expect.poll(async () => {
    await rows(app).last().evaluate(row => row.scrollIntoView())
    return rows(app).count()
  }).toBe(count)
}

test('a party branch reads a notice of its feed, and finds the list as it was, with one reader more', async ({ app }) => {
  const code: Promise<string>[] = []
  // Keeps promises, as the listener can't wait for the texts; a body that can't be read any more
  // counts as empty.
  app.page.on('response', answer => { if (answer.url().endsWith('.js')) code.push(answer.text().catch(() => '')) })
  const hasCleaner = async () => (await Promise.all(code)).some(text => text.includes('afterSanitizeAttributes'))

  await app.login('PartyBranch')
  await scrollToEnd(app, 23)
  // The cleaner's code must not be loaded for the list alone, only once an article is opened. Its
  // hook name tells that it is there.
  expect(await hasCleaner()).toBe(false)
  await readAndReturn(app, '残疾人证换发', '通知公告')
  expect(await hasCleaner()).toBe(true)
})

test('policies grow to their end, and are renewed in their place', async ({ app }) => {
  await app.login('PartyMember')
  await openList(app, '政策解读')
  await scrollToEnd(app, 12)
  await expect(app.screen).toContainText('─── 已显示全部内容 ───')
  await readAndReturn(app, '城市养犬', '社区动态')
})

test("the street office's two tabs read from its own system, and each keeps its rows", async ({ app }) => {
  await app.login('GridMember')
  await openList(app, '街道新闻')
  await expect(rows(app).first().locator('img')).toHaveAttribute('src', /\/jdbcms\/image\/commoncms\/article-\d+\.jpg$/)
  await scrollToEnd(app, 12)
  await readAndReturn(app, '读书分享会', '街道新闻')

  await app.tap('街道公告')
  await expect(rows(app)).toHaveCount(5)
  await expect(app.screen.getByText('─── 已显示全部内容', { exact: true })).toBeVisible()
  await readAndReturn(app, '公益性岗位', '街道公告')
  await app.tap('街道新闻')
  // Still all 12 rows and not the first 10, so changing tabs didn't start the list again.
  await expect(rows(app)).toHaveCount(12)
})

test('rows shorten long titles and large numbers, and only the web is linked to', async ({ app }) => {
  await app.login('PartyMember')
  await app.page.route('**/public/content/14?*', route => route.fulfill({
    json: {
      count: 3,
      data: [
        { id: 1, title: '𠮷'.repeat(22), hits: 9999, linkUrl: 'javascript:alert(1)' },
        { id: 2, title: '𠮷'.repeat(23), hits: 10000, imagePath: null },
        { id: 3, title: null, imagePath: [null] },
      ],
    },
  }))
  await openList(app, '政策解读')
  // The brackets are needed: without the u flag, {22} would repeat only the second half of the
  // character. A row without a title and readers is expected to be empty, not to say "null".
  await expect(rows(app)).toHaveText([/^(𠮷){22}\s*9999$/, /^(𠮷){22}\.\.\.\s*9999\+$/, ''])
  // The first row's link is a javascript: address, so the reader has to open instead.
  await rows(app).first().click()
  await isShown(app, '社区动态')
})

/**
 * What a linked article opens in each edition, outside page or reader, and how many films an
 * article shows that has one.
 */
const editions = [
  { edition: 1, policy: 'reader', street: 'link', films: 1 },
  { edition: 2, policy: 'link', street: 'link', films: 1 },
  { edition: 3, policy: 'link', street: 'link', films: 1 },
  { edition: 4, policy: 'reader', street: 'reader', films: 0 },
] as const

for (const { edition, policy, street, films } of editions) {
  test(`edition ${edition}: a linked policy opens the ${policy}, street news the ${street}; ${films} film`, async ({ app }) => {
    await app.login('PartyMember', edition)
    const lists = [
      { tile: '政策解读', linked: '生育保险', opens: policy, filmed: '加装电梯', folder: '' },
      { tile: '街道新闻', linked: '技能比赛', opens: street, filmed: '工作推进会', folder: '/jdbcms' },
    ] as const

    for (const { tile, linked, opens, filmed, folder } of lists) {
      await openList(app, tile)
      if (opens === 'link') {
        // The wait begins before the click, or the new page could open unnoticed.
        const [outside] = await Promise.all([app.page.context().waitForEvent('page'), row(app, linked).click()])
        await expect(outside).toHaveURL(/\/jiedao\/notices$/)
        await outside.close()
      } else {
        await row(app, linked).click()
        await expect(article(app)).toContainText(linked)
        await app.pressBack()
      }

      await row(app, filmed).click()
      await expect(article(app)).toContainText(filmed)
      const film = article(app).locator('video')
      await expect(film).toHaveCount(films)
      if (films) {
        await expect(film).toHaveAttribute('src', new URL(`${folder}/image/commoncms/film.mp4`, app.page.url()).href)
        // The duration is NaN until the film's data has come, which fails the comparison and keeps
        // the poll going.
        await expect.poll(() => film.evaluate((film: HTMLVideoElement) => film.duration)).toBeGreaterThan(0)
      }
      await app.pressBack()
      // The list has to be back before the next step back, which leaves it for the page with the
      // tiles.
      await expect(row(app, filmed)).toBeVisible()
      await app.pressBack()
    }
  })
}

test('channels that failed come with a retry, and with the next pull-down', async ({ app }) => {
  await app.login('PartyMember')
  await expect(rows(app)).toHaveCount(10)
  // Functions, so that each retry runs only when its round has come to it.
  const ways = [['政策解读', () => app.tap('重新加载')], ['街道新闻', () => app.pullDown()]] as const
  for (const [tile, askAgain] of ways) {
    await loseRequests(app, '**/public/channel')
    await openList(app, tile)
    await app.isTold('获取栏目失败,请重试!')
    // Without this the retry would be lost like the first request.
    await app.page.unrouteAll()
    await askAgain()
    await expect(rows(app)).toHaveCount(10)
    await app.pressBack()
  }
})

test("the street office's token is asked for when it is needed: after one was lost, and after one was refused", async ({ app }) => {
  const TOKEN = '**/jdbcms/api/public/token'
  await loseRequests(app, TOKEN)
  await app.login('PartyMember')
  await openList(app, '街道新闻')
  await expect(app.screen).toContainText('很抱歉，加载失败')
  await app.page.route(TOKEN, route => route.fulfill({ body: 'j-expired' }))
  // Set up before the tap and awaited after it, so that a quick answer isn't missed.
  const refused = app.page.waitForResponse(/jdbcms.*channel/)
  await app.tap('重新加载')
  expect((await refused).request().headers().token).toBe('j-expired')
  await app.page.unroute(TOKEN)
  // With the route gone the server gives a real token, but the app gets it only if it asks again
  // instead of keeping the refused one.
  await app.tap('重新加载')
  await expect(rows(app)).toHaveCount(10)
})

test('an article that failed is asked for again, and is shown even without id, title and readers', async ({ app }) => {
  await app.login('GridMember')
  // The status is 200, so the failure shows only when the body is read as JSON.
  await app.page.route('**/content/detail?*', route => route.fulfill({ contentType: 'text/html', body: '<h1>Wi-Fi</h1>' }))
  await row(app, '独居老人').click()
  await isShown(app, '社区新闻')
  await expect(app.screen).toContainText('很抱歉，加载失败')

  // Playwright tries the newest route first, so this one takes over from the HTML answer. JSON
  // leaves out undefined fields, so the id is missing altogether, while hits comes as null and is
  // shown as 0.
  await rewriteArticles(app, { id: undefined, title: '', hits: null, videoFilePath: null })
  await app.tap('重新加载')
  await expect(article(app)).toContainText('阅读：0清晨七点半')
})

/**
 * Backticks, because the script also stands inside attributes with double quotes.
 */
const harm = 'document.title = `harmed`'
/**
 * Three kinds of trouble in one article: code and links that would act, styles and roles that
 * would cover or capture the app, and content too wide for a phone. A double backslash here is a
 * single one in the article, as in on\error.
 */
const hostile = `
  <script>${harm}</script><img src="/nowhere" onerror="${harm}"><svg onload="${harm}"></svg>
  <img src="/nowhere" on\\error="${harm}"><scr\\ipt>${harm}</scr\\ipt>
  <a href="javascript:${harm}">点我</a> <a href="/jiedao/notices">外链</a>
  <iframe src="/jiedao"></iframe><object data="/jiedao"></object><meta http-equiv="refresh" content="0;url=/jiedao">
  <form action="/jiedao"><input name="password"><button>登录</button></form>
  <style>.bar { display: none }</style>
  <div class="launch" style="position: fixed; inset: 0; z-index: 9999; width: 3000px; background: red">盖住</div>
  <div role="dialog" aria-modal="true" tabindex="1">困住</div>${'<blockquote><ul><li>'.repeat(15)}深${'</ul></blockquote>'.repeat(15)}
  <p style="font-size: 9px; white-space: nowrap; text-indent: -999px">${'w'.repeat(200)}</p>
  <pre>${'长'.repeat(200)}</pre><nobr><font size="7">${'宽'.repeat(60)}</font></nobr>
  <p><img alt="宽图" width="3000" height="20" srcset="/nowhere 1x" src=\\"http://editor/a/b/2021/x.png\\"></p>
  <table width="3000"><tr>${'<td nowrap>一列数据</td>'.repeat(10)}</tr></table>`

test('a hostile and ugly article stays inert and inside the page', async ({ app }) => {
  await app.page.setViewportSize({ width: 320, height: 640 })
  await app.login('GridMember')
  await rewriteArticles(app, { title: `<b>${'W'.repeat(60)}`, content: hostile })
  await row(app, '独居老人').click()
  await expect(article(app).getByRole('heading')).toContainText('<b>WWW')

  // A dialog role left in the article would draw tap into that element, and the link wouldn't be
  // found.
  await app.tap('点我')
  await app.tap('外链')
  const acting = 'script, svg, iframe, object, meta, form, input, button, style, [href], [onerror], [role], [tabindex]'
  await expect(article(app).locator(acting)).toHaveCount(0)

  const picture = article(app).getByAltText('宽图')
  await expect(picture).toHaveJSProperty('currentSrc', new URL('/image/commoncms/2021/x.png', app.page.url()).href)
  // The article asks for 3000 by 20. On a screen of 320 the picture gets 288, which leaves 32 for
  // the margins, and a height in proportion instead of the 20.
  await expect.poll(() => picture.boundingBox()).toMatchObject({ width: 288, height: 180 })

  await app.page.addStyleTag({ content: 'html { font-size: 150% }' })
  // The root size is now 150% of the usual 16px, so 24px shows that the text follows the reader's
  // setting and not the 9px of the article.
  await expect(article(app).getByText(/^w+$/)).toHaveCSS('font-size', '24px')
  // Lists each element whose content is wider than itself, with one pixel allowed for rounding.
  // Inline elements have a clientWidth of 0 and are passed over. Only the box around the table may
  // appear, since it scrolls by itself.
  const tooWide = await article(app).evaluate(article => [article, ...article.querySelectorAll('*')]
    .filter(one => one.scrollWidth > one.clientWidth + 1 && one.clientWidth)
    .map(one => `${one.firstElementChild?.localName} in ${getComputedStyle(one).overflowX}`))
  expect(tooWide).toEqual(['table in auto'])

  await app.tap('返回')
  await isShown(app, '首页')
  // Comes last, so that the scripts have had the whole test to change the title.
  expect(await app.page.title()).not.toBe('harmed')
})

test('words can be read whatever their colours were, and what the editor hid stays hidden', async ({ app }) => {
  await app.login('GridMember')
  await rewriteArticles(app, {
    content: `<p>平常</p><p style="color: red; background: yellow">强调</p><p style="background: black">黑底</p>
      <section style="background: linear-gradient(red, maroon)"><p style="color: #fff">白字</p><font color="white">旧白字</font></section>
      <img alt="计数" src="/nowhere" style="display: none">`,
  })
  await row(app, '独居老人').click()
  const words = (text: string) => article(app).getByText(text, { exact: true })
  // The plain paragraph gives the colour to compare with, so the test holds whatever colour the
  // app uses for text.
  const ink = await words('平常').evaluate(plain => getComputedStyle(plain).color)
  await expect(words('白字')).toHaveCSS('color', ink)
  await expect(words('旧白字')).toHaveCSS('color', ink)
  // Fully transparent: the black ground is gone, while red on yellow below keeps both its colours.
  await expect(words('黑底')).toHaveCSS('background-color', 'rgba(0, 0, 0, 0)')
  await expect(words('强调')).toHaveCSS('color', 'rgb(255, 0, 0)')
  await expect(words('强调')).toHaveCSS('background-color', 'rgb(255, 255, 0)')
  await expect(article(app).getByAltText('计数')).toBeHidden()
})

test('a paragraph pasted from a document keeps its words', async ({ app }) => {
  await app.login('GridMember')
  // The words stand between two comments, which must go without taking them along. The escaped img
  // has to stay text and not become a picture.
  await rewriteArticles(app, { content: '<p><!--[if !supportLists]-->月收入&lt;3000元的家庭<!--[endif]--></p><p><!---->&lt;img src=x></p>' })
  await row(app, '独居老人').click()
  await expect(article(app)).toContainText('月收入<3000元的家庭<img src=x>')
})

test('a script that got past the cleaner would not run either', async ({ app }) => {
  await app.start()
  const outcome = await app.page.evaluate(() => new Promise(resolve => {
    // An inline handler sees only globals, so resolve is put on the window.
    Object.assign(window, { resolve })
    // Listens before the picture is added. The first call of resolve decides, so the outcome is
    // either the refusal or the run.
    document.addEventListener('securitypolicyviolation', () => resolve('refused'))
    // The address holds no picture data, so loading fails and the error handler is due.
    document.body.insertAdjacentHTML('beforeend', '<img src="data:," onerror="resolve(`run`)">')
  }))
  expect(outcome).toBe('refused')
})
