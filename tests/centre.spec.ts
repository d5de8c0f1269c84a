/*
 * Tries the work tab in several roles: its figures and badge, the scanner, the reports, and the
 * change of user. For a scan, a printed code is drawn to a picture in the page and handed to the
 * scanner through its album button. The page's clock and the answers of the server are steered
 * where needed, so that new counts, late answers and lost files come when they are wanted. What a
 * scan opens depends on the role that is logged in.
 */
import { expect, phoneOf, test, type App } from './app'
import { answerWith, holdAnswers, loseRequests, watchRequests } from './helpers/network'
import { badge, button, dialog, isShown, tabBar } from './helpers/screen'

/** A photo of the paper with this code, as base64. Runs in the browser. */
async function photoOf(name: string) {
  const paper = new DOMParser().parseFromString(await (await fetch('/codes.html')).text(), 'text/html')
  // Takes the first heading that contains the name; the drawing must be the element right after
  // it.
  const heading = [...paper.querySelectorAll('h2')].find(one => one.textContent.includes(name))!
  const picture = new Image()
  picture.src = `data:image/svg+xml,${encodeURIComponent(heading.nextElementSibling!.outerHTML)}`
  await picture.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: picture.width, height: picture.height })
  canvas.getContext('2d')!.drawImage(picture, 0, 0)
  // Drops the head of the data URL: of "data:image/png;base64,iVBO" the part "iVBO" is left.
  return canvas.toDataURL().split(',')[1]!
}

/** Holds a picture of a printed code before the scanner: the camera of the tests sees none. */
async function scan(app: App, name: string) {
  await app.tap('扫码')
  await showPicture(app, name)
}

async function showPicture(app: App, name: string) {
  const chooser = app.page.waitForEvent('filechooser')
  await app.tap('从相册选择')
  const code = await app.page.evaluate(photoOf, name)
  await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer: Buffer.from(code, 'base64') })
}

test('a grid member sees the month\'s work, and what is open as it changes', async ({ app }) => {
  // Must precede the login: timers that the page has set with the real clock could not be moved
  // forward.
  await app.page.clock.install()
  await app.login('GridMember')
  await app.tap('工作台')
  const toDo = app.screen.getByRole('button', { name: /我的待办/ })
  const visits = app.screen.getByText(/^\d+\/\d+$/).first()
  await expect(visits).toBeVisible()
  const open = Number(await badge(app).textContent())
  expect(open).toBeGreaterThan(0)
  await expect(toDo).toContainText(String(open))

  // what is open this month is what was due and not done
  const [done, due] = (await visits.textContent())!.split('/').map(Number)
  // With 5/8 on the page, the badge must show 3.
  expect(due! - done!).toBe(open)
  await expect(app.screen).toContainText(`${done}重点走访`)

  await answerWith(app, '**/gridmemberworklog/*/incompletestatistics*', open + 3)
  // No tap follows here: the new number must come by the app's own timer within ten seconds.
  await app.page.clock.fastForward(10_000)
  await expect(badge(app)).toHaveText(String(open + 3))
  await expect(toDo).toContainText(String(open + 3))

  // the badge is seen under the other tabs too
  await app.tap('首页')
  // Waits until the work tab has gone, or the badge could be read before the change of tab.
  await expect(app.screen).not.toContainText('退出登录')
  await answerWith(app, '**/gridmemberworklog/*/incompletestatistics*', open + 4)
  await app.page.clock.fastForward(10_000)
  await expect(badge(app)).toHaveText(String(open + 4))

  // what is counted changes on many other pages
  await answerWith(app, '**/statistics/gridmember/count', { visitsCount: done, total: due! + 1 })
  await app.tap('工作台')
  await expect(visits).toHaveText(`${done}/${due! + 1}`)
})

test('a new cycle comes with its name, and keeps no figures of the last one', async ({ app }) => {
  await app.login('PartyMember')
  await app.tap('工作台')
  const figures = app.screen.getByText(/^\d+\/\d+$/)
  await expect(figures).toHaveCount(2)
  await answerWith(app, /performanceappraisalcycle$/, { id: 9, startTime: '2099-01-01T00:00:00', endTime: '2099-01-31T23:59:59' })
  // The counts are lost just as the month changes, so the old ones must vanish instead of standing
  // under the new name.
  await loseRequests(app, /statistics\/partymember\/count$/)
  await app.pullDown()
  await expect(app.screen.getByRole('heading', { name: '工作足迹' })).toHaveText('2099年01月工作足迹')
  await expect(figures).toHaveCount(0)

  await answerWith(app, /performanceappraisalcycle$/, { id: 10, startTime: '2099-02-01T00:00:00', endTime: '2099-02-28T23:59:59' })
  await app.tap('首页')
  await app.tap('工作台')
  await expect(app.screen.getByRole('heading', { name: '工作足迹' })).toHaveText('2099年02月工作足迹')
})

