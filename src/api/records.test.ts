import { expect, test, vi } from 'vitest'
import { wholeList, type ListPage, type Paging } from './records'

const upTo = (n: number) => Array.from({ length: n }, (_, i) => i + 1)

/** A server that sends no more than so many rows at once, and counts its pages by them. */
const capped = (cap: number, all: number[], count?: number) => vi.fn(async ({ Page, PageSize }: Paging) => {
  const size = Math.min(PageSize, cap)
  return { data: all.slice((Page - 1) * size, Page * size), count }
})

test.each<[string, (paging: Paging) => Promise<ListPage<number>>, rows: number[], calls: number]>([
  ['in one answer', capped(Infinity, upTo(50), 50), upTo(50), 1],
  ['in as many as the server needs', capped(20, upTo(50), 50), upTo(50), 3],
  ['as far as it comes without a count', capped(20, upTo(50)), upTo(20), 1],
  ['though the count is too high', capped(Infinity, upTo(50), 53), upTo(50), 2],
  ['though some of its rows are alike', capped(Infinity, [1, 1, 2], 4), [1, 1, 2], 2],
  ['though every page is the same', vi.fn(async () => ({ data: upTo(20), count: 50 })), upTo(20), 2],
  ['each row once, though one has moved', vi.fn(async ({ Page }) => ({ data: [[1, 2], [2, 3], []][Page - 1]!, count: 4 })), upTo(3), 3],
])('a whole list comes %s', async (_, ask, rows, calls) => {
  expect(await wholeList(ask)).toEqual(rows)
  expect(ask).toHaveBeenCalledTimes(calls)
})

test('half a list is none', async () => {
  const ask = capped(20, upTo(50), 50)
  ask.mockImplementationOnce(ask.getMockImplementation()!).mockRejectedValueOnce(new Error('lost'))
  await expect(wholeList(ask)).rejects.toThrow('lost')
})
