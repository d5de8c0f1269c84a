/*
 * Works through the registers a grid member keeps (removed people, shops, registrations, QR codes)
 * and the access to identity numbers that a secretary grants. Tests open a list, act on a card or
 * in a dialog, and check that the list follows. Many let a request fail once or arrive late, to
 * see that choices and entered texts survive and that an old answer doesn't replace newer content.
 * Locators are looked up afresh on each use, so one constant can be checked before and after a
 * change.
 */
import { App, expect, test } from './app'
import { search } from './helpers/gestures'
import { answerWith, changeRows, failRequests, holdAnswers } from './helpers/network'
import { button, cardOf, cards, dialog } from './helpers/screen'
import { turnWheel } from './helpers/wheels'

/**
 * Matches a number written out in full, 17 digits and then a digit or a capital X; one with masked
 * digits doesn't match.
 */
const ID_NUMBER = /\d{17}[\dX]/

const candidates = (app: App) => dialog(app).getByRole('article')

/**
 * Waiting for ten cards makes sure the list is there before a test searches it or counts what is
 * missing. A register with fewer rows can't be opened with this.
 */
async function openRegister(app: App, name: string) {
  await app.tap('工作台')
  await app.tap(name)
  await expect(cards(app)).toHaveCount(10)
}

test('the secretary gives access on her phone, and the numbers come and go on the grid member\'s', async ({ app, browser }) => {
  test.slow()
  // A context of its own keeps the two users' storage apart; they share just the cookies that
  // exist before either logs in.
  const phone = await browser.newContext()
  await phone.addCookies(await app.page.context().cookies())
  const member = new App(await phone.newPage())
  await member.page.clock.install()
  await member.login('GridMember', 1)
  await member.tap('我的网格')
  await expect(cards(member)).toHaveCount(10)
  await expect(member.screen).not.toContainText(ID_NUMBER)

  await app.login('CommunitySecretary', 1)
  await app.tap('授权管理')
  await app.tap('管理')
  await app.tap('授权')
  await app.isTold('请选择网格员！')
  const granted = app.screen.getByRole('region', { name: '已授权' }).getByRole('listitem')
  // Disabled buttons are left out, so the text lists below name exactly the actions that can be
  // taken for the current choice.
  const offered = app.screen.locator('footer').getByRole('button', { disabled: false })
  const tick = (name: string) => app.screen.getByRole('checkbox', { name }).click()
  await tick('孙丽')
  await expect(offered).toHaveText(['授权'])
  await app.tap('授权')
  await turnWheel(app, '4 小时')
  // Fails one request, so the same choice of person can be submitted again without ticking her
  // anew.
  await failRequests(app, /authorization/, { times: 1 })
  await app.tap('确认授权')
  await app.isTold('授权失败!')
  await app.tap('授权') // she is still chosen
  await turnWheel(app, '1 小时')
  await app.tap('确认授权')
  // The first minute may have begun to run down by the time the text is read, hence 59 or 60.
  await expect(granted).toHaveText([/孙丽剩余时长：(59|60)分钟/])

  await member.page.clock.fastForward(10_000)
  await expect(cards(member).first()).toContainText(ID_NUMBER)
  await member.pressBack()
  await openRegister(member, '移除人员列表')
  await cards(member).first().click()
  await expect(member.screen).toContainText(/身份证号\d{17}/)

  await tick('孙丽')
  await expect(offered).toHaveText(['撤销授权', '延长授权时限'])
  await app.tap('延长授权时限')
  await turnWheel(app, '8 小时')
  // The extension is added to what is left: about 60 + 480 = 540 minutes, read as 539 or 540.
  // Eight hours counted from now would be 480 and not match.
  await expect(granted).toHaveText([/剩余时长：5[34]\d分钟/])
  await tick('全选')
  await expect(offered).toHaveText(['撤销授权'])
  await app.screen.getByRole('listitem').last().click()
  await expect(app.screen.getByRole('checkbox', { name: '全选' })).not.toBeChecked()
  await app.tap('撤销授权')
  await app.tap('确认')
  await app.isTold('撤销成功!')
  await expect(app.screen.getByRole('region', { name: '未授权' })).toContainText('孙丽')

  await member.page.clock.fastForward(10_000)
  await expect(member.screen).not.toContainText(ID_NUMBER)
  await member.pressBack()
  // Waiting starts before the pull and is awaited after it, or a quick answer could be missed. The
  // text of the answer is checked because the screen alone wouldn't show a number that is sent but
  // hidden.
  const answer = member.page.waitForResponse(/removemember\/list/)
  await member.pullDown()
  expect(await (await answer).text()).not.toMatch(ID_NUMBER)
  await phone.close()
})

