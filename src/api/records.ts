/** What answers of every family have in common. */

export type Id = string | number

/** A page of a list; pages count from 1. */
export interface ListPage<Row> {
  data: Row[]
  /** Rows that match, over all pages. Some servers don't tell. */
  count?: number
}

export interface Paging {
  Page: number
  PageSize: number
}

/** Some operations spell it so. */
export interface LowerPaging {
  page: number
  pageSize: number
}

/**
 * A list from its `first` page on, down to so many `pages`. A server with a page size of its own is asked on, but only
 * while its `count` says that there is more, and something new comes. A page that fails, fails the whole.
 */
export async function readOn<Row>(
  first: ListPage<Row>, ask: (Page: number) => Promise<ListPage<Row>>, pages = Infinity,
): Promise<ListPage<Row>> {
  const { data, count = 0 } = first
  let rows = data
  for (let Page = 2, last = data; Page <= pages && rows.length < count && last.length; Page++) {
    const known = new Set(last.map(row => JSON.stringify(row)))
    last = (await ask(Page)).data.filter(row => !known.has(JSON.stringify(row))) // one that has moved meanwhile comes twice
    rows = [...rows, ...last]
  }
  return { ...first, data: rows }
}

/** All rows of a list: in one answer, or in several where the server has a smaller page size of its own. */
export async function wholeList<Row>(ask: (paging: Paging) => Promise<ListPage<Row>>, PageSize = 10_000) {
  const { data } = await readOn(await ask({ Page: 1, PageSize }), Page => ask({ Page, PageSize }))
  return data
}

/** A performance-appraisal cycle; times begin YYYY-MM-DD. */
export interface AppraisalCycle {
  id: Id
  startTime: string
  endTime: string
}

/** A row of the statistics answers; what each item means depends on the call. */
export interface StatisticsTuple<A = string, B = number, C = number, D = number> {
  item1: A
  item2: B
  item3: C
  item4: D
}
