import { wanggeyuanList } from '@/api/organisation'
import type { UserRecord } from '@/api/session'
import { isSameCode } from '@/units/options'

/** The grid that this grid member looks after; of several, the one listed last. */
export async function gridOf(userId: UserRecord['id']) {
  const { data } = await wanggeyuanList({ Page: 1, PageSize: 10000 })
  return data.findLast(row => isSameCode(row.userId, userId))?.gridId
}
