/*
 * Follows community tasks through their life: published, claimed, closed, rated, urged, and
 * affairs reviewed by a secretary. Most tests open a filtered list, remember a task by its number,
 * act on it and then look for it in the list again. What is sent gets recorded, because closing
 * decides which members are credited. Answers are lost, held or changed between two steps, to show
 * that the page reads the claimers anew before it sends anything.
 */
import type { TaskResultRecord } from '../src/api/taskcenter'
import { expect, test, type App } from './app'
import { tapTwice, tapThrough } from './helpers/gestures'
import { answerWith, failRequests, holdAnswers, loseRequests, watchRequests, watchWrites } from './helpers/network'
import { button, cards, dialog } from './helpers/screen'
import { choose, chooseAsOffered } from './helpers/wheels'

const tick = (app: App, nth: number) => app.screen.getByRole('checkbox').nth(nth)

async function openList(app: App, category: string, state: string) {
  await app.login('AdminMember')
  await app.tap('任务列表')
  await app.screen.getByRole('tab', { name: category }).click()
  await app.screen.getByRole('radio', { name: state }).click()
  await expect(cards(app).first()).toBeVisible()
}

/** The last card with this text; found again by its number, whatever becomes of the task. */
async function taskWith(app: App, text: string) {
  const number = await cards(app).filter({ hasText: text }).last().getByText('任务编号').textContent()
  // The locator is searched anew at each use, so a count of 0 later means that the task has left
  // the list.
  return cards(app).filter({ hasText: number! })
}

const taskFor = (app: App, people: number) => taskWith(app, `计划任务完成人数：${people}已认领`)

/**
 * The names go to the star rows from the top, so two names leave the third row without a rating.
 */
async function giveStars(app: App, ...names: string[]) {
  for (const [i, name] of names.entries()) await app.screen.getByRole('radiogroup').nth(i).getByRole('radio', { name }).click()
}

async function publishFrom(app: App, category: string) {
  await openList(app, category, '全部')
  await cards(app).last().scrollIntoViewIfNeeded()
  await failRequests(app, '**/grid/list*', { times: 1 })
  const published = watchRequests(app, /\/taskcenter\/add$/)

  await app.tap('添加志愿者任务')
  // The signs & = / % # have a meaning in addresses. The name has to come back unchanged in the
  // details, so they must be escaped wherever it travels in one.
  const entries = {
    发起单位: '欧阳&测=试/50%#', 联系电话: '15400000001', 任务地址: '北门', 具体内容: '清扫积雪', 集合地点: '门卫室', 所需人数: '10', 任务时长: '1.5',
  }
  for (const [label, value] of Object.entries(entries)) await app.fill(label, value)
  await app.addPhotos(2)
  await choose(app, '征集范围', '晴川第二网格') // the grids are asked for again
  await choose(app, '任务完成凭证', '无需上传凭证')
  await app.tap('预览')
  // The limit includes 10 itself: 10 people need a proof, 9 don't.
  await app.isTold('10人以上的大型任务必须要上传凭证')
  await app.fill('所需人数', '9')
  await chooseAsOffered(app, '集合日期', '集合时间', '任务开始日期')
  await app.tap('预览')
  // The start date has been chosen but not its time, and the preview stays closed until it is.
  await app.isTold('您所填写的信息不完善')
  await chooseAsOffered(app, '任务开始时间')
  await app.tap('预览')
  await app.tap('返回修改')
  // One field is changed after the preview; the others must have kept their values, as they are
  // not filled in again.
  await app.fill('具体内容', '清扫北门积雪')
  await app.tap('预览')
  await expect(app.screen).toContainText('征集范围晴川第二网格')
  await tapTwice(app, '确认发布')
  await app.isTold('添加成功！')

  await expect(cards(app).first()).toContainText('清扫北门积雪')
  // The list had been scrolled far down, so it has to return to its top for the new card to be
  // seen.
  await expect(cards(app).first()).toBeInViewport()
  expect(published).toHaveLength(1)
  await cards(app).first().click()
  await expect(app.screen).toContainText('发起单位欧阳&测=试/50%#')
  await expect(app.screen).toContainText('任务时长1.5小时')
  await expect(app.screen.locator('img')).toHaveCount(2)
  // An image that failed to load would have a natural width of 0.
  await expect(app.screen.locator('img').last()).toHaveJSProperty('naturalWidth', 192)
}

// the first of these lists has no place for it
for (const category of ['社区事务', '志愿者任务']) {
  test(`a volunteer task is published from far down in ${category}, with two photos, once, and found with them`, ({ app }) =>
    publishFrom(app, category))
}

