/*
 * Runs `usePoll` inside the mounted app with fake timers, so page changes and seconds are both in
 * the tests' hands. Each test starts on a freshly opened polling page over home, with the task's
 * calls and the notice count cleared only after that.
 */
import { createApp, defineComponent, h } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import App from '@/App.vue'
import { back, open, relaunch } from '@/platform/pages'
import { notice } from '@/platform/toast'
import { usePoll } from './usePoll'

const task = vi.fn<() => Promise<void>>()

const pageAt = (path: string) => defineComponent(() => {
  if (path === 'polling') usePoll(task, 1000, '获取失败')
  return () => h('p')
})
vi.mock('@/routes', () => ({ findRoute: (path: string) => ({ path, page: async () => ({ default: pageAt(path) }) }) }))

vi.useFakeTimers()
createApp(App).mount(document.body.appendChild(document.createElement('div')))
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

beforeEach(async () => {
  await relaunch('home')
  await open('polling')
  task.mockReset()
  notice.count = 0
})

test('a failure is said once, and again only after it has worked in between', async () => {
  task.mockRejectedValue({})
  await pass(3)
  expect([task.mock.calls.length, notice.count]).toEqual([3, 1])
  task.mockResolvedValueOnce()
  // The run at 4 s works and clears `isSaid`, the one at 5 s fails and is said, the one at 6 s is
  // silent.
  await pass(3)
  expect(notice.count).toBe(2)
})

test('a covered page rests, and catches up when it shows again', async () => {
  await open('form')
  await pass(3)
  expect(task).not.toHaveBeenCalled()
  back()
  await pass(0)
  // The three covered ticks only set `isDue`, so they are made up for by one run, not three.
  expect(task).toHaveBeenCalledOnce()
})

test('a slow answer is waited for, and a page that has closed meanwhile says nothing', async () => {
  task.mockImplementation(() => new Promise((_, fail) => setTimeout(fail, 5000)))
  await pass(4)
  back()
  await pass(4)
  // The run begun at 1 s rejects at 6 s, two seconds after its page closed.
  expect([task.mock.calls.length, notice.count]).toEqual([1, 0])
})
