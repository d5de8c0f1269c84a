/*
 * Drives `usePagedList` through growing, failing, restarting and renewing, and checks its rows,
 * its state and the paging it asks for. `server()` holds each question until the test answers or
 * fails it, which allows answers out of order; the servers written inside a test answer at once.
 * Rows are numbers counting from 1, so a gap, a repeat or a wrong order shows in a comparison with
 * `upTo`. The list asks for its first page on creation, so a question is waiting as soon as it
 * exists.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/toast'
import type { ListPage, Paging } from '@/api/records'
import { usePagedList } from './usePagedList'

type Answer = ListPage<number>

/** A server whose answers come when the test says so, in any order. */
function server() {
  const calls: { paging: Paging; answer: (count: number) => Promise<void>; fail: (failure: unknown) => Promise<void> }[] = []
  // A timer fires only after the pending promise callbacks, so when this is awaited the list has
  // taken in the answer and sent any question that follows from it.
  const settled = () => new Promise<void>(resolve => { setTimeout(resolve) })

  const ask = (paging: Paging) => new Promise<Answer>((resolve, reject) => {
    const first = (paging.Page - 1) * paging.PageSize
    calls.push({
      paging,
      answer(count) {
        // With a count of 13, page 2 of 10 gets min(10, 13 - 10) = 3 rows; a page past the end
        // gets 0 instead of a negative length.
        const rows = Math.max(0, Math.min(paging.PageSize, count - first))
        resolve({ data: Array.from({ length: rows }, (_, i) => first + i + 1), count })
        return settled()
      },
      fail(failure) {
        reject(failure)
        return settled()
      },
    })
  })
  return { ask, calls, last: () => calls.at(-1)! }
}

const upTo = (n: number) => Array.from({ length: n }, (_, i) => i + 1)

// The notice is shared by the tests: a text left over would break those that expect silence.
beforeEach(() => { notice.text = '' })

test('grows page by page, one load at a time, until a page comes back short', async () => {
  const { ask, calls, last } = server()
  const list = usePagedList(ask)
  void list.next() // the first page is still on its way
  expect(calls).toHaveLength(1)

  await last().answer(13)
  expect(list).toMatchObject({ rows: upTo(10), state: 'done', isEnded: false, count: 13 })
  void list.next()
  // Finds the list loading, so it asks nothing. The wish isn't kept for later either, since only a
  // renewal goes on by itself.
  void list.next()
  expect(calls.map(call => call.paging.Page)).toEqual([1, 2])

  await last().answer(13)
  expect(list).toMatchObject({ rows: upTo(13), isEnded: true })
  expect(notice.text).toBe('')
  void list.next()
  expect(calls).toHaveLength(2)
  expect(notice).toMatchObject({ text: '到底了', icon: 'success' })
})

test('a page that fails leaves the rows alone and is asked for again', async () => {
  const { ask, last } = server()
  const list = usePagedList(ask, { failed: '获取失败,请重试!' })
  await last().answer(30)
  void list.next()
  await last().fail({ errMsg: 'timeout' })
  expect(list).toMatchObject({ rows: upTo(10), state: 'failed' })
  expect(notice.text).toBe('获取失败,请重试!')

  void list.next()
  expect(last().paging.Page).toBe(2)
  await last().answer(30)
  expect(list).toMatchObject({ rows: upTo(20), state: 'done' })
})

test('a restart begins at once, and what was on its way no longer counts', async () => {
  const { ask, calls, last } = server()
  const list = usePagedList(ask)
  await last().answer(30)
  void list.next()
  void list.reload()
  expect(list).toMatchObject({ rows: [], state: 'loading' })
  const [, late, first] = calls
  // The reload has asked since, so `latest` never settles for this answer and page 2 can't land in
  // the emptied list.
  await late!.answer(30)
  expect(list).toMatchObject({ rows: [], state: 'loading' })
  await first!.answer(4)
  expect(list).toMatchObject({ rows: upTo(4), isEnded: true })

  void list.reload()
  void list.reload()
  await last().answer(2)
  await calls.at(-2)!.fail({ message: 'late' })
  expect(list).toMatchObject({ rows: upTo(2), state: 'done' })
  expect(notice.text).toBe('')
})

test('is empty only after an answer without rows, not after a failure', async () => {
  const { ask, last } = server()
  const list = usePagedList(ask)
  await last().fail({ data: { message: '没有权限' } })
  expect(list).toMatchObject({ rows: [], state: 'failed' })
  expect(notice.text).toBe('没有权限')
  void list.next()
  await last().answer(0)
  expect(list).toMatchObject({ rows: [], state: 'done', isEnded: true })
})

// 20 rows fill two pages exactly: by shortPage the second is still full, and only an empty third
// ends the list; by count, 20 loaded of 20 is enough.
test.each([
  ['shortPage', 20, [false, false, true]],
  ['count', 20, [false, true]],
] as const)('an end by %s of %i rows', async (endBy, count, ends) => {
  const { ask, last } = server()
  const list = usePagedList(ask, { endBy })
  for (const isEnded of ends) {
    await last().answer(count)
    expect(list.isEnded).toBe(isEnded)
    void list.next()
  }
  expect(list.rows).toEqual(upTo(20))
})

