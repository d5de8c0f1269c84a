import { wanggeyuanList } from '@/api/organisation'
import { WHOLE_LIST } from '@/api/records'
import type { UserRecord } from '@/api/session'
import { isSameCode } from '@/units/options'

/** The grid that this grid member looks after; of several, the one listed last. */
export async function gridOf(userId: UserRecord['id']) {
  const { data } = await wanggeyuanList({ Page: 1, PageSize: WHOLE_LIST })
  return data.filter(row => isSameCode(row.userId, userId)).pop()?.gridId
}