test('a task is closed with the community\'s proof and its people are rated; the list follows', async ({ app }) => {
  await openList(app, '志愿者任务', '待分配')
  const task = await taskFor(app, 12)
  await button(task, '确认办结').click()
  await expect(app.screen).toContainText('任务认领人员：')
  await app.tap('确认办结')
  await app.isTold('请输入处理结果')
  await app.fill('处理结果', '清扫完毕')
  await app.addPhotos()
  await app.tap('确认办结')
  await button(dialog(app), '继续办结').click() // without a description
  // Box 0 is "全选", so this takes the tick from the third of three claimers.
  await tick(app, 3).click()
  await app.tap('确认办结')
  await expect(dialog(app)).toContainText('本次任务3人认领，2人完成')
  const renewal = await holdAnswers(app, '**/taskcenter/list?*')
  await app.tap('继续办结')
  await expect(dialog(app)).toContainText('办结成功！')
  await app.pressBack()
  await expect(cards(app).first()).toBeVisible()
  // The renewed list is still held, so the old card is there. Its button must not take a tap, or
  // the task could be closed a second time; the trial has to fail within a second.
  await expect(button(task, '确认办结').click({ trial: true, timeout: 1000 })).rejects.toThrow()
  await renewal.letGo()
  await expect(task).toHaveCount(0)

  await app.screen.getByRole('radio', { name: '待评价' }).click()
  await button(task, '评价').click()
  await app.tap('去评价')
  await tick(app, 2).click()
  await tick(app, 0).click() // "全选" has kept its own tick
  await app.tap('评价')
  // Both members have lost their ticks by now, the second by himself and the first through "全选".
  await app.isTold('至少请选择一位党员')
  await tick(app, 1).click()
  await app.tap('评价')
  await expect(dialog(app)).toContainText('所选的1位党员评价打分，还剩1位')
  await app.tap('继续评价')
  const ratings = watchWrites(app, /taskevaluation/)
  await expect(app.screen).toContainText('服务质量')
  await giveStars(app, '完美', '失望')
  await app.tap('提交评价')
  await app.isTold('请对完成情况做出评价')
  await giveStars(app, '完美', '失望', '满意')
  await tapTwice(app, '提交评价')
  await button(dialog(app), '点击返回').click()
  // One record in spite of two taps, with the stars in the order of the rows.
  expect(ratings).toMatchObject([{ serviceQualityStars: 5, serviceEfficiencyStars: 2, serviceAttitudeStars: 4 }])

  await button(task, '评价').click()
  await app.tap('去评价')
  await expect(app.screen.getByRole('checkbox')).toHaveCount(2) // "全选", and the one who is left
  await app.tap('评价')
  await giveStars(app, '满意', '满意', '满意')
  await app.tap('提交评价')
  await button(dialog(app), '点击返回').click()
  await expect(cards(app).first()).toBeVisible()
  await expect(task).toHaveCount(0)

  await app.screen.getByRole('radio', { name: '已完结' }).click()
  await task.click()
  // Two ratings are averaged: 5 and 4 give 4.5, which reads as "完美", 2 and 4 give 3, "一般", and
  // twice 4 stays "满意".
  await expect(app.screen).toContainText(/社区评分：\s*质量：完美效率：一般态度：满意/)
})

test('nobody loses points because the claimers could not be read, or a proof came late', async ({ app }) => {
  await openList(app, '志愿者任务', '待分配')
  const closings = watchWrites(app, /administrator$/)
  await failRequests(app, '**/results', { times: 1 })
  await button(await taskFor(app, 10), '确认办结').click()
  await app.isTold('获取任务认领人员失败')
  // As long as the claimers are unknown, closing would credit nobody, so the button is locked.
  await expect(button(app, '确认办结')).toBeDisabled()
  await app.tap('重新加载')
  await app.tap('确认办结')

  // only the second of three has handed in pictures
  await loseRequests(app, '**/results', { times: 1 })
  await button(app, '查看详情').nth(1).click()
  await app.tap('重新加载') // "无" would cost the member the credit
  await expect(app.screen.locator('img')).toHaveCount(1)
  await app.pressBack()
  await app.tap('确认办结')
  await app.isTold('未上传任务完成凭证，请联系党员上传！')
  // The first and the third claimer have lost their ticks, and the refusal has sent nothing.
  await expect(app.screen.getByRole('checkbox', { checked: false })).toHaveCount(2)
  expect(closings).toEqual([])

  let claimers: TaskResultRecord[] = []
  // The real answer is fetched and one proof is added to it, as if the first claimer had handed it
  // in since the page was opened.
  await app.page.route('**/results', async route => {
    claimers = await (await route.fetch()).json() as TaskResultRecord[]
    claimers[0]!.voucherPicturesImagePath = ['/files/civora/photos/late.jpg']
    await route.fulfill({ json: claimers })
  })
  await tick(app, 1).click()
  await app.tap('确认办结')
  await expect(dialog(app)).toContainText('3人认领，2人完成')
  await app.tap('继续办结')
  await expect(dialog(app)).toContainText('办结成功！')
  // The first is credited after his tick was set again by hand; the third is still without
  // pictures and stays out.
  expect(closings).toEqual([{ userId: [claimers[0]!.userId, claimers[1]!.userId] }])
})