test('a secretary decides on a grid member\'s request', async ({ app }) => {
  await app.login('CommunitySecretary')
  await app.tap('工作台')
  await scan(app, '网格员的导出申请')
  await expect(dialog(app)).toContainText('是否确认授权导出？')

  await app.tap('导出本网格六十五岁以上老...')
  await expect(app.screen).toHaveText('导出内容导出本网格六十五岁以上老人的姓名、住址和联系电话')
  await app.pressBack()
  await app.tap('确认授权')
  await expect(dialog(app)).toContainText('您即将为网格员授予导出使用权限')
  await app.tap('取消')
  await expect(dialog(app)).toContainText('是否确认授权导出？')
  // The first tap opens the second question, the next one answers it with a button of the same
  // name.
  await app.tap('确认授权')
  await app.tap('确认授权')
  await app.isTold('确认授权成功!')

  await scan(app, '网格员的导出申请')
  await expect(dialog(app)).toContainText('是否已授权导出是')
  await expect(dialog(app).getByRole('button', { name: /授权/ })).toHaveCount(0)
})

test('a scanned request that is found too late doesn\'t come up on another page', async ({ app }) => {
  await app.login('CommunitySecretary')
  await app.tap('工作台')
  const { reached, letGo } = await holdAnswers(app, /gridmemberrecord/)
  await scan(app, '网格员的导出申请')
  // The look-up must be under way before the page is left; otherwise there might be nothing yet
  // that could come too late.
  await reached
  await button(tabBar(app), '首页').press('Enter') // the keyboard gets past what covers the page
  await isShown(app, '首页')
  await letGo()
  await expect(dialog(app)).toHaveCount(0)
})

test('an administrator opens scanned reports, and decides on nothing', async ({ app }) => {
  await app.login('AdminMember', 1)
  await app.tap('工作台')
  // The code that a secretary can decide on is refused here as unknown.
  await scan(app, '网格员的导出申请')
  await app.isTold('不识别该二维码，请重试！')

  await scan(app, '工作报告')
  const report = app.page.waitForEvent('download')
  await app.tap('民意办理情况.PDF')
  expect((await report).suggestedFilename()).toBe('民意办理情况.pdf')
})

test('a code before the camera is read without a tap, and the camera is off afterwards', async ({ app }) => {
  await app.login('AdminMember', 1)
  await app.tap('工作台')
  // A handle keeps the stream in the page, since it can't be passed out as a value.
  const camera = await app.page.evaluateHandle(async code => {
    const paper = await createImageBitmap(await (await fetch(`data:image/png;base64,${code}`)).blob())
    const view = Object.assign(document.createElement('canvas'), { width: paper.width, height: paper.height })
    // A canvas stream gives a frame only when the canvas is painted, so the code is drawn again
    // and again for a reader that starts later.
    setInterval(() => view.getContext('2d')!.drawImage(paper, 0, 0), 200)
    const camera = view.captureStream()
    navigator.mediaDevices.getUserMedia = async () => camera
    return camera
  }, await app.page.evaluate(photoOf, '工作报告'))
  await app.tap('扫码')
  await expect(dialog(app)).toContainText('民意办理情况.PDF')
  // A stream is inactive once all its tracks have ended.
  expect(await camera.evaluate(one => one.active)).toBe(false)
})

test('a decoder that can\'t be fetched is not blamed on the picture, and is asked for again, from our server alone', async ({ app }) => {
  await app.login('AdminMember', 1)
  await app.tap('工作台')
  const asked = watchRequests(app, /\.wasm$/)
  await loseRequests(app, '**/*.wasm')
  await scan(app, '工作报告')
  await app.isTold('扫码失败，请重试！')

  await app.page.unroute('**/*.wasm')
  // The scanner is still open after the failure: a second picture alone must bring a new request
  // for the decoder.
  await showPicture(app, '工作报告')
  await expect(dialog(app).last()).toContainText('民意办理情况.PDF')
  // Compares with the page's address as a prefix, which fits only while the page is at the root of
  // its server.
  expect(asked.filter(address => !address.startsWith(app.page.url()))).toEqual([])
})

test('a browser that may not run the decoder says so', async ({ app }) => {
  // as an older one reads the policy
  await app.page.route('/', async route => {
    const response = await route.fetch()
    // An unknown word in a policy is ignored, which leaves WebAssembly forbidden.
    await route.fulfill({ response, body: (await response.text()).replace('wasm-unsafe-eval', 'unknown') })
  })
  await app.login('AdminMember', 1)
  await app.tap('工作台')
  await app.tap('扫码')
  await app.isTold('浏览器版本过低，无法扫码')
})

test('an error page is no report', async ({ app }) => {
  await app.login('CommunitySecretary')
  await app.tap('工作台')
  await app.page.route('**/*.pdf', route => route.fulfill({ status: 404, body: '<h1>Not found</h1>' }))
  await scan(app, '工作报告')
  await app.tap('民意办理情况.PDF')
  await app.isTold('打开失败，请重试！')
})

test('whoever logs in next finds nothing of the one who left', async ({ app }) => {
  await app.login('PartyMember')
  await app.tap('工作台')
  await expect(app.screen).toContainText('网格员姓名：林晓燕')
  await expect(badge(app)).toBeVisible()
  // Two clicks must bring up one question: after a single cancel the button has to be free for the
  // next tap.
  await app.screen.getByRole('button', { name: '退出登录' }).dblclick() // in a hurry
  await app.tap('取消')
  await app.tap('退出登录')
  await app.tap('确认')
  await app.logIn(phoneOf('PartyCommittee'))
  await app.tap('工作台')
  await expect(app.screen).toContainText('晴川社区党委')
  // To-do list and badge belonged to the role before; this one shows neither.
  await expect(app.screen).not.toContainText('我的待办')
  await expect(badge(app)).toHaveCount(0)
})
