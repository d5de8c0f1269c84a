import type { VisitLog } from '@/api/logs'
import { COMMUNITY, wayOf } from './codes'

/** A party member's log without a name is one of the community. */
export const withNames = (logs: VisitLog[]): VisitLog[] => logs.map(log => ({ ...log, name: log.name ?? COMMUNITY.name }))

export interface Line {
  label: string
  value?: string | null
  /** The colour of a verdict. */
  kind?: 'done' | 'refused'
}

/** What is read of every log, and then the lines that the reader asks for. */
export function linesOf(log: Partial<VisitLog> = {}, ...more: ('comment' | 'isTrue' | 'reply')[]): Line[] {
  const others: Record<typeof more[number], Line> = {
    comment: { label: '备注', value: log.comment },
    isTrue: { label: '是否属实', value: log.isTrue ? '是' : '否', kind: log.isTrue ? 'done' : 'refused' },
    reply: { label: '回复', value: log.reply },
  }
  return [
    { label: '走访对象', value: log.name },
    { label: '走访方式', value: wayOf(log.visitWay)?.text },
    { label: '走访日期', value: log.periodOfTime?.slice(0, 10) },
    { label: '走访时间', value: log.periodOfTime?.slice(11, 19) },
    { label: '走访内容', value: log.visitContent },
    ...more.map(key => others[key]),
  ]
}
