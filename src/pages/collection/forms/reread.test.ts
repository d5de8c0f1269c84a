/*
 * Tests that `reread` finds a record by its old position with a single small request, and falls
 * back to the whole list when another row stands there.
 */
import { expect, test, vi } from 'vitest'
import type { Paging } from '@/api/records'
import { reread } from './reread'

const listOf = (...rows: string[]) => vi.fn(async ({ Page, PageSize }: Paging) =>
  ({ data: rows.slice((Page - 1) * PageSize, Page * PageSize), count: rows.length }))
const isB = (row: string) => row === 'b'

test('a record that stands where it stood costs one row', async () => {
  const ask = listOf('a', 'b', 'c')
  expect(await reread(ask, isB, 1)).toBe('b')
  // Position 1 counts from 0 and pages count from 1, hence page 2 with one row.
  expect(ask.mock.calls).toEqual([[{ Page: 2, PageSize: 1 }]])
})

test('its neighbour is never taken for it', async () => {
  expect(await reread(listOf('b', 'c'), isB, 1)).toBe('b')
  await expect(reread(listOf('a', 'c'), isB, 1)).rejects.toThrow('已被修改或删除')
})
