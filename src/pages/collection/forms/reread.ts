import { wholeList, type ListPage, type Paging } from '@/api/records'

/**
 * A record as the server has it now. No operation reads a single one, and lists with photos weigh megabytes: so it is
 * asked for as a page of one row, and only when it has moved is the whole list looked through.
 *
 * @param position where it stood in its list, from 0
 */
export async function reread<Row>(ask: (paging: Paging) => Promise<ListPage<Row>>, isIt: (row: Row) => boolean, position = 0) {
  const { data } = await ask({ Page: position + 1, PageSize: 1 })
  const record = data.find(isIt) ?? (await wholeList(ask)).find(isIt)
  if (!record) throw new Error('该记录可能已被修改或删除，请返回列表下拉刷新')
  return record
}
