import { wanggeyuanList } from '@/api/organisation'
import { wholeList } from '@/api/records'
import type { UserRecord } from '@/api/session'
import { isSameCode } from '@/units/options'

/** The grid that this grid member looks after; of several, the one listed last. */
export async function gridOf(userId: UserRecord['id']) {
  const members = await wholeList(wanggeyuanList)
  return members.filter(row => isSameCode(row.userId, userId)).pop()?.gridId
}