test('whoever claims a task while it is being closed is shown first, and then credited', async ({ app }) => {
  await openList(app, '志愿者任务', '待分配')
  const closings = watchWrites(app, /administrator$/)
  const [first, second] = [{ userId: 901, userName: '欧阳明' }, { userId: 902, userName: '司马青' }]
    .map(one => ({ ...one, voucherPicturesImagePath: ['/files/civora/photos/late.jpg'] }))
  // The closing is answered here and doesn't reach the server, which knows nothing of these two
  // claimers.
  await answerWith(app, '**/administrator', {})
  await answerWith(app, '**/results', [])
  await button(await taskFor(app, 10), '确认办结').click()
  await expect(app.screen).toContainText('任务认领人员：')
  await app.tap('确认办结')
  await expect(app.screen).toContainText('没有任务认领人员')

  await answerWith(app, '**/results', [first])
  await tapThrough(button(app, '确认办结'), '欧阳明')
  // The claimers are read again on the tap. A new one stops the closing and is shown with a tick,
  // so that he can be looked at first.
  await app.isTold('欧阳明 刚刚认领')
  await expect(tick(app, 1)).toBeChecked()

  // and one more while the notice is read
  await tick(app, 1).click()
  await app.tap('确认办结')
  await expect(dialog(app)).toContainText('1人认领，0人完成')
  await answerWith(app, '**/results', [first, second])
  // They are read once more between the notice and the sending, so the notice's numbers can't be
  // outdated when the task is closed.
  await app.tap('继续办结')
  await app.isTold('司马青 刚刚认领')
  expect(closings).toEqual([])

  await tick(app, 1).click()
  await app.tap('确认办结')
  await expect(dialog(app)).toContainText('办结成功！')
  // The second never had to be ticked by hand: he came with a tick, and the first has got his
  // back.
  expect(closings).toEqual([{ userId: [901, 902] }])
})

test('an urging leaves the list where it was, also when neither it nor the operation status can be had', async ({ app }) => {
  await failRequests(app, '**/operationstatus*')
  await openList(app, '任务分配', '处理中')
  await app.isTold('获取失败,请重试!')
  const task = await taskWith(app, '催办')
  await loseRequests(app, '**/taskcenter/list?*', { times: 1 })
  await button(task, '催办').click()
  await app.isTold('催办成功!')
  await app.isTold('获取失败,请重试!')
  // The renewal was lost after the urging had worked, so the old cards have to stay, and with them
  // the place.
  await expect(task).toBeInViewport()
  await task.click()
  // The details know of the urging, although the list could not be renewed.
  await expect(app.screen).toContainText('第1次催办时间：')
  await expect(app.screen.getByRole('button', { name: '拨打' })).toBeVisible()
  await app.pressBack()
  await expect(task).toBeInViewport()
})

test('a secretary works through more than a page of affairs', async ({ app }) => {
  await app.login('CommunitySecretary', 3)
  await app.tap('推送审核')
  await expect(cards(app)).toHaveCount(10)
  const opinion = dialog(app).getByRole('textbox')
  const review = () => button(cards(app).first(), '审核').click()

  await failRequests(app, '**/secretaryopinions*', { times: 1 })
  await review()
  await opinion.fill('材料不全')
  await app.tap('驳回')
  await app.isTold('数据异常!')
  const sent = watchWrites(app, /secretaryopinions/)
  // The dialog has stayed open with its words after the failure, so a second tap is enough.
  // Recording began in between, which makes this refusal the first entry.
  await app.tap('驳回')
  await app.isTold('处理成功!')
  await review()
  // The words of the last refusal are offered again for the next affair.
  await expect(opinion).toHaveValue('材料不全')
  await app.tap('取消')

  // One refusal and 11 approvals make 12 affairs, more than the 10 of the first page. Each one
  // handled leaves the list, so the first card is the next in line, and the rest has to be fetched
  // on the way.
  for (let left = 11; left > 0; left--) {
    await review()
    await button(dialog(app), '通过').click()
    await app.isTold('处理成功!')
  }
  await expect(app.screen).toContainText('暂无需要处理的社区事务!')
  // An approval carries no reason, even after a refusal whose words were offered again.
  expect(sent.slice(0, 2)).toEqual([
    { isThrough: false, reason: '材料不全', secretaryOpinions: '' },
    { isThrough: true, reason: '', secretaryOpinions: '' },
  ])
})
