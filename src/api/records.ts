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

/** A page size that brings a list in one answer. */
export const WHOLE_LIST = 10_000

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
