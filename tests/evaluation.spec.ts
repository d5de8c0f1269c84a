/*
 * Checks the page with two tabs, comments received and opinions still to be rated, and how it
 * copes with the order in which their two lists arrive. The tests hold, replace or drop the
 * answers to `COMMENTS` and `OPINIONS` separately, so each order is forced and not left to chance.
 * A route has to be in place before the tap that causes its request.
 */
import { expect, test, type App } from './app'
import { answerWith, holdAnswers, loseRequests } from './helpers/network'
import { cards } from './helpers/screen'

const COMMENTS = /evaluationinfo/
const OPINIONS = /publicopiniondemands\/list/
const chosenTab = (app: App) => app.screen.getByRole('tab', { selected: true })
const tile = (app: App) => app.screen.getByRole('button', { name: '评价管理' })

test('a member reads the comments, and rates opinions until none is left', async ({ app }) => {
  await app.login('PartyMember')
  await expect(tile(app).getByText('评价', { exact: true })).toBeVisible()
  await tile(app).click()
  await expect(cards(app)).toContainText(['点赞了一次', '激励了一次', '做出了评价'])

  const second = app.screen.getByRole('tab', { name: '党员评价' })
  await expect(second).toHaveText(/\d/)
  // Begins with the number on the tab and rates one opinion a turn. The tab is tapped anew each
  // time, because after a rating the page is back on the comments.
  for (let left = Number(await second.locator('span').innerText()); left; left--) {
    await second.click()
    await expect(cards(app)).toHaveCount(left)
    await app.tap('评价')
    for (const aspect of ['质量', '效率', '态度']) {
      await app.screen.getByRole('radiogroup', { name: aspect }).getByRole('radio').last().click()
    }
    // Each turn adds a route on top of the earlier ones. Playwright asks the newest first, and
    // those already let go pass the request on at once.
    const { letGo } = await holdAnswers(app, OPINIONS)
    await app.tap('提交')
    await expect(second).toBeVisible()
    await expect(cards(app)).toHaveCount(0) // the rated one is not offered while the new list is on its way
    await letGo()
    await expect(chosenTab(app)).toHaveText('组织部评语3')
  }
  await second.click()
  await expect(app.screen).toContainText('暂无待评价任务')
  await expect(second).toHaveText('党员评价')
  await app.pressBack()
  await expect(tile(app)).toHaveText('评价管理')
})

test('without comments the page opens on the opinions that wait, and on no others', async ({ app }) => {
  const waiting = { taskCenterId: 7, taskStatus: 30, taskType: 1, partyMemberIsEvaluation: 0 }
  const listed = [{}, { partyMemberIsEvaluation: false }, { taskType: 20 }]
  // Each differs from `waiting` in one field that must keep it off the list. `undefined` is
  // dropped from the JSON, so that row lacks the field, while `null` is sent as such.
  const others = [
    { taskType: 4 }, { taskType: 6 }, { taskType: 7 }, { taskCenterId: null }, { taskStatus: 20 },
    { partyMemberIsEvaluation: 1 }, { partyMemberIsEvaluation: null }, { partyMemberIsEvaluation: undefined },
  ]
  // The index becomes the number: the three listed rows are N0 to N2, the eight others N3 to N10.
  const data = [...listed, ...others].map((differs, id) => ({ ...waiting, ...differs, id, taskNumber: `N${id}` }))
  await app.login('PartyMember', 3)
  await answerWith(app, COMMENTS, [])
  await answerWith(app, OPINIONS, { data, count: data.length })
  await tile(app).click()
  await expect(chosenTab(app)).toHaveText('党员评价3')
  await expect(cards(app)).toHaveText([/N0/, /N1/, /N2/])
  await app.tap('组织部评语')
  await expect(app.screen).toContainText('组织部暂未给出评价')
})

test('a late answer leaves the tapped tab alone; a failed one can be asked for again', async ({ app }) => {
  await app.login('PartyMember')
  const { letGo } = await holdAnswers(app, COMMENTS)
  await tile(app).click()
  await app.screen.getByRole('tab', { name: '党员评价' }).click()
  await expect(cards(app).first()).toContainText('任务编号')
  await letGo()
  await expect(app.screen.getByRole('tab').first()).toHaveText('组织部评语3')
  await expect(chosenTab(app)).toContainText('党员评价')

  await app.pressBack()
  // Added after the hold on the same address, so it is asked first and aborts the next request for
  // comments.
  await loseRequests(app, COMMENTS, { times: 1 })
  const opinions = await holdAnswers(app, OPINIONS)
  await tile(app).click()
  await expect(app.screen).toContainText('加载失败')
  // Set before the retry so as to catch it. The opinions are then let go first, and the page must
  // still end on the three comments.
  const comments = await holdAnswers(app, COMMENTS)
  await app.tap('重新加载')
  await opinions.letGo()
  await comments.letGo()
  await expect(cards(app)).toHaveCount(3)
})
