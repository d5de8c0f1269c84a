import type { Id, ListPage, Paging } from '@/api/records'
import { usePagedList } from '@/composables/usePagedList'
import { usePage } from '@/platform/page'

type Ask<Row> = (query: Paging & { UserId: Id; PerformanceAppraisalCycleId: Id }) => Promise<ListPage<Row> | Row[]>

/** One kind of a member's work in a cycle; the page's query names both. */
export function useWorkList<Row>(ask: Ask<Row>, options: Parameters<typeof usePagedList<Row>>[1]) {
  const { userId, cycleId } = usePage().query
  return usePagedList(
    paging => ask({ ...paging, UserId: userId!, PerformanceAppraisalCycleId: cycleId! }), { failed: '获取失败,请重试!', ...options })
}
