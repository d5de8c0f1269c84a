/*
 * Tests that a wait given up by its user doesn't take down the loading notice that another page
 * has put up since.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { gridList } from '@/api/taskcenter'
import { endWaiting, notice, showLoading } from '@/platform/toast'
import { useScopes } from './useScopes'

vi.mock('@/api/taskcenter')
afterEach(() => { vi.useRealTimers() })

test('whoever leaves while the grids are asked for again keeps the cover of the next page', async () => {
  vi.useFakeTimers()
  // The first request fails, so that picking asks again; the second never settles, yet `picked`
  // must still end.
  vi.mocked(gridList).mockRejectedValueOnce({}).mockReturnValue(new Promise(() => {}))
  const { pickScope } = useScopes()
  await vi.advanceTimersByTimeAsync(0)
  const picked = pickScope(0)
  expect(notice.loading).toBe('加载中')
  endWaiting()
  showLoading('提交中')
  await vi.advanceTimersByTimeAsync(3000)
  expect(notice.loading).toBe('提交中')
  expect(await picked).toBeUndefined()
})