test.each(['shortPage', 'count'] as const)('a page size of the server\'s own hides no rows of a list that ends by %s', async endBy => {
  const rows = upTo(14)
  // Gives at most 6 rows where 10 are asked for, so 6, 12, then 14 are loaded. A page that isn't
  // full doesn't end the list while the count is higher.
  const list = usePagedList(async ({ Page }) => ({ data: rows.slice((Page - 1) * 6, Page * 6), count: rows.length }), { endBy })
  const readOn = async () => {
    await vi.waitFor(() => expect(list.state).toBe('done'))
    while (!list.isEnded) await list.next()
    expect(list.rows).toEqual(rows)
  }
  await readOn()
  await list.reloadSameDepth()
  await readOn()
})

// In the first case the renewal asks for 2 * 15 = 30 rows and gets 20, so pages of 20 are read and
// their 40 rows cut to 30. The next page is then 30 / 15 + 1 = 3, which brings rows 31 to 45.
test.each([
  [20, 15, 2, 150], // more than a page, less than two
  [100, 15, 7, 150],
  [6, 10, 3, 150],
  [20, 10, 3, undefined],
])('a server that sends %i rows at most renews a list of %i by %i as long as it was, and nothing is left out after it (count: %s)', async (cap, size, pages, count) => {
  const rows = upTo(150)
  const list = usePagedList(async ({ Page, PageSize }) => {
    const own = Math.min(cap, PageSize)
    return { data: rows.slice((Page - 1) * own, Page * own), count }
  }, { size })
  await vi.waitFor(() => expect(list.state).toBe('done'))
  for (let page = 1; page < pages; page++) await list.next()
  const { length } = list.rows
  await list.reloadSameDepth()
  expect(list.rows).toEqual(upTo(length))
  await list.next()
  expect(list.rows).toEqual(upTo(length + Math.min(cap, size)))
})

test('without a count, a page that isn\'t full is the last', async () => {
  // 9 rows come for a page of 10: where the count is missing, the short page decides, even with
  // `endBy` set to count.
  const list = usePagedList(async ({ PageSize }) => ({ data: upTo(PageSize - 1) }), { endBy: 'count' })
  await vi.waitFor(() => expect(list.isEnded).toBe(true))
  expect(list.count).toBeUndefined()
})

test('renews as many rows as were there, in one go and in their place, and goes on after them', async () => {
  const { ask, last } = server()
  const list = usePagedList(ask)
  await last().answer(50)
  void list.next()
  await last().answer(50)

  void list.reloadSameDepth()
  expect(list.rows).toEqual(upTo(20))
  expect(last().paging).toEqual({ Page: 1, PageSize: 20 })
  await last().fail({})
  expect(list.rows).toEqual(upTo(20))

  void list.next() // tries the same once more
  expect(last().paging).toEqual({ Page: 1, PageSize: 20 })
  await last().answer(50)
  expect(list.rows).toEqual(upTo(20))
  // The `next` after the failure is remembered until the renewal succeeds, which then goes on by
  // itself to page 20 / 10 + 1 = 3.
  expect(last().paging).toEqual({ Page: 3, PageSize: 10 }) // the reader is at the end, and wants these rows too
})

test('whoever reaches the end while the rows are renewed gets the next ones', async () => {
  const { ask, calls, last } = server()
  const list = usePagedList(ask)
  await last().answer(30)
  void list.renew()
  void list.next()
  expect(calls).toHaveLength(2)
  await last().answer(29)
  expect(last().paging).toEqual({ Page: 2, PageSize: 10 })
  await last().answer(29)
  expect(list).toMatchObject({ rows: upTo(20), state: 'done' })
  // Page 2 was no renewal, and the wish was used up by asking for it, so no further page follows.
  expect(calls).toHaveLength(3)
})

test('a long list is renewed in as few answers as the server allows', async () => {
  const ask = vi.fn(async ({ Page, PageSize }: Paging) => {
    const own = Math.min(100, PageSize)
    return { data: upTo(300).slice((Page - 1) * own, Page * own), count: 300 }
  })
  const list = usePagedList(ask)
  await vi.waitFor(() => expect(list.state).toBe('done'))
  for (let page = 1; page < 12; page++) await list.next()
  ask.mockClear()
  await list.reloadSameDepth()
  expect(list.rows).toEqual(upTo(120))
  // The first answer brings 100 of the 120 rows, and a second page of 100 the rest; page by page
  // it would take 12 calls.
  expect(ask).toHaveBeenCalledTimes(2)
})

test('rows that must not be opened any more are marked until they are renewed, and go when that fails', async () => {
  const { ask, last } = server()
  const list = usePagedList(ask)
  await last().answer(30)
  void list.next() // on its way: the reader is at the end, and wants these rows too
  // Page 2 counts as asked for although its rows haven't come, so the renewal asks for 2 * 10 = 20
  // rows while 10 are shown.
  void list.renew()
  expect(list).toMatchObject({ rows: upTo(10), isOutdated: true })
  await last().answer(29)
  expect(list).toMatchObject({ rows: upTo(20), isOutdated: false })

  void list.renew()
  await last().fail({})
  expect(list).toMatchObject({ rows: [], state: 'failed', isOutdated: false })
  void list.next()
  await last().answer(29)
  // The failure had emptied the list, so this load is no renewal and doesn't go on to page 3.
  expect(list.rows).toEqual(upTo(20))
})
