/*
 * Takes opinions and demands through their life, from the form to the list, the urging, the rating
 * and the attached files, and checks what is sent on the way. A test that counts writes starts
 * watching before the first tap, and the array it gets fills up while the pages are used. Double
 * taps then have to leave a single write behind. Changed rows and failures are likewise in place
 * before the page asks, and those limited to one time let the next attempt through.
 */
import { expect, test, type App } from './app'
import { tapTwice } from './helpers/gestures'
import { answerWith, changeRows, failRequests, holdAnswers, loseRequests, watchWrites } from './helpers/network'
import { button, cards, dialog, isShown } from './helpers/screen'

const radio = (app: App, name: string) => app.screen.getByRole('radio', { name })
/**
 * The name is matched in part, so this finds the remark in the other editions too, where it reads
 * 基本信息不准确.
 */
const remark = (app: App) => app.screen.getByRole('checkbox', { name: '不准确' })

const HOUSEHOLDS = /mobileterminal\/list/

/**
 * The rows are changed before the tap that loads them, so the form opens for a resident with these
 * values.
 */
async function openForm(app: App, changes: object = { tel: '13911112222' }) {
  await changeRows(app, HOUSEHOLDS, changes)
  await app.tap('服务居民')
  await app.tap('新增民意')
  await isShown(app, '民意汇总')
}

/**
 * Without a stage the list stays at the one it opens with.
 */
async function openList(app: App, stage?: string) {
  await app.tap('民意汇总')
  await expect(cards(app).first()).toBeVisible()
  if (stage) await radio(app, stage).click()
}

