import type { AccessGrant } from '@/api/registers'
import { ask } from '@/platform/dialog'

// Grid members see identity numbers, export tables and remove persons only when the staff allows it.

export const isRunning = ({ remainingTime }: AccessGrant) => (remainingTime ?? 0) > 0

/** The last question before a grid member is given a right. */
export const confirmGrant = (right: string) => ask({
  title: '—— 授权开启通知 ——',
  text: `您即将为网格员授予${right}使用权限，如果您已对情况知晓，请点击 "授权" 再次确认本次授权行为，如暂不授权，请点击 "取消" 。`,
  confirm: '确认授权',
})
