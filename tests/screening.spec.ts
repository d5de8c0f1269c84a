/*
 * Follows the daily household screening from the member who reports it to the branch that reads
 * the totals. The member's tests end at the entry on the home screen, which has to tell done from
 * not done even when the server is slow or out of reach. The branch's tests compare the six
 * figures, the table and the exported file with each other. Two of the tests move time itself: one
 * turns the browser's clock forward by whole days, the other chooses years to come.
 */
import { readFile } from 'node:fs/promises'
import { expect, test, type App } from './app'
import { tapTwice } from './helpers/gestures'
import { answerWith, failRequests, holdAnswers, loseRequests, watchWrites } from './helpers/network'
import { button, dialog } from './helpers/screen'
import { choose, turnWheel } from './helpers/wheels'

/**
 * The end anchor leaves out addresses that carry a query, such as those by which the branch reads
 * a day.
 */
const REPORTS = /householdinspectionrecords$/
const heads = (app: App) => app.screen.getByRole('button', { name: /^户主/ })
const figures = (app: App) => app.screen.getByRole('region', { name: '当日汇总' }).locator('b')
const rows = (app: App) => app.screen.locator('tbody tr')
const entry = (app: App) => app.screen.getByRole('button', { name: '每日排查' })

/** Takes the first household that an entry offers; gives all that were offered. */
async function takeFirst(app: App, position: number) {
  await heads(app).nth(position).click()
  // Has to be called with the picker closed; the names are read before the choice, so they include
  // the one that is taken.
  const offered = dialog(app).locator('.van-picker-column__item')
  await expect(offered.first()).toBeVisible()
  const names = await offered.allTextContents()
  await app.tap('确定')
  // The next call depends on this choice, so it must have reached the entry first.
  await expect(heads(app).nth(position)).toContainText(names[0]!)
  return names
}

async function chooseYear(app: App, year: number) {
  await button(app, '日期').click()
  await turnWheel(app, String(year))
  await expect(button(app, '日期')).toContainText(`${year}年`)
}

