/*
 * Mounts the whole app once and opens its pages by their routes, to check what they show and do
 * while the server stays silent. Every test starts from the same page with an empty record of
 * requests. `show` opens a route and gives the content of the page on top, which the tests then
 * read or click.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import App from '@/App.vue'
import { http } from '@/platform/http'
import { open, relaunch, topPage, type Query } from '@/platform/pages'
import { notice } from '@/platform/toast'
import browserConsole from 'node:console'

/**
 * A promise that never settles: no page gets data, and none gets a failure to report either.
 */
const send = vi.spyOn(http, 'send').mockReturnValue(new Promise(() => {}))
createApp(App).mount(document.body.appendChild(document.createElement('div')))

async function show(route: string, query?: Query) {
  await open(route, query)
  // Vue renders in the next tick; before it, the new page's elements may not be there.
  await nextTick()
  return document.querySelector('.place:not(.isCovered) .scroller')!
}

// The record is cleared after the relaunch, so that requests made by the first page don't count.
beforeEach(async () => {
  await relaunch('/pages/login/yinsi')
  send.mockClear()
})

// Patterns with ^ and $ allow nothing else on the page, the others only look for their words in
// this order.
test.each([
  ['/pages/index/myOffer/addcontent', /添加申请.*2020-01-01.*收件人\s*请选择.*图片0\/4.*返回提交/],
  ['/pages/index/myOffer/content', /修改申请.*收件人王主任请选择/],
  ['/pages/logs/write', /走访记录走访对象.*每日报表今日完成工作.*每周报表.*每月报表/],
  ['/pages/logs/statement', /今日完成工作.*需协调工作备注图片0\/4.*附件0\/4取消提交日志/],
  ['/pages/index/admin/more', /重点人员\s*下沉党员\s*应急管理/],
  ['/pages/partybranch/work/index', /^民意征集工作日志服务认领$/],
  ['/pages/committee/work/index', /^民意征集工作日志服务认领$/],
  ['/pages/generalPartyBranch/work/index', /^民意征集工作日志服务认领$/],
  ['/pages/partyMember/home', /政策解读\s*评价管理/],
  ['/v1/partyMember/home', /政策解读\s*积分排名/],
  ['/v2/gridMember/gridMember', /我的网格\s*数据核采/],
  ['/v3/communitySecretary/home', /推送审核/],
])('%s shows %s', async (route, words) => {
  expect((await show(route)).textContent).toMatch(words)
})

test('a report goes back without being sent, and claims nothing', async () => {
  const page = await show('/pages/logs/statement')
  page.querySelector<HTMLElement>('footer .wide')!.click()
  // The path is that of the page from `beforeEach`, so the report has been left.
  expect([topPage.value!.route.path, notice.text, send.mock.calls]).toEqual(['/pages/login/yinsi', '', []])
})

// The second address contains an https one, so looking for that anywhere in the text wouldn't do.
test.each([
  ['https://example.org/a?b=c', true],
  ['javascript:alert(1)//https://example.org', false],
  ['data:text/html,<p>', false],
  ['/index.html', false],
])('%s is framed, apart from the app: %s', async (url, isFramed) => {
  if (isFramed) vi.spyOn(browserConsole, 'error').mockReturnValueOnce() // the test's browser loads no frame, and says so
  const frame = (await show('/pages/login/index2', { url })).querySelector('iframe')
  // Without `allow-same-origin` the framed page gets an origin of its own and can't reach the
  // app's storage.
  expect(frame && [frame.src, frame.getAttribute('sandbox')]).toEqual(isFramed ? [url, 'allow-scripts allow-popups'] : null)
})
