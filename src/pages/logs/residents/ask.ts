import { getGridmemberLogList } from '@/api/logs'
import type { Id, Paging } from '@/api/records'
import { storage } from '@/platform/storage'

/** Asks for the user's own logs on a household, or for one of them. Without either, the server would give all of hers. */
export async function askResidentLogs({ Page, PageSize }: Paging, which: { residentsId: Id; id?: Id }) {
  if (which.residentsId == null && which.id == null) return { data: [], count: 0 }
  return getGridmemberLogList({ page: Page, pageSize: PageSize, gridMemberUserId: storage.get('user')!.id, ...which })
}
