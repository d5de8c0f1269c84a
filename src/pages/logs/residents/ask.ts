import { getGridmemberLogList } from '@/api/logs'
import type { Id, Paging } from '@/api/records'
import { storage } from '@/platform/storage'

/** Asks for the user's own logs on a household, or for one of them. */
export const askResidentLogs = ({ Page, PageSize }: Paging, which: { residentsId: Id; id?: Id }) =>
  getGridmemberLogList({ page: Page, pageSize: PageSize, gridMemberUserId: storage.get('user')!.id, ...which })
