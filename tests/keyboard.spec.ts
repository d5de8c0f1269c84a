// People's ways without a finger: once they are logged in, nothing here points at anything.
import { expect, test, type App } from './app'
import { failRequests } from './helpers/network'
import { button, buttonWith, cards, dialog, isShown } from './helpers/screen'

/**
 * A locator is looked up anew at each use, so this follows the focus from step to step instead of
 * standing for one fixed element.
 */
const focused = (app: App) => app.page.locator(':focus')

/** Goes with the Tab key to what has this name, once around the screen at most. */
async function reach(app: App, name: string) {
  // Tab comes before the first look, so an element that already has the focus is not matched until
  // the focus comes round to it again.
  for (let steps = 0; steps < 100; steps++) {
    await app.page.keyboard.press('Tab')
    // evaluateAll does not wait: with no focus anywhere it gets an empty list, the label is
    // undefined and the loop goes on. An aria-label goes before the text of the first label, and
    // that before the element's own text.
    const label = await focused(app).evaluateAll(([one]) => one
      && (one.getAttribute('aria-label') ?? (one as HTMLInputElement).labels?.[0]?.textContent ?? one.textContent))
    // A prefix is enough, so a row is found by its title whatever follows it.
    if (label?.trim().startsWith(name)) return
  }
  throw new Error(`the Tab key never gets to "${name}"`)
}

async function press(app: App, name: string) {
  await reach(app, name)
  await app.page.keyboard.press('Enter')
}

async function type(app: App, texts: Record<string, string>) {
  for (const [name, text] of Object.entries(texts)) {
    await reach(app, name)
    await app.page.keyboard.type(text)
  }
}

/** Turns the wheel of the row that has the focus; without a choice it takes what is offered. */
async function turn(app: App, choice?: string) {
  // The handle pins this one element. focused(app) points into the dialog once that is open, and
  // the last check needs the row itself.
  const row = await focused(app).elementHandle()
  await app.page.keyboard.press('Enter')
  await expect(dialog(app)).toBeFocused()
  if (choice) {
    await reach(app, '空')
    // Each try presses once and looks for 50 ms, so nobody has to count the entries above the
    // choice.
    await expect(async () => {
      await app.page.keyboard.press('ArrowDown')
      await expect(focused(app)).toHaveText(choice, { timeout: 50 })
    }).toPass()
    await expect(focused(app)).toHaveAttribute('aria-current', 'true')
  }
  await press(app, '确定')
  await expect(dialog(app)).toHaveCount(0)
  // Compares identity: the focus must be back on the very same element, not on a new one with the
  // same text.
  expect(await row!.evaluate(one => one === document.activeElement)).toBe(true)
}

test('a household is registered', async ({ app }) => {
  await app.login('GridMember')
  await press(app, '我的网格')
  await expect(cards(app).first()).toBeVisible()
  await press(app, '添加住户')
  await isShown(app, '社区家庭户主资料填写')
  await type(app, { '姓 名': '王小明', 身份证号: '11010119800101123' })
  await press(app, '确认提交')
  const number = app.screen.getByLabel('身份证号')
  await expect(number).toBeFocused()
  await expect(number).toHaveAttribute('aria-invalid', 'true')
  // The refused number has 17 characters. End takes the caret behind them, so the 4 becomes the
  // 18th.
  await app.page.keyboard.press('End')
  await app.page.keyboard.type('4')
  await expect(number).toHaveAttribute('aria-invalid', 'false')
  await type(app, { 当前生活所在地详细地址: '清源路18号', 联系电话: '1', 户籍所在地: '清源路18号' })

  await reach(app, '民族')
  await turn(app)
  await press(app, '确认提交')
  await expect(buttonWith(app, '居住类型')).toBeFocused()
  await expect(buttonWith(app, '居住类型')).toHaveAccessibleDescription('请用户选择居住类型！')
  // No reach is needed before this turn, because the refused submission has put the focus on the
  // missing row.
  await turn(app, '自住')
  await expect(buttonWith(app, '居住类型')).toHaveAccessibleDescription('必填')
  await reach(app, '文化程度')
  await turn(app, '本科')
  await reach(app, '政治面貌')
  await turn(app, '群众')
  await press(app, '确认提交')
  await expect(cards(app).first()).toContainText('王小明')
})

test('a visit is logged with a photo', async ({ app }) => {
  await app.login('PartyMember')
  await press(app, '服务居民')
  await expect(cards(app).nth(1)).toBeVisible()
  await press(app, '新增日志')
  await isShown(app, '走访记录')
  await press(app, '提交日志')
  await expect(buttonWith(app, '走访方式')).toBeFocused()
  await turn(app, '线下走访')
  // Each submission stops at the next row that is still empty and focuses it, so turn can start
  // from there.
  for (const row of ['走访日期', '走访时间']) {
    await press(app, '提交日志')
    await expect(buttonWith(app, row)).toBeFocused()
    await turn(app)
  }
  await press(app, '提交日志')
  for (const duty of await app.screen.getByRole('group', { name: '我承诺' }).getByRole('checkbox').all()) {
    await expect(duty).toBeFocused()
    await app.page.keyboard.press('Space')
    await app.page.keyboard.press('Tab')
  }

  await press(app, '提交日志')
  const tile = button(app, '添加图片')
  await expect(tile).toBeFocused()
  await expect(tile).toHaveAccessibleDescription('请提交走访图片！')
  await app.page.keyboard.press('Enter')
  await expect(dialog(app)).toBeFocused()
  // Tab passes over a disabled button, so reach may only start once this one is enabled.
  await expect(dialog(app).getByRole('button', { name: '拍照' })).toBeEnabled()
  await reach(app, '拍照')
  for (const count of [1, 2]) {
    await app.page.keyboard.press('Enter')
    await expect(dialog(app)).toContainText(`${count}/4`)
    await expect(dialog(app).getByRole('button', { name: '拍照' })).toBeEnabled()
  }
  await app.page.keyboard.press('Escape')
  await expect(dialog(app)).toHaveCount(0)
  await expect(tile).toBeFocused()

  for (const leave of [() => app.page.keyboard.press('Escape'), () => press(app, '关闭')]) {
    await press(app, '查看图片2')
    await expect(dialog(app)).toBeFocused()
    await expect(dialog(app)).toContainText('2 / 2')
    await leave()
    await expect(dialog(app)).toHaveCount(0)
    await expect(button(app, '查看图片2')).toBeFocused()
  }
  // Only the first request fails. The focus must stay on the button, so that Enter alone sends the
  // visit again.
  await failRequests(app, /\/partymemberworklog$/, { times: 1 })
  await press(app, '提交日志')
  await app.isTold('失败')
  await expect(button(app, '提交日志')).toBeFocused()
  await app.page.keyboard.press('Enter')
  await app.isTold('添加成功!')
})

test('of two dialogs, only the upper one hears Esc, wherever the Tab key has gone', async ({ app }) => {
  await app.login('GridMember')
  for (const text of ['我的网格', '罗国林', '赵春云', '移除']) await app.tap(text)
  const reason = dialog(app).getByRole('textbox')
  await reason.fill('迁往外地')
  await app.tap('移除类型')
  await expect(dialog(app)).toHaveCount(2)
  // Eight steps forward and one back move the focus about; Esc must still close one dialog and
  // leave the text in the other.
  for (let steps = 0; steps < 8; steps++) await app.page.keyboard.press('Tab')
  await app.page.keyboard.press('Shift+Tab')
  await app.page.keyboard.press('Escape')
  await expect(dialog(app)).toHaveCount(1)
  await expect(reason).toHaveValue('迁往外地')
})
