import { WHOLE_LIST, type ListPage, type Paging } from '@/api/records'

/**
 * A record as the server has it now. No operation reads a single one, and lists with photos weigh megabytes: so it is
 * asked for as a page of one row, and only when it has moved is the whole list looked through.
 *
 * @param position where it stood in its list, from 0
 */
export async function reread<Row>(ask: (paging: Paging) => Promise<ListPage<Row>>, isIt: (row: Row) => boolean, position = 0) {
  const lookIn = async (paging: Paging) => (await ask(paging)).data.find(isIt)
  const record = await lookIn({ Page: position + 1, PageSize: 1 }) ?? await lookIn({ Page: 1, PageSize: WHOLE_LIST })
  if (!record) throw new Error('该记录可能已被修改或删除，请返回列表下拉刷新')
  return record
}
