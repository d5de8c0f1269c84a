/*
 * Has a grid member verify snapshots sent in by residents, then publish or withhold them, through
 * dialogs opened from a paged list. The tests record what is sent, so that a dialog that was
 * merely left can be told from one that was answered. They also guard what the user has in hand:
 * the place in the list, the words of a refusal, and the focus after a failure.
 */
import { expect, test, type App } from './app'
import { changeRows, failRequests, holdAnswers, watchWrites } from './helpers/network'
import { cards, dialog } from './helpers/screen'

const reason = (app: App) => dialog(app).getByPlaceholder('请输入原因')

async function openList(app: App) {
  await app.tap('拍一拍审核')
  // One page has come; three more snapshots wait behind the end of the list.
  await expect(cards(app)).toHaveCount(15)
}

/** Taps the button of a row, and waits until its dialog takes taps. */
async function begin(app: App, row: number, button: '核实' | '推送') {
  await cards(app).nth(row).getByRole('button', { name: button }).click()
  await dialog(app).click({ trial: true })
}

test.beforeEach(({ app }) => app.login('GridMember'))

test('no way out of a dialog decides anything', async ({ app }) => {
  const sent = watchWrites(app, /takepictures/)
  await openList(app)
  // the very first moments of a dialog ignore a tap beside it
  const tapBeside = () => expect(async () => {
    await app.page.mouse.click(4, 300)
    await expect(dialog(app)).toHaveCount(0, { timeout: 500 })
  }).toPass()
  // Each way of leaving is tried on both kinds of dialog, then on the form for a refusal, which is
  // one step deeper.
  for (const leave of [() => app.tap('关闭'), () => app.pressBack(), tapBeside]) {
    for (const [row, button] of [[0, '核实'], [2, '推送']] as const) {
      await begin(app, row, button)
      await leave()
      await expect(dialog(app)).toHaveCount(0)
    }
    await begin(app, 0, '核实')
    await app.tap('否')
    // Words typed in the round before were abandoned with their dialog and must not come back.
    await expect(reason(app)).toHaveValue('')
    if (leave !== tapBeside) await reason(app).fill('模糊') // typed words would keep it open
    await leave()
    await expect(dialog(app)).toHaveCount(0)
  }

  // nor does a second tap that lands on an answer
  await cards(app).first().getByRole('button', { name: '核实' }).evaluate(async (it: HTMLElement) => {
    it.click()
    // One turn of the event loop lets the dialog appear, so that the second click falls into its
    // first moments.
    await new Promise(turn => setTimeout(turn))
    const { x, y, width, height } = document.querySelector('[role=dialog] .answers button:last-child')!.getBoundingClientRect()
    // The click goes to whatever lies on top at that point, as a finger's would, and not
    // necessarily to the button.
    document.elementFromPoint(x + width / 2, y + height / 2)!.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  })
  await expect(dialog(app)).toBeVisible()
  expect(sent).toEqual([])
})

test('snapshots are passed, published and withheld without losing the place in the list', async ({ app }) => {
  const sent = watchWrites(app, /takepictures/)
  await openList(app)
  await cards(app).last().scrollIntoViewIfNeeded()
  await expect(cards(app)).toHaveCount(18)

  // Row 15 exists only since the second page was loaded. Starting the list again would bring back
  // 15 cards and lose it.
  await begin(app, 15, '核实')
  await app.tap('是')
  await app.isTold('核实成功!')
  await failRequests(app, /ispush/, { times: 1 })
  // The first push is refused and the second goes through, so the same status stands twice in the
  // record below.
  for (const told of ['推送失败，请重试！', '推送成功!']) {
    await begin(app, 15, '推送')
    await app.tap('推送')
    await app.isTold(told)
  }
  await expect(cards(app).nth(15)).toContainText('已推送')
  await expect(cards(app).nth(15)).toBeInViewport()

  await begin(app, 16, '推送')
  await app.tap('不推送')
  await expect(cards(app).nth(16)).toContainText('不推送')
  await expect(cards(app)).toHaveCount(18)
  expect(sent).toEqual([{ isTrue: true }, { pushStatus: 1 }, { pushStatus: 1 }, { pushStatus: 2 }])
})

test('a refusal needs a reason, which outlives a failure and the answer about another snapshot', async ({ app }) => {
  const sent = watchWrites(app, /takepictures/)
  await openList(app)
  // Only one verification is held. The button of row 1 has to lock before the next is sent, which
  // shows that row 1 has used it up.
  const { letGo } = await holdAnswers(app, /verify/, { times: 1 })
  await begin(app, 1, '核实')
  await app.tap('是')
  await expect(cards(app).nth(1).getByRole('button', { name: '核实' })).toBeDisabled()

  await begin(app, 0, '核实')
  await app.tap('否')
  await app.tap('确认')
  // An empty reason sends nothing and puts the cursor where the words belong.
  await expect(reason(app)).toBeFocused()
  await reason(app).fill('看不出地点')
  // The answer about row 1 arrives while the dialog of row 0 is open, and must neither close it
  // nor clear its text.
  await letGo()
  await app.isTold('核实成功!')

  await failRequests(app, /verify/, { times: 1 })
  await app.tap('确认')
  await app.isTold('核实失败,请重试!')
  await expect(cards(app).first().getByRole('button', { name: '核实' })).toBeFocused()
  await begin(app, 0, '核实')
  await app.tap('否')
  // The reason is not typed again: it has to be there from the attempt that failed.
  await app.tap('确认')
  await expect(cards(app).first()).toContainText('审核未通过')
  expect(sent.at(-1)).toEqual({ isTrue: false, reason: '看不出地点' })
})

test('while the audit rule is unknown the list is there and nobody verifies; a pull-down asks again', async ({ app }) => {
  await failRequests(app, /auditrule/, { times: 1 })
  await openList(app)
  await app.isTold('获取失败,请重试!')
  // Without the rule the button is absent, not merely locked.
  await expect(app.screen.getByRole('button', { name: '核实' })).toHaveCount(0)
  await app.pullDown()
  await expect(cards(app).first().getByRole('button', { name: '核实' })).toBeVisible()
})

test('a film without a thumbnail plays beside the pictures, in its own proportions', async ({ app }) => {
  await changeRows(app, /takepictures\/list/, { videoThumbnailImagePath: null, describe: '' })
  await app.page.setViewportSize({ width: 320, height: 640 })
  await openList(app)
  await cards(app).nth(1).getByRole('button', { name: '发起时间' }).click()
  await expect(app.screen).toContainText('描述无')
  // The film must not be counted among the pictures, even without a thumbnail.
  await expect(app.screen.getByRole('button', { name: '查看图片' })).toHaveCount(1)

  const player = app.screen.locator('video')
  await player.evaluate((video: HTMLVideoElement) => video.play())
  // The width is known once the film's metadata has loaded; until then it is 0.
  await expect(player).toHaveJSProperty('videoWidth', 320)
  const { x, width, height } = (await player.boundingBox())!
  expect(x + width).toBeLessThan(320)
  // 320 / 200 is 1.6, and one digit allows a difference below 0.05: 1.57 would pass, while a box
  // of 16 to 9, about 1.78, would not.
  expect(width / height).toBeCloseTo(320 / 200, 1)
})
