import { computed, ref } from 'vue'
import type { ListPage, Paging } from '@/api/records'
import { usePagedList } from '@/composables/usePagedList'
import { usePage } from '@/platform/page'

/**
 * A page's list of records that are worked off one by one.
 *
 * @param askAlong for what else the page shows; called with each first page, not with further ones
 */
export function useRecordList<Row>(ask: (paging: Paging) => Promise<ListPage<Row>>, askAlong?: () => unknown) {
  const isFirstPage = ref(true)
  const list = usePagedList(paging => {
    isFirstPage.value = paging.Page === 1
    if (isFirstPage.value) askAlong?.()
    return ask(paging)
  }, { endBy: 'count', endText: '', failed: '' })
  usePage().onReachBottom(list.next)

  /** After a change. The old rows keep their place while they wait, and go when no new ones can be had. */
  async function renew() {
    await list.reloadSameDepth()
    if (list.state === 'failed') list.rows = []
  }

  /** The rows are about to be replaced: none of them must be opened. */
  const isOutdated = computed(() => isFirstPage.value && list.state === 'loading' && list.rows.length > 0)

  return { list, renew, isOutdated }
}
