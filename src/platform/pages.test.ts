/*
 * Drives the real page stack through the mounted app, with routes that lead to small logging
 * pages. The lifecycle tests run a step through `during` and compare the order in which pages
 * hide, load, show and close; the others look at the top page, the loading notice or the calls to
 * the browser's history. Stack, tabs and log are shared by the tests, so each starts from a
 * relaunched home page.
 */
import { createApp, defineComponent, h, nextTick } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import App from '@/App.vue'
import { usePage } from './page'
import { alivePages, back, followHistory, open, redirect, relaunch, stayFor, switchTab, topPage, userBack } from './pages'
import { notice } from './toast'

const log: string[] = []

/** A page that writes down every moment of its life. */
const told = (name: string) => defineComponent(() => {
  const page = usePage()
  log.push(`${name} loads`)
  page.onShow(() => log.push(`${name} shows`))
  page.onHide(() => log.push(`${name} hides`))
  page.onUserBack(() => log.push(`${name} is left by the user`))
  page.onUnload(() => log.push(`${name} closes`))
  return () => h('p', `${name} ${JSON.stringify(page.query)}`)
})

const { slow } = vi.hoisted(() => ({ slow: { arrive: () => {} } }))

// The factory runs while the imports load, before `told` exists; the routes therefore call it only
// when a page is opened.
vi.mock('@/routes', () => {
  const routes: Record<string, object> = {
    home: { tab: 0, page: async () => ({ default: told('home') }) },
    work: { tab: 2, page: async () => ({ default: told('work') }) },
    list: { page: async () => ({ default: told('list') }) },
    detail: { page: async () => ({ default: told('detail') }) },
    slow: { page: () => new Promise(resolve => { slow.arrive = () => resolve({ default: told('slow') }) }) },
    unbuilt: {},
  }
  return { findRoute: (path: string) => routes[path] && { path, title: path, bar: 'system', pullDown: false, ...routes[path] } }
})

createApp(App).mount(document.body.appendChild(document.createElement('div')))

async function during(step: () => unknown) {
  // Emptied in place, since the pages write to this very array. It is also what comes back, so
  // compare it before the next step.
  log.length = 0
  await step()
  // A page drawn earlier shows only in the next tick.
  await nextTick()
  return log
}

beforeEach(async () => {
  await relaunch('home')
  await nextTick()
})

test('the page beneath hides, then the new one loads, then it shows; going back shows the covered one again', async () => {
  expect(await during(() => open('list'))).toEqual(['home hides', 'list loads', 'list shows'])
  expect(await during(() => open('detail'))).toEqual(['list hides', 'detail loads', 'detail shows'])
  expect(await during(() => back())).toEqual(['detail closes', 'list shows'])
  expect(await during(() => redirect('detail'))).toEqual(['list closes', 'detail loads', 'detail shows'])
  // Only `detail` lies over home, so 9 is cut down to 1.
  expect(await during(() => back(9))).toEqual(['detail closes', 'home shows'])
})

test('a page can tell the user going back from its own back', async () => {
  await open('list')
  expect(await during(userBack)).toEqual(['list is left by the user', 'list closes', 'home shows'])
  expect(await during(userBack)).toEqual([])
})

test('tabs stay alive while another is shown; what lies on them closes; a relaunch closes all', async () => {
  expect(await during(() => switchTab('work'))).toEqual(['home hides', 'work loads', 'work shows'])
  await open('list')
  // `list` closes without hiding, as it is no longer alive; `work` hid when `list` covered it.
  expect(await during(() => switchTab('home'))).toEqual(['list closes', 'home shows'])
  expect(await during(() => switchTab('work'))).toEqual(['home hides', 'work shows'])
  expect(await during(() => relaunch('list'))).toEqual(['home closes', 'work closes', 'list loads', 'list shows'])
  expect(alivePages.value).toHaveLength(1)
})

test('values reach the page as texts, awkward ones unchanged and missing ones not at all', async () => {
  await open('detail', { name: '50% a&b=c/?#', id: 7, isNew: true, phone: null, tel: undefined })
  expect(topPage.value!.query).toEqual({ name: '50% a&b=c/?#', id: '7', isNew: 'true' })
  expect(location.href).not.toContain('50')
})

test('a page whose code arrives after the user went elsewhere does not open', async () => {
  // Not awaited: its wish must be outdated by the next `open` before the code arrives.
  const late = open('slow')
  await open('list')
  slow.arrive()
  await late
  expect(topPage.value!.route.path).toBe('list')
})

test.each([
  { way: 'the back key', goOn: userBack },
  { way: 'a tap on the tab that is shown', goOn: () => switchTab('home') },
  { way: 'a tap on what can\'t be opened', goOn: () => open('unbuilt') },
])('$way gives up a page that was just asked for: nothing is waited for any more', async ({ goOn }) => {
  vi.useFakeTimers()
  const late = open('slow')
  // Each way raises `wish`, so the code that arrives later is dropped.
  await goOn()
  vi.advanceTimersByTime(1000)
  vi.useRealTimers()
  expect(notice.loading).toBe('')
  slow.arrive()
  await late
  expect(topPage.value!.route.path).toBe('home')
})

test('a step back that is refused goes forward again, and adds no entry until the next tap', async () => {
  const push = vi.spyOn(history, 'pushState')
  const go = vi.spyOn(history, 'go').mockImplementation(() => {})
  const arrive = async (depth: number) => {
    dispatchEvent(new PopStateEvent('popstate', { state: { depth } }))
    // The popstate handler set its own timeout first, so `syncHistory` has run by now.
    await new Promise(resolve => setTimeout(resolve))
  }
  followHistory()
  await arrive(1)
  await open('list')
  let answer = () => {}
  const sent = stayFor(() => new Promise<void>(resolve => { answer = resolve }))
  push.mockClear()
  go.mockClear()
  await arrive(1)
  expect(topPage.value!.route.path).toBe('list')
  // Depth fell to 1 while two pages stay, and the entry above still exists: one step forward, no
  // push.
  expect([push.mock.calls, go.mock.calls]).toEqual([[], [[1]]])
  // `go` is mocked, so the test itself reports the arrival; until then `moving` would hold back
  // every sync.
  await arrive(2)

  answer()
  await sent
  await arrive(1)
  // The tap sets `above` to 0. Without it `open` would step forward into the old entry instead of
  // pushing one.
  document.body.click()
  await open('detail')
  expect(push).toHaveBeenCalledOnce()
  expect(go).toHaveBeenCalledOnce()
})

test.each(['unbuilt', 'unknown'])('an %s route says so and changes nothing', async path => {
  // `change` runs only with a loaded page, so home doesn't even hide.
  expect(await during(() => open(path))).toEqual([])
  expect(document.querySelector('.toasts')!.textContent).toContain('敬请期待')
  expect(topPage.value!.route.path).toBe('home')
})
