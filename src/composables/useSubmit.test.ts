import { beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/toast'
import { useSubmit } from './useSubmit'

const { topPage, back } = vi.hoisted(() => ({ topPage: { value: 'form' }, back: vi.fn() }))
vi.mock('@/platform/pages', () => ({ topPage, back }))

beforeEach(() => {
  vi.useFakeTimers()
  back.mockClear()
  topPage.value = 'form'
})

test('a second tap never sends twice, not even while the page is about to leave', async () => {
  const { submit, isSending } = useSubmit()
  const send = vi.fn(async () => 7)
  const after = vi.fn()
  const tap = () => submit(send, { failed: '提交失败', done: '添加成功!', after, backAfter: 800, backBy: 2 })

  await Promise.all([tap(), tap()])
  expect(after).toHaveBeenCalledExactlyOnceWith(7)
  expect(notice.text).toBe('添加成功!')
  await tap()
  expect(back).not.toHaveBeenCalled()
  vi.advanceTimersByTime(800)
  expect(back).toHaveBeenCalledExactlyOnceWith(2)
  expect(send).toHaveBeenCalledOnce()
  expect(isSending.value).toBe(true)
})

test('goes back only if the page is still on top', async () => {
  const { submit } = useSubmit()
  await submit(async () => {}, { failed: '', backAfter: 800 })
  topPage.value = 'list' // the user was faster
  vi.advanceTimersByTime(800)
  expect(back).not.toHaveBeenCalled()
})

test('a failure says why and lets the user try again', async () => {
  const { submit, isSending } = useSubmit()
  const after = vi.fn()
  await submit(() => Promise.reject({ data: '{"message":"手机号已存在"}' }), { failed: '提交失败', after, backAfter: 800 })
  expect(notice.text).toBe('手机号已存在')
  expect(isSending.value).toBe(false)
  vi.runAllTimers()
  expect(after).not.toHaveBeenCalled()
  expect(back).not.toHaveBeenCalled()
})
