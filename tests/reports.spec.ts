/*
 * Plays a party member and a branch who look for their PDF reports, cycle by cycle, and takes the
 * downloaded file as proof that one has opened. Both roles share one locator for report buttons
 * and one helper that opens the first of them. The tests refuse, lose, hold or replace answers
 * before the step that asks for them, so that an empty cycle, a failed one and one still loading
 * can be told apart on screen.
 */
import { readFileSync } from 'node:fs'
import { expect, test, type App } from './app'
import { tapTwice } from './helpers/gestures'
import { answerWith, failRequests, holdAnswers, loseRequests, watchWrites } from './helpers/network'
import { button } from './helpers/screen'
import { pick } from './helpers/wheels'

const reports = (app: App) => app.screen.getByRole('button', { name: '.PDF' })

async function opensFirstReport(app: App) {
  // The button is labelled in capitals but the file is saved in small letters: "X.PDF" on screen
  // has to arrive as "X.pdf".
  const name = (await reports(app).first().innerText()).trim().replace('.PDF', '.pdf')
  // The wait has to begin before the tap, or a download that starts at once would be missed.
  const download = app.page.waitForEvent('download')
  await reports(app).first().click()
  expect((await download).suggestedFilename()).toBe(name)
  // A PDF begins with "%PDF". Read as latin1, each byte becomes one character, so the binary rest
  // can't disturb the match.
  expect(readFileSync(await (await download).path(), 'latin1')).toMatch(/^%PDF/)
}

test('a party member finds the reports of this cycle, those of a past one in the archive, and none of the oldest', async ({ app }) => {
  const inquiries = watchWrites(app, /partymemberhistoryform/)
  await app.login('PartyMember')
  await app.tap('党员报表')
  await opensFirstReport(app)

  await pick(app, '周期', 1)
  await expect(app.screen).toContainText('暂未查询到报表')
  await tapTwice(app, '查询更多')
  await opensFirstReport(app)
  // Two taps on the archive button may cost no more than one inquiry.
  expect(inquiries).toHaveLength(1)

  await pick(app, '周期', 2)
  await app.tap('查询更多')
  await app.isTold('当前周期暂无报表可查询')
  await expect(reports(app)).toHaveCount(0)
})

test('what the archive finds too late stays out of another cycle', async ({ app }) => {
  await app.login('PartyMember')
  await answerWith(app, /getpdf/, [])
  await app.tap('党员报表')
  await expect(app.screen).toContainText('暂未查询到报表')
  // An empty current cycle does not offer the archive; the past ones do.
  await expect(app.screen).not.toContainText('查询更多')

  const { letGo } = await holdAnswers(app, /partymemberhistoryform/)
  await pick(app, '周期', 1)
  await app.tap('查询更多')
  // The cycle changes while the archive's answer for the one before is still held. Released later,
  // that answer must not fill this list.
  await pick(app, '周期', 2)
  await expect(app.screen).toContainText('暂未查询到报表')
  await letGo()
  await expect(reports(app)).toHaveCount(0)
})

test('an empty answer is no cycle, and the archive is offered also where the reports are refused', async ({ app }) => {
  await app.login('PartyMember')
  await answerWith(app, /performanceappraisalcycle$/, {})
  await failRequests(app, /getpdf/)
  await app.tap('党员报表')
  await expect(app.screen).toContainText('请选择周期')
  await pick(app, '周期', 0)
  // The year proves that a cycle was chosen, so the failure belongs to its reports and not to the
  // cycle itself.
  await expect(app.screen).toContainText(/\d{4}年.*很抱歉，加载失败/)
  await pick(app, '周期', 1)
  await expect(app.screen).toContainText('很抱歉，加载失败')
  await app.tap('查询更多')
  await expect(reports(app).first()).toBeVisible()
})

test('a page of HTML is not taken for a report', async ({ app }) => {
  await app.login('PartyMember')
  await app.tap('党员报表')
  // The answer has status 200, so its content alone tells that it is no report.
  await app.page.route(/\.pdf$/, route => route.fulfill({ contentType: 'text/html', body: '<p>请先登录无线网络</p>' }))
  await reports(app).first().click()
  await app.isTold('打开失败，请重试！')
})

test('past cycles that are lost or on their way are not passed off as none', async ({ app }) => {
  await app.login('PartyMember')
  await loseRequests(app, /performanceappraisalcycle\/list/, { times: 1 })
  await app.tap('党员报表')
  await expect(app.screen).toContainText('周期加载失败')
  const { reached, letGo } = await holdAnswers(app, /performanceappraisalcycle\/list/)
  await app.tap('周期加载失败，点击重新加载')
  await reached
  // While the past cycles are on their way the button is locked, so nobody can take a short list
  // for the whole one.
  await expect(button(app, '周期')).toBeDisabled()
  await letGo()
  await pick(app, '周期', 1)
})

test('a branch opens its reports, and keeps none under a cycle that has failed', async ({ app }) => {
  await app.login('PartyBranch')
  await app.tap('更多服务')
  await app.tap('支部报表')
  await expect(reports(app).first()).toContainText('晴川第一支部')
  await opensFirstReport(app)

  await failRequests(app, /partybranchpdf/, { times: 1 })
  await pick(app, '周期', 2)
  await app.isTold('获取支部报表失败,请重试!')
  // Reports of the cycle before would otherwise stand under the name of the one that failed.
  await expect(reports(app)).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.screen).toContainText('暂未查询到报表')
})