test('a member reports two households, and the branch sees them', async ({ app }) => {
  const sent = watchWrites(app, REPORTS)
  // as on a server that has a page size of its own
  await app.page.route('**/residents/list?*', route => route.continue({ url: route.request().url().replace('100000', '20') }))
  await app.login('PartyMember')
  await expect(entry(app)).toContainText('未完成')
  await entry(app).click()
  await app.tap('异常填报')
  await app.screen.getByPlaceholder('请填写详细情况').fill('老人发烧')
  await app.tap('提交')
  // A description without a household is refused; nothing is sent for this tap, as the single
  // record below shows.
  await app.isTold('请选择有异常情况的户主姓名')

  const all = await takeFirst(app, 0)
  // The page's own count has to agree with the picker, although the households arrive in smaller
  // portions than were asked for.
  await expect(app.screen).toContainText(`今日任务：排查${all.length}户`)
  await app.tap('新增异常情况')
  await app.tap('新增异常情况')
  // A household is offered once. With A, B, C and so on, entry 0 holds A, so entry 1 is offered B
  // onwards and takes B.
  expect(await takeFirst(app, 1)).toEqual(all.slice(1))
  // Entry 0 gives up A but is offered neither A nor B, so it takes C. The third entry then takes
  // what is first among the rest.
  expect(await takeFirst(app, 0)).toEqual(all.slice(2))
  await takeFirst(app, 2)
  // The third entry loses its household again and must be missing from the report, which leaves C
  // and B, in the order of the entries.
  await app.screen.getByRole('button', { name: '清除户主' }).last().click()
  await tapTwice(app, '提交')
  await expect(entry(app)).toContainText('已完成')
  // One element, although the button was tapped twice. The words typed before any household was
  // chosen have stayed with entry 0.
  expect(sent).toMatchObject([{
    normalAbnormal: false,
    abnormalHouseholdInspectionRecordsAddModels: [
      { residentsName: all[2], visitContent: '老人发烧' }, { residentsName: all[1], visitContent: '' },
    ],
  }])
  await entry(app).click()
  await expect(app.screen).toContainText('今日任务已排查完毕')
  await expect(app.screen.getByRole('button', { name: '提交' })).toHaveCount(0)

  await app.changeTo('PartyBranch')
  await entry(app).click()
  await expect(rows(app).first().locator('th, td')).toHaveText(['赵国强', String(all.length), '2', '已完成'])
  await expect(rows(app)).toHaveCount(10)
  // The event is dispatched directly, so the button need not be scrolled into view or be free of
  // other elements.
  await app.screen.getByText('点击加载更多').dispatchEvent('click')
  await expect(rows(app).nth(10)).toBeAttached()
  const table = await rows(app).evaluateAll(all => all.map(row => [...row.children].map(cell => cell.textContent)))
  const done = table.filter(row => row[3] === '已完成')
  const sum = (rows: typeof table, column: number) => rows.reduce((total, row) => total + Number(row[column]), 0)
  // Rows, done, open, households, households in done rows, and abnormal ones. With one done row of
  // 30 households and 2 abnormal, and an open row of 25 and 0, the six are 2, 1, 1, 55, 30, 2.
  await expect(figures(app))
    .toHaveText([table.length, done.length, table.length - done.length, sum(table, 1), sum(done, 1), sum(table, 2)].map(String))

  await choose(app, '走访情况', '已完成走访')
  // The filtered table starts again with its first ten rows.
  await expect(rows(app).locator('td:last-child')).toHaveText(done.slice(0, 10).map(() => '已完成'))
  const download = app.page.waitForEvent('download')
  await app.tap('导出')
  expect((await download).suggestedFilename()).toMatch(/\.csv$/)
  const lines = (await readFile(await (await download).path(), 'utf8')).trim().split('\r\n')
  // The file holds all the rows that are done, also those beyond the ten on screen. Its first line
  // is the header; the quotes go before the split, which works as no cell contains a comma.
  expect(lines.slice(1).map(line => line.replaceAll('"', '').split(','))).toEqual(done)
})

test('without the households, the page says so, and all can still be well', async ({ app }) => {
  const sent = watchWrites(app, REPORTS)
  await app.login('PartyMember', 3)
  await loseRequests(app, /residents\/list/)
  await entry(app).click()
  await expect(app.screen).toContainText('住户信息加载失败')
  // A number that is unknown must not be shown as zero.
  await expect(app.screen).not.toContainText('排查0户')
  await app.tap('提交')
  await expect(entry(app)).toContainText('已完成')
  // Without any entry the report says that all is normal, and its list is empty rather than left
  // out.
  expect(sent).toEqual([{ normalAbnormal: true, abnormalHouseholdInspectionRecordsAddModels: [] }])

  await entry(app).click()
  await expect(app.screen).toContainText('住户信息加载失败')
  // Lifts the loss of the household requests, so that the retry can reach the server.
  await app.page.unrouteAll()
  await app.tap('重新加载')
  await expect(app.screen).toContainText(/排查[1-9]\d*户/)
})

test('a screening that was saved is done, also if the server can\'t be asked after it', async ({ app }) => {
  await app.login('PartyMember')
  await answerWith(app, /isinspection/, false)
  // This question is put before the report is sent, and its answer comes after. It must not turn
  // the entry back to not done.
  const early = await holdAnswers(app, /isinspection/, { times: 1 })
  await app.pullDown()
  await entry(app).click()
  await expect(button(app, '提交')).toBeVisible()
  // From here on the entry can learn of the report from its own saving alone.
  await loseRequests(app, /isinspection/)
  await app.tap('提交')
  await expect(entry(app)).toContainText('已完成')
  await early.letGo()
  await expect(entry(app)).toContainText('已完成')
})

