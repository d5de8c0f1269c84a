import type { FamilyMemberRecord } from '@/api/household'
import { wholeList } from '@/api/records'
import { getGridmemberPermissions, type AccessGrant } from '@/api/registers'
import type { UserRecord } from '@/api/session'
import { ask } from '@/platform/dialog'
import { isSameCode } from '@/units/options'

// Grid members see identity numbers, export tables and remove persons only when the staff allows it.

export const isRunning = ({ remainingTime }: AccessGrant) => (remainingTime ?? 0) > 0

/** A grant that can't be looked up counts as none. */
export const hasGrant = ({ id }: UserRecord) =>
  wholeList(({ Page, PageSize }) => getGridmemberPermissions({ page: Page, pageSize: PageSize }))
    .then(grants => grants.some(grant => isSameCode(grant.gridMemberId, id) && isRunning(grant)))
    .catch(() => false)

/** Without access, all numbers of an answer are empty. */
export const showsNumbers = (people: readonly { idNumber?: string }[]) => people.some(({ idNumber }) => idNumber)

/** A member as the server gets it back. An empty number may only have been hidden, and must not blank the stored one. */
export const withoutEmptyNumbers = (member: FamilyMemberRecord): FamilyMemberRecord =>
  ({ ...member, idNumber: member.idNumber || undefined, logicFamilyId: member.logicFamilyId || undefined })

/** The last question before a grid member is given a right. */
export const confirmGrant = (right: string) => ask({
  title: '—— 授权开启通知 ——',
  text: `您即将为网格员授予${right}使用权限，如果您已对情况知晓，请点击 "授权" 再次确认本次授权行为，如暂不授权，请点击 "取消" 。`,
  confirm: '确认授权',
})
