import type { ListPage, Paging } from '@/api/records'
import { usePagedList } from '@/composables/usePagedList'
import { usePage } from '@/platform/page'

/**
 * A page's list of records that are worked off one by one.
 *
 * @param askAlong for what else the page shows; called with each first page, not with further ones
 */
export function useRecordList<Row>(ask: (paging: Paging) => Promise<ListPage<Row>>, askAlong?: () => unknown) {
  const list = usePagedList(paging => {
    if (paging.Page === 1) askAlong?.()
    return ask(paging)
  }, { endBy: 'count', endText: '', failed: '' })
  usePage().onReachBottom(list.next)
  return list
}