test('a removed person is found in the register and put back, labels included', async ({ app }) => {
  const name = '王振强'
  // Used before the removal and after the restoration, so the label 残疾人 must survive both. It
  // begins at 我的网格, which is why app.start() comes before the second call.
  const isInHousehold = async () => {
    await app.tap('我的网格')
    await app.tap('王康')
    await app.tap(name)
    await expect(cardOf(app, name)).toContainText('残疾人')
  }
  await app.login('GridMember', 1)
  await isInHousehold()
  await app.tap('移除')
  // Unless encoded, & and % would be cut off or garbled in a URL; the register must show the
  // reason unchanged.
  await dialog(app).getByRole('textbox').fill('迁往外地 & 50%')
  await app.tap('移除类型')
  await turnWheel(app, '其他')
  await app.tap('确定')
  await app.isTold('移除成功!')
  await app.start()

  await openRegister(app, '移除人员列表')
  await search(app, name)
  await expect(cards(app)).toHaveText([/操作人姓名：孙丽移除类型：其他移除原因：迁往外地 & 50%/])
  await app.tap(name)
  await expect(app.screen).toContainText(`姓名${name}性别`)
  await app.pressBack()
  await app.tap('还原')
  await app.tap('确认')
  await app.isTold('还原人员成功！')
  // The search ends with the restoration: ten cards are back instead of the one found, and his
  // must not be among them.
  await expect(cards(app)).toHaveCount(10)
  await expect(cardOf(app, name)).toHaveCount(0)

  // The whole text of the card that is about to be deleted; another one has to move up into its
  // place.
  const next = (await cards(app).first().textContent())!
  await app.tap('删除')
  await app.tap('确认')
  await app.isTold('删除人员成功！')
  await expect(cards(app).first()).not.toHaveText(next)

  await app.start()
  await isInHousehold()
})

for (const { edition, card, lines, photos } of [
  { edition: 1, card: /承租人姓名：.+重点管理：是/, lines: /承租人身份证\d{17}.+合同到期时间[\d-]{10}重点管理是/, photos: '门店全景' },
  { edition: 2, card: /企业类型：企业/, lines: /统一纳税人编号91.+从业人员姓名.+联系方式暂无/, photos: '门店照片' },
] as const) {
  test(`a shop of edition ${edition} is found, its papers are looked at, and it is deleted`, async ({ app }) => {
    await app.login('GridMember', edition)
    await openRegister(app, '门店列表')
    await search(app, '超市')
    await expect(cards(app)).toHaveText([card])
    await app.tap('惠民超市')
    await expect(app.screen).toContainText(lines)
    await expect(app.screen).not.toContainText('缴费记录')
    const photo = button(app.screen.getByRole('region', { name: photos }), '查看图片2')
    await photo.click()
    await expect(dialog(app)).toContainText('2 / 3')
    // A picture that failed to load has a natural width of 0, so this proves more than the
    // presence of the img element.
    await expect(photo.locator('img')).toHaveJSProperty('naturalWidth', 800)
    // Back first closes the viewer and leaves the details open; it takes a second one to reach the
    // list.
    await app.pressBack()
    await expect(dialog(app)).toHaveCount(0)
    await app.pressBack()

    await failRequests(app, /storesmember\/\d/, { times: 1 })
    await app.tap('删除')
    await app.tap('确认')
    await app.isTold('删除失败！')
    // After the failure the search result stays. After the success below, the search box is empty
    // and the full list starts with another shop.
    await expect(cards(app)).toHaveText([card])
    await app.tap('删除')
    await app.tap('确认')
    await app.isTold('删除成功！')
    await expect(app.screen.getByRole('searchbox')).toHaveValue('')
    await expect(cards(app).first()).toContainText('老王五金店')
  })
}