test('an opinion is filed at the door once, stands first in the list, and is deleted while it waits', async ({ app }) => {
  await app.login('PartyMember')
  const sent = watchWrites(app, /gridmemberlog\/partymember/)
  // The name is full of characters that have a meaning in addresses, such as &, = and #. It has to
  // come out unchanged in the list at the end.
  await openForm(app, { name: '欧阳&测=试/50%#', tel: '13911112222', gender: null })
  await expect(app.screen).not.toContainText('女')

  // A cancelled remark counts for nothing, so the form is still refused for want of content. Once
  // confirmed, the remark is put in front of the typed words.
  await remark(app).click()
  await app.tap('取消')
  await app.tap('提交')
  await app.isTold('请填写任务具体内容！')
  await remark(app).click()
  await app.tap('确认')
  await radio(app, '投诉').click()
  await app.screen.getByLabel('是否匿名').click()
  await app.fill('具体内容', '楼道灯不亮')

  await failRequests(app, /gridmemberlog/, { times: 1 })
  await app.tap('提交')
  await app.isTold('添加任务失败!')
  // A minute passes between the failed attempt and the next one, so a time of sending in the body
  // would make the two differ.
  await app.page.clock.setSystemTime(Date.now() + 60_000)
  await tapTwice(app, '提交')
  await app.isTold('添加成功!')
  await isShown(app, '我的管理')
  // Two equal bodies are expected, the failed one and the one that got through. A third would mean
  // that the double tap filed the opinion twice.
  expect(sent).toEqual([sent[0], sent[0]])
  expect(sent[0]).toMatchObject({ specificContent: '党建平台上基础信息不准确，需求更新，楼道灯不亮', appAppealType: '3', anonymousOrNot: true })
  // An unknown gender is left out of the body, just as the form didn't show it as 女.
  expect(sent[0]).not.toHaveProperty('gender')

  await app.pressBack()
  await openList(app)
  await expect(cards(app).first()).toContainText(/待审核.*任务类型：无.*欧阳&测=试\/50%#/)
  await app.tap('删除')
  await app.tap('确认')
  await app.isTold('删除成功!')
  // The button that had the focus is gone with its card, so the focus has to go to the screen.
  await expect(app.screen).toBeFocused()
  await expect(cards(app).first()).not.toContainText('欧阳&')
})

test('what is being handled is urged once, and the urging stands in its history', async ({ app }) => {
  await app.login('PartyMember')
  const sent = watchWrites(app, /urging/)
  await openList(app, '处理中')
  await expect(cards(app).first()).toContainText('处理中')
  // Both clicks happen within one script in the page, so no answer can come in between and the
  // second has to be refused before the first is answered.
  await cards(app).first().getByRole('button', { name: '催办' }).evaluate((it: HTMLElement) => { it.click(); it.click() })
  await app.isTold('催办成功!')
  await expect(cards(app).first().getByRole('button', { name: '催办' })).toBeDisabled()
  expect(sent).toHaveLength(1)

  await cards(app).first().getByRole('button', { name: '发起时间' }).click()
  await expect(app.screen).toContainText('民意状态办理中')
  await expect(app.screen.getByRole('region', { name: '办理进度' })).toContainText('第1次催办时间')
  await expect(app.screen.getByRole('region', { name: '处理情况' })).toContainText('处理人电话')
})

test('what is finished is rated once; the list and the marker on the home follow', async ({ app }) => {
  await app.login('PartyMember')
  const sent = watchWrites(app, /taskevaluation/)
  const tile = app.screen.getByRole('button', { name: '评价管理' })
  await expect(tile).toHaveText('评价管理 评价')
  await openList(app, '已办结')
  await expect(button(app, '评价')).toBeVisible()
  // The distance is larger than the list, and the browser stops at its end.
  await cards(app).last().evaluate(card => card.closest('.scroller')!.scrollTo(0, 1e6))
  await app.isTold('到底了')
  // The parts above the stars are held back, so that they grow while the stars are already on the
  // screen.
  const { letGo } = await holdAnswers(app, /results|tasklog|partymember$/)
  await button(app, '评价').click()

  // what comes late above the stars doesn't push them away
  await button(app, '提交').click()
  const lastStars = app.screen.getByRole('radiogroup', { name: '态度' })
  await expect(lastStars).toBeInViewport()
  await letGo()
  for (const late of ['接受任务时间', '处理人电话', '居民评分']) await expect(app.screen).toContainText(late)
  await expect(lastStars).toBeInViewport()

  // Each round sends too early, is told the first aspect still without stars and finds its stars
  // in view. The words become the numbers sent below: 完美 is 5, 一般 is 3 and 满意 is 4.
  for (const [aspect, score] of [['质量', '完美'], ['效率', '一般'], ['态度', '满意']] as const) {
    await button(app, '提交').click()
    await app.isTold(`请对服务${aspect}进行评分！`)
    const stars = app.screen.getByRole('radiogroup', { name: aspect })
    await expect(stars).toBeInViewport()
    await stars.getByRole('radio', { name: score }).click()
  }
  // The renewed list is held back to look at the moment when the old one, still with its button,
  // is on the screen.
  const renewal = await holdAnswers(app, /publicopiniondemands\/list/)
  await tapTwice(app, '提交')
  await app.isTold('评价成功!')
  await expect(radio(app, '已办结')).toBeChecked()
  // A trial click checks whether the button could be clicked without doing it. Its failure within
  // a second means that nobody can rate a second time here.
  await expect(button(app, '评价').click({ trial: true, timeout: 1000 })).rejects.toThrow()
  await renewal.letGo()
  await expect(button(app, '评价')).toHaveCount(0)
  await app.page.waitForTimeout(300) // the list is shorter now, but nobody has scrolled to its end
  expect(await app.page.evaluate(() => (window as unknown as { told: string[] }).told)).not.toContain('到底了')
  // The array must have this length as well, so the two quick taps sent one rating.
  expect(sent).toMatchObject([
    { serviceQualityStars: 5, serviceEfficiencyStars: 3, serviceAttitudeStars: 4, taskInitiationType: 2 },
  ])
  await app.pressBack()
  await expect(tile).toHaveText('评价管理')
})

test('an attached document is handed to the phone, an error page never', async ({ app }) => {
  await app.login('PartyMember')
  // The two names cover two ways: the PDF is downloaded, while the picture opens in a dialog, even
  // with its ending in capitals.
  await changeRows(app, /publicopiniondemands\/list/, { attachment: ['/files/civora/documents/明细.pdf', '/a/b/c/公示.JPG'] })
  await openList(app)
  await cards(app).first().getByRole('button', { name: '发起时间' }).click()

  // The second answer has status 200 and is still no document, so the status alone can't decide.
  // Each route serves one request, and the third attempt reaches the real file.
  for (const answer of [{ status: 404, body: 'Not found' }, { contentType: 'text/html', body: '<h1>请登录</h1>' }]) {
    await app.page.route(/\.pdf$/, route => route.fulfill(answer), { times: 1 })
    await app.tap('明细.pdf')
    await app.isTold('文件下载失败')
  }
  const download = app.page.waitForEvent('download')
  await app.tap('明细.pdf')
  await app.isTold('文件下载成功')
  expect((await download).suggestedFilename()).toBe('明细.pdf')

  await app.page.route(/\.JPG$/, route => route.fulfill({ status: 404 }))
  await app.tap('公示.JPG')
  await expect(dialog(app)).toBeVisible()
  await app.isTold('文件下载失败')
})

test('the community\'s configuration decides between the two pages, and its failure is told', async ({ app }) => {
  await app.login('PartyMember')
  await openList(app)
  const openFirst = () => cards(app).first().getByRole('button', { name: '发起时间' }).click()

  await failRequests(app, '**/shequ.json*')
  await openFirst()
  await app.isTold('获取失败,请重试!')
  // With an empty list in the configuration the same tap leads to the other page, which names the
  // source and has no state.
  await answerWith(app, '**/shequ.json*', { minyi: [] })
  await openFirst()
  await expect(app.screen).toContainText('民意来源')
  await expect(app.screen).not.toContainText('民意状态')
})

test('in the other editions a resident without a phone is refused, and the community gets its own opinion', async ({ app }) => {
  await app.login('PartyMember', 3)
  // The configuration stays lost throughout, so the opinion opened at the end shows that this
  // edition does without it.
  await loseRequests(app, '**/shequ.json*')
  await openForm(app, { tel: null })
  await expect(app.screen).toContainText('联系电话暂无')
  await app.isTold('请修正手机号码！') // before anything is typed
  await expect(remark(app)).toHaveText('基本信息不准确')
  await app.page.setViewportSize({ width: 320, height: 400 }) // as with the keyboard up
  // Thirty lines on a small screen push the phone number out of view. The refusal has to scroll
  // back to it, since that is what needs correcting.
  await app.fill('具体内容', '修灯\n'.repeat(30))
  await app.photoField().scrollIntoViewIfNeeded()
  await app.tap('提交')
  await app.isTold('请修正手机号码！')
  await expect(app.screen.getByText('暂无')).toBeInViewport()
  await app.tap('返回')

  await app.tap('新增公共需求')
  await app.fill('具体内容', '广场缺少座椅')
  // The remark is about a resident's data, so it has no place where the community itself is
  // served.
  await expect(remark(app)).toHaveCount(0)
  await app.addPhotos(2, '描述图片')
  await app.tap('提交')
  await isShown(app, '我的管理')
  await app.pressBack()
  await openList(app)
  await cards(app).first().getByRole('button', { name: '发起时间' }).click()
  await expect(app.screen).toContainText(/服务对象社区.*广场缺少座椅/)
  await expect(app.screen.getByRole('button', { name: '查看图片' })).toHaveCount(2)
})

test('a grid member\'s demand needs no phone, and stands among the resident\'s logs', async ({ app }) => {
  await app.login('GridMember')
  // The same missing phone that stops a party member's form must not stop this one.
  await changeRows(app, HOUSEHOLDS, { tel: null })
  await app.tap('我的网格')
  await app.tap('添加诉求')
  await app.fill('民意内容', '申请安装扶手')
  await app.addPhotos(1, '民意凭证')
  await app.tap('提交')
  await app.isTold('上传成功')
  await isShown(app, '我的网格')
  await app.tap('查看日志')
  await isShown(app, '查看日志')
  await app.screen.getByRole('button', { name: '走访' }).first().click()
  await expect(app.screen).toContainText('申请安装扶手')
})

test('a public demand begins with the grid member\'s own name and phone', async ({ app }) => {
  await app.login('GridMember', 1)
  const sent = watchWrites(app, /gridtaskcenter/)
  await app.tap('我的网格')
  await app.tap('公共需求')
  await app.fill('民意内容', '路灯不亮')
  await app.tap('提交')
  await app.isTold('请填写完整信息后，再提交！')
  await app.fill('居住地址', '梧桐巷口')
  // The address was asked for, but the phone was there from the start and can be replaced.
  await expect(app.screen.getByLabel('联系电话')).toHaveValue('13800000101')
  // The spaces are taken out before sending, so 139 0000 2222 arrives as 13900002222.
  await app.fill('联系电话', '139 0000 2222') // as phones copy it
  await tapTwice(app, '提交')
  await app.isTold('提交成功')
  await isShown(app, '我的网格')
  expect(sent).toMatchObject([{ partiesTel: '13900002222', partiesAddress: '梧桐巷口', specificContent: '路灯不亮' }])
})
