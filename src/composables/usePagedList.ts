import { reactive, toRaw } from 'vue'
import { readOn, type ListPage, type Paging } from '@/api/records'
import { toast, type ToastIcon } from '@/platform/toast'
import { useFailure } from './useFailure'
import { useLatest } from './useLatest'

interface Options<Row> {
  /** Rows to a page. */
  size?: number
  /** What tells that all rows are there: a page that isn't full, or the answer's `count` alone. */
  endBy?: 'shortPage' | 'count'
  /** Said when the user reaches the bottom after the end; an empty text says nothing. */
  endText?: string
  endIcon?: ToastIcon
  endDuration?: number
  /** Makes a page's rows fit for the screen, where they follow those `before`. */
  prepare?: (rows: Row[], before: Row[]) => Row[]
  /** Said when a failure brings no message; with an empty text, failures stay unsaid. */
  failed?: string
  /** False: the page calls `reload` itself, once it knows what to ask for. */
  immediate?: boolean
}

export interface PagedList<Row> {
  rows: Row[]
  state: 'loading' | 'done' | 'failed'
  isEnded: boolean
  /** Rows that match on the server, as far as it tells. */
  count?: number
  /** Starts anew from the first page, whatever is on its way. */
  reload(): Promise<void>
  /** The next page; after a failure, the same again. */
  next(): Promise<void>
  /** Renews the rows that are there, in their place: nothing moves under the user's eyes. */
  reloadSameDepth(): Promise<void>
  /** The same, for rows that must not be opened any more: they take no tap meanwhile, and go if no new ones can be had. */
  renew(): Promise<void>
  isOutdated: boolean
}

/** A list that grows page by page as the user reaches its end; `PagedRows` draws it. */
export function usePagedList<Row>(ask: (paging: Paging) => Promise<ListPage<Row> | Row[]>, {
  size = 10, endBy = 'shortPage', endText = '到底了', endIcon = 'success', endDuration = 800,
  prepare = rows => rows, failed = '加载失败，请重试！', immediate = true,
}: Options<Row> = {}): PagedList<Row> {
  const latest = useLatest()
  const fail = useFailure()
  const firstPage: Paging = { Page: 1, PageSize: size }
  let asked = firstPage // last: the list reaches down to its end
  let loaded = 0 // rows, as the server sent them
  let isAwaited = false // the user reached the end during a load, or after one that failed

  /** What comes back unchanged stays the very same, a row or all of them, so that it needn't be drawn again. */
  function kept(rows: Row[]) {
    const shown = toRaw(list.rows)
    const merged = rows.map((row, i) => JSON.stringify(row) === JSON.stringify(toRaw(shown[i])) ? shown[i]! : row)
    return merged.length === shown.length && merged.every((row, i) => row === shown[i]) ? shown : merged
  }

  /** Several pages come in one answer, or one by one where the server has a smaller page size of its own. */
  async function read(paging: Paging) {
    const answer = await ask(paging)
    if (paging.PageSize === size || Array.isArray(answer)) return answer
    const { data, count = Infinity } = answer // without a count, there may always be more
    if (data.length >= Math.min(paging.PageSize, count)) return answer
    const PageSize = Math.max(size, data.length)
    const askOn = (Page: number) => ask({ Page, PageSize }) as Promise<ListPage<Row>>
    const { data: rows } = await readOn({ data, count }, askOn, Math.ceil(paging.PageSize / PageSize))
    return { ...answer, data: rows.slice(0, paging.PageSize) }
  }

  async function load(paging: Paging) {
    const isRenewal = paging.Page === 1 && list.rows.length > 0
    asked = paging
    list.state = 'loading'
    try {
      const answer = await latest(read(paging))
      const page = Array.isArray(answer) ? answer : answer.data
      const before = paging.Page === 1 ? [] : list.rows
      const rows = prepare(page, before)
      list.rows = paging.Page === 1 ? kept(rows) : [...before, ...rows]
      loaded = page.length + (paging.Page === 1 ? 0 : loaded)
      list.count = Array.isArray(answer) ? list.rows.length : answer.count
      const isShort = page.length < paging.PageSize
      // a server may have a page size of its own, and not every one tells the count
      list.isEnded = !page.length
        || (list.count === undefined ? isShort : loaded >= list.count && (isShort || endBy === 'count'))
      list.state = 'done'
    } catch (failure) {
      list.state = 'failed'
      if (list.isOutdated) list.rows = []
      if (failed) fail(failure, failed)
    }
    list.isOutdated = false
    const goesOn = isAwaited && isRenewal && list.state === 'done' && !list.isEnded
    isAwaited = false
    if (goesOn) await list.next() // a list of the same length has no new end to reach
  }

  const list = reactive({
    rows: [],
    state: 'loading',
    isEnded: false,
    isOutdated: false,
    count: 0,

    async reload() {
      list.rows = []
      list.isEnded = false
      await load(firstPage)
    },

    async next() {
      isAwaited = list.state !== 'done'
      if (list.state === 'loading') return
      if (list.state === 'failed') await load(asked)
      else if (!list.isEnded) await load({ Page: asked.Page * asked.PageSize / size + 1, PageSize: size })
      else if (endText) toast(endText, endDuration, endIcon)
    },

    reloadSameDepth: () => load({ Page: 1, PageSize: asked.Page * asked.PageSize }),

    renew() {
      list.isOutdated = true
      return list.reloadSameDepth()
    },
  }) as PagedList<Row>

  if (immediate) void load(firstPage)
  return list
}