test('a registration without proposals is bound to whom the search finds; a failure loses nothing', async ({ app }) => {
  await app.login('GridMember')
  await openRegister(app, '居民身份认证')
  await button(cardOf(app, '幸福一家'), '核实').click()
  await expect(dialog(app)).toContainText('当前人员地址：无')
  // With nobody proposed, the dialog goes straight to the search and lists ten people before a
  // name is entered.
  await expect(candidates(app)).toHaveCount(10)
  await dialog(app).getByLabel('人员姓名').fill('赵春云')
  await app.tap('搜索')
  await expect(candidates(app)).toHaveText([/赵春云.*居民/])

  await failRequests(app, /binding/, { times: 1 })
  await app.tap('绑定')
  await app.isTold('绑定失败！')
  await expect(dialog(app).getByLabel('人员姓名')).toHaveValue('赵春云')
  await app.tap('绑定')
  await app.isTold('绑定成功！')
  await expect(dialog(app)).toHaveCount(0)
  await expect(cards(app)).toHaveCount(10)
  await expect(cardOf(app, '幸福一家')).toHaveCount(0)
})

test('a registration is new only if the server says so, and no answer to who it may be leads to the search', async ({ app }) => {
  await app.login('GridMember')
  // null is neither yes nor no. The card must then offer the same two buttons as an ignored
  // registration, not those of a new one.
  await changeRows(app, /notregistered/, { isIgnore: null })
  await openRegister(app, '居民身份认证')
  await expect(cards(app).first().getByRole('button')).toHaveText(['删除', '重新核实'])
  // An empty body isn't even valid JSON; it has to end in the search, not in an error.
  await app.page.route(/similar\/\d/, route => route.fulfill({ body: '' }))
  await app.tap('重新核实')
  await expect(dialog(app)).toContainText('当前人员地址：')
  await expect(candidates(app)).toHaveCount(10)
})

test('late proposals are offered neither for another registration nor in place of a search', async ({ app }) => {
  await app.login('GridMember')
  await openRegister(app, '居民身份认证')
  // Opens the first registration while its proposals are held back. The caller decides when they
  // arrive by calling the returned function.
  const verifyFirst = async () => {
    const { letGo } = await holdAnswers(app, /similar\/701/, { times: 1 })
    await button(cards(app).first(), '核实').click()
    await expect(dialog(app)).toContainText('人员信息：')
    return letGo
  }

  let letGo = await verifyFirst()
  await app.tap('取消')
  await expect(candidates(app)).toHaveCount(10)
  await letGo()
  // Scrolling to the end loads the next ten. Reaching 20 shows that the search list is still in
  // use after the late proposals have come in.
  await candidates(app).last().scrollIntoViewIfNeeded()
  await expect(candidates(app)).toHaveCount(20)
  await app.tap('关闭')

  letGo = await verifyFirst()
  // The dialog is closed and opened for someone else, so the held answer now belongs to a
  // registration that is no longer shown. Checking the candidates before and after letGo() shows
  // that it is ignored.
  await app.tap('关闭')
  await button(cardOf(app, '田满仓'), '核实').click()
  await expect(candidates(app)).toHaveText([/田满仓.*村民/])
  await letGo()
  await expect(candidates(app)).toHaveText([/田满仓.*村民/])
  await app.tap('绑定')
  await app.isTold('绑定成功！')
})