test('yesterday\'s screening is not today\'s, also while the server can\'t be asked; a pull-down asks again', async ({ app }) => {
  // The clock has to be installed before the app starts its timers, or they would not follow the
  // jumps below.
  await app.page.clock.install()
  await answerWith(app, /isinspection/, true)
  await app.login('PartyMember')
  await expect(entry(app)).toContainText('已完成')

  await expect(app.screen.getByRole('listitem').first()).toBeVisible() // the night would end whatever is still on its way
  await loseRequests(app, /isinspection/)
  await app.page.clock.fastForward('24:00:00')
  await entry(app).click()
  await expect(button(app, '提交')).toBeVisible()
  const day = app.screen.getByRole('heading', { level: 2 }).first()
  const before = await day.innerText()
  await app.page.clock.fastForward('24:00:00')
  await expect(day).not.toHaveText(before) // it is reported for the day on which it is sent
  // The wait is set up before going back, since that is what asks again. Once the request is known
  // to have failed, "未完成" can't be a mere state of loading.
  const lost = app.page.waitForEvent('requestfailed', request => /isinspection/.test(request.url()))
  await app.pressBack()
  await lost
  await expect(entry(app)).toContainText('未完成')

  await answerWith(app, /isinspection/, true)
  await app.pullDown()
  await expect(entry(app)).toContainText('已完成')

  await entry(app).click()
  await expect(app.screen).toContainText('今日任务已排查完毕')
  const doneOn = await day.innerText()
  await app.page.clock.fastForward('24:00:00')
  // A finished screening keeps the date on which it was done, while the open form above moved on
  // with the day.
  await expect(day).toHaveText(doneOn)
})

test('figures and rows go with the day, however their answers come', async ({ app }) => {
  const year = new Date().getFullYear()
  // Matches both questions about a day, whichever parameter carries the date, as long as it starts
  // with that year.
  const inYear = (year: number) => new RegExp(`householdinspectionrecords.*=${year}-`)
  await app.login('PartyBranch')
  await entry(app).click()
  // Figures that are still empty or zero would make a worthless comparison at the end.
  await expect(figures(app).first()).toHaveText(/[1-9]/)
  const todays = await figures(app).allTextContents()
  await choose(app, '走访情况', '未完成走访')

  // The two questions for next year are held apart, one by each parameter, and are both still open
  // when the year after is chosen.
  const late = [
    await holdAnswers(app, new RegExp(`createDate=${year + 1}`)), await holdAnswers(app, new RegExp(`dateTime=${year + 1}`)),
  ]
  await answerWith(app, inYear(year + 2), [])
  await failRequests(app, inYear(year + 3))

  await chooseYear(app, year + 1)
  await expect(button(app, '走访情况')).toContainText('全部走访情况')
  // Six empty places mean "not known yet"; six zeros, further down, mean that the answer was an
  // empty list.
  await expect(figures(app)).toHaveText(Array<string>(6).fill(''))
  await expect(rows(app)).toHaveCount(0)

  await chooseYear(app, year + 2)
  await expect(app.screen).toContainText('暂无内容')
  // Both answers belong to a year that is no longer shown, so neither figures nor rows may change.
  for (const { letGo } of late) await letGo()
  await expect(figures(app)).toHaveText(Array<string>(6).fill('0'))
  await expect(rows(app)).toHaveCount(0)

  await chooseYear(app, year + 3)
  // Figures and rows fail separately, and each offers its own retry.
  await expect(app.screen.getByRole('button', { name: '重新加载' })).toHaveCount(2)
  await expect(figures(app)).toHaveCount(0)
  await app.tap('导出')
  await app.isTold('打开失败，请重试！')

  // The pull-down gives up the chosen year and returns to today, with the figures remembered at
  // the start.
  await app.pullDown()
  await expect(figures(app)).toHaveText(todays)
  await expect(rows(app)).toHaveCount(10)
})
