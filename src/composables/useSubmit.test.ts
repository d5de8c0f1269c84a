/*
 * Calls `submit` without a component, on a stack of home, list and form that is built anew for
 * each test. The mocked routes give every path an empty page, so `shown()` tells by path alone
 * which page is on top. Fake timers hold the delay between success and leaving until a test moves
 * the clock.
 */
import { nextTick } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { overlay, overlays } from '@/platform/overlays'
import { back, open, relaunch, topPage, userBack } from '@/platform/pages'
import { notice } from '@/platform/toast'
import { useSubmit } from './useSubmit'

vi.mock('@/routes', () => ({ findRoute: (path: string) => ({ path, page: async () => ({ default: {} }) }) }))

const shown = () => topPage.value!.route.path

/** A call whose answer comes when the test says so. */
function lateCall() {
  const call = { fail: (() => {}) as (failure: unknown) => void }
  const send = vi.fn(() => new Promise<void>((_, fail) => { call.fail = fail }))
  // `Object.assign` returns `call` itself, so a test reads the `fail` that `send` put there later;
  // a copy would keep the empty function.
  return Object.assign(call, { send })
}

beforeEach(async () => {
  vi.useFakeTimers()
  await relaunch('home')
  await open('list')
  await open('form')
})

test('a second tap never sends twice, not even while the page is about to leave', async () => {
  const { submit, isSending } = useSubmit()
  const send = vi.fn(async () => 7)
  const after = vi.fn()
  const tap = () => submit(send, { failed: '提交失败', done: '添加成功!', after, backAfter: 800, backBy: 2 })

  // Both taps begin before any answer, so the second finds 'sending' and returns undone.
  await Promise.all([tap(), tap()])
  expect(after).toHaveBeenCalledExactlyOnceWith(7)
  // Now the entry is 'leaving': this tap returns without asking to wait, and the success words
  // stay.
  await tap()
  expect([notice.text, shown()]).toEqual(['添加成功!', 'form'])
  vi.advanceTimersByTime(800)
  expect(shown()).toBe('home')
  expect(send).toHaveBeenCalledOnce()
  // A success that leads away keeps its 'leaving' entry for good, so the button stays locked.
  expect(isSending.value).toBe(true)
})

test('the failure of the last try does not lie over the words of the next', async () => {
  const { submit } = useSubmit()
  const outcome = { failed: '提交失败', busy: '提交中' }
  await submit(() => Promise.reject({}), outcome)
  const again = submit(async () => {}, outcome)
  // Looked at before `again` is awaited, since the old words must go and the new ones come in the
  // same step as the tap.
  expect(notice).toMatchObject({ text: '', loading: '提交中' })
  await again
})

test('a page that the user has left already takes no other with it', async () => {
  await useSubmit().submit(async () => {}, { failed: '', backAfter: 800 })
  userBack()
  vi.advanceTimersByTime(800)
  expect(shown()).toBe('list')
})

test('a page that was covered after its success closes as soon as it is on top again', async () => {
  await useSubmit().submit(async () => {}, { failed: '', backAfter: 800 })
  await open('relation')
  // The delay runs out while another page covers the form, so going back at once would close the
  // wrong one.
  vi.advanceTimersByTime(800)
  await open('help')
  userBack()
  await nextTick()
  // Leaving help uncovers relation, not the form, so the form's close still waits.
  expect(shown()).toBe('relation')
  userBack()
  await nextTick()
  expect(shown()).toBe('list')
})

test('a page that leaves its own way stays locked', async () => {
  const { submit, isSending } = useSubmit()
  const leave = vi.fn()
  await submit(async () => 7, { failed: '', leave })
  // Without `backAfter` the way out still goes through a timer, so it needs the clock to run.
  vi.runAllTimers()
  expect(leave).toHaveBeenCalledExactlyOnceWith(7)
  expect([shown(), isSending.value]).toEqual(['form', true])
})

// The last column is how often `changed` runs: once where the outcome is unknown, as the record
// may have been saved, and not at all after a refusal.
test.each([
  ['a refusal', { data: '{"message":"手机号已存在"}' }, '手机号已存在', 0],
  ['no answer', { errMsg: '网络超时，请重试！', isUnsure: true }, '无法确定是否成功', 1],
])('%s says what is known and lets the user try again', async (_, failure, words, renewals) => {
  const { submit, isSending } = useSubmit()
  const after = vi.fn()
  const changed = vi.fn()
  await submit(() => Promise.reject(failure), { failed: '提交失败', after, changed, backAfter: 800 })
  expect(notice.text).toContain(words)
  // Would fire a pending `backAfter`; a failure must not have set one.
  vi.runAllTimers()
  expect([shown(), isSending.value]).toEqual(['form', false])
  expect(after).not.toHaveBeenCalled()
  expect(changed).toHaveBeenCalledTimes(renewals)
})

test('neither page nor dialog can be left before the answer is there', async () => {
  const call = lateCall()
  void overlay({})
  const sending = useSubmit().submit(call.send, { failed: '提交失败' })
  userBack()
  back()
  expect([shown(), overlays.length, notice.text]).toEqual(['form', 1, '正在提交，请稍候'])

  call.fail({})
  await sending
  // The first step back closes the dialog, the second leaves the form.
  userBack()
  userBack()
  expect(shown()).toBe('list')
})

test('two things are sent side by side; the same one waits, and says so', async () => {
  const { submit } = useSubmit()
  const call = lateCall()
  // The third call shares the key 1 with the first, which is still unanswered, while key 2 goes
  // out beside it.
  for (const of of [1, 2, 1]) void submit(call.send, { failed: '', of })
  expect(call.send).toHaveBeenCalledTimes(2)
  expect(notice.text).toBe('正在提交，请稍候')
})
