import type { Context } from 'hono'
import type { ListPage } from '../../src/api/records'

/** The page that was asked for; operations differ in how they spell the two keys. */
export function pageOf<Row>(c: Context, rows: Row[], sizeKey = 'PageSize'): ListPage<Row> {
  const asked = (key: string, otherwise: number) =>
    Math.max(Number(c.req.query(key) ?? c.req.query(key[0]!.toLowerCase() + key.slice(1))) || otherwise, 1)
  const size = asked(sizeKey, 10)
  const start = (asked('Page', 1) - 1) * size
  return { data: rows.slice(start, start + size), count: rows.length }
}

/** The same page, with each record as the list tells it. */
export const mapPage = <Kept, Row>({ data, count }: ListPage<Kept>, rowOf: (record: Kept) => Row): ListPage<Row> =>
  ({ data: data.map(record => rowOf(record)), count })