test('a second tap on "取消" binds nobody who comes to lie under it', async ({ app }) => {
  await app.login('GridMember')
  await openRegister(app, '居民身份认证')
  await app.tap('核实')
  // A trial click waits until the button could be clicked but doesn't click it, so any protection
  // from the opening itself is over by then.
  await button(candidates(app).first(), '绑定').click({ trial: true }) // the sheet has been open for a while
  // Measured inside the page, because a round trip from the test could come after the moment that
  // matters. The observer is set up before the click so that it sees the first change that leaves
  // a bind button in the panel. With pointer-events at none, a second tap can't hit that button.
  const isHit = await button(dialog(app), '取消').evaluate((cancel: HTMLElement) => new Promise(resolve => {
    const panel = cancel.closest('[role=dialog]')!
    new MutationObserver(() => {
      const bind = panel.querySelector('article button')
      if (bind) resolve(getComputedStyle(bind).pointerEvents !== 'none')
    }).observe(panel, { childList: true, subtree: true })
    cancel.click()
  }))
  expect(isHit).toBe(false)
})

test('a registration is found by its address, ignored and deleted', async ({ app }) => {
  await app.login('GridMember')
  await openRegister(app, '居民身份认证')
  await app.tap('搜索方式')
  await turnWheel(app, '地址')
  await search(app, '南塘村')
  await expect(cards(app)).toHaveText([/田满仓/])
  await app.tap('忽略')
  await app.tap('确认')
  // Ignoring doesn't remove the registration: it stays in the search result and can be verified
  // again.
  await expect(cardOf(app, '田满仓').getByRole('button')).toHaveText(['删除', '重新核实'])

  await search(app, '田满仓') // by name again
  await expect(cards(app)).toHaveCount(1)
  await app.tap('删除')
  await app.tap('确认')
  await app.isTold('删除操作成功！')
  await search(app, '田满仓')
  await expect(app.screen).toContainText('找不到数据')
})

test('a party member is given a QR code', async ({ app }) => {
  await app.login('GridMember', 1)
  await app.tap('党员二维码')
  await app.tap('添加二维码')
  // The form reports one gap at a time, first the missing party member and then the missing phone
  // number.
  await app.tap('提交')
  await app.isTold('请选择党员!')
  await app.tap('请选择')
  await turnWheel(app, '陈志远')
  await app.tap('提交')
  await app.isTold('请填写电话！')
  await app.fill('服务电话', '05550199')
  await app.fill('服务范围', '梧桐巷东段')
  await app.tap('提交')
  await expect(cards(app).first()).toContainText(/党员姓名：陈志远.*服务范围：梧桐巷东段/)
  await cards(app).first().click()
  await expect(button(app, '查看二维码图片').locator('img')).toHaveJSProperty('naturalWidth', 320)
})

test('a corrected code stays with its owner, though another member has the same name', async ({ app }) => {
  await app.login('GridMember', 1)
  await app.tap('党员二维码')
  // The whole match, name and phone number together, since the name 李伟 alone wouldn't tell the two
  // members apart.
  const [owner] = /党员姓名：李伟党员电话：\d+/.exec((await cards(app).first().textContent())!)!
  await cards(app).first().click()
  // The list of members fails, but the form still opens with the code's own data. A phone number
  // entered before the reload must be kept.
  await failRequests(app, /partymember\/list/, { times: 1 })
  await app.tap('修改')
  await app.isTold('获取党员失败!')
  await expect(app.screen.getByRole('heading')).toHaveText('修改二维码信息')
  await expect(app.screen.getByLabel('服务范围')).toHaveValue('清源路1号院')
  await app.fill('服务电话', '05550199')
  await app.tap('加载失败，点击重新加载')
  await expect(app.screen).toContainText('李伟')
  await app.tap('提交')
  await expect(app.screen).toContainText('服务电话05550199')
  await app.pressBack()
  await expect(cards(app).first()).toContainText(`${owner}服务电话：05550199`)
})

test('a code that no longer exists leads back to a renewed list', async ({ app }) => {
  await app.login('GridMember', 1)
  await app.tap('党员二维码')
  await expect(cards(app)).toHaveCount(10)
  // Replaced after the list has been shown, so the card can still be tapped although its code is
  // gone. The empty message can then come only from a list that was asked for again.
  await answerWith(app, /serialnumber/, {})
  await answerWith(app, /qrcodeinfo\/list/, { data: [], count: 0 })
  await cards(app).first().click()
  await expect(app.screen).toContainText('暂无二维码信息列表!')
})
