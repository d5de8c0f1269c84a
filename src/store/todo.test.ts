/*
 * Checks what becomes of counts that are overtaken or fail, with gridUndo and gridOf mocked. The
 * stored GridMember stays logged in throughout, so every count here ends in gridUndo.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { gridUndo } from '@/api/logs'
import type { UserRecord } from '@/api/session'
import { storage } from '@/platform/storage'
import { notice, toast } from '@/platform/toast'
import { UNSURE_IF_ADDED } from '@/units/failure'
import { countToDo, openWork, recount } from './todo'

vi.mock('@/api/logs')
// Without a grid the count would be 0, and gridUndo would never be asked.
vi.mock('./grid', () => ({ gridOf: async () => 1 }))

storage.set('user', { id: 7, role: { tag: 'GridMember' } } as UserRecord)
afterEach(() => { vi.useRealTimers() })

test('a slow count does not undo one that was asked for later', async () => {
  let answerLate!: (count: number) => void
  vi.mocked(gridUndo).mockReturnValueOnce(new Promise(resolve => { answerLate = resolve })).mockResolvedValueOnce(4)

  const slow = countToDo()
  await countToDo()
  // The slow count holds turn 1, but turn 2 has already been kept, so its 5 is dropped and the
  // kept 4 is shown again.
  answerLate(5)
  await slow
  expect(openWork.value).toEqual({ visits: 4 })
})

const FAILED = '获取未办事项失败,请重试!'

test.each([
  ['a doubt stays, and the failure unsaid', UNSURE_IF_ADDED, 6000, undefined, ''],
  ['a success stays its time', '认领成功!', 1500, undefined, FAILED],
  ['what comes meanwhile stays its time, too', '认领成功!', 1500, '请选择处理人', FAILED],
  ['a doubt that comes meanwhile ends the waiting', '认领成功!', 1500, UNSURE_IF_ADDED, ''],
  ['of two counts that fail one says so', '认领成功!', 1500, FAILED, ''],
])('a count that fails after a sending: %s', async (_, words, time, meanwhile, then) => {
  vi.useFakeTimers()
  vi.mocked(gridUndo).mockRejectedValueOnce({ errMsg: 'no connection' })
  toast(words, time, 'success')
  // Not awaited: it finishes only when the notices do, and the fake clock moves below.
  void recount()
  await vi.advanceTimersByTimeAsync(time - 1)
  expect(notice.text).toBe(words)
  if (meanwhile) {
    // Replaces the first notice 1 ms before its end and starts a full time of its own.
    toast(meanwhile, time)
    await vi.advanceTimersByTimeAsync(time - 1)
    expect(notice.text).toBe(meanwhile)
  }
  await vi.advanceTimersByTimeAsync(1)
  expect(notice.text).toBe(then)
})
