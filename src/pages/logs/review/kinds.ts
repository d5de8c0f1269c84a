// Whose month is read, and by whom.
import { getGridLogs, getLogs, type VisitLog } from '@/api/logs'
import { wholeList } from '@/api/records'
import { withNames } from '@/domain/visit/log'
import type { Query } from '@/platform/pages'

export interface MonthKind {
  title: string
  /** Asks nothing where it isn't known whose: the server would answer with everybody's logs. */
  ask: (month: { MonthTime: string }, whose: Query) => Promise<VisitLog[]>
  /** Whether a log is true, and what it was answered: these can be read, or also be given. */
  verdicts?: 'read' | 'give'
  empty: string
  failed: string
}

const dangyuan: MonthKind = {
  title: '党员走访日志',
  ask: async (month, { userId }) =>
    userId ? withNames(await wholeList(paging => getLogs({ ...paging, UserId: userId, ...month }))) : [],
  verdicts: 'read',
  empty: '该党员本月未提交日志 !',
  failed: '获取党员日志失败!',
}

const wanggeyuan: MonthKind = {
  title: '重点人员遍访',
  ask: async (month, { gridId }) => gridId ? wholeList(paging => getGridLogs({ ...paging, GridId: gridId, ...month })) : [],
  empty: '该网格员本月未提交日志 !',
  failed: '获取网格员日志失败!',
}

const reviewed: MonthKind = { ...dangyuan, title: '党员日志', verdicts: 'give' }

/** Grid members come by the routes of the "caucus"; administrators and secretaries say in the query whom they read. */
export const isReview = (route: string) => route.includes('/caucus/')

export function monthKindOf(route: string, { tiaozhuan }: Query) {
  if (isReview(route)) return reviewed
  return tiaozhuan === 'wanggeyuan' ? wanggeyuan : dangyuan
}
