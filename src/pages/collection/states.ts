import type { CheckStatus } from '@/api/collection'

export type Work = 'verification' | 'relief'

interface State extends Record<Work, string> {
  tag: 'waiting' | 'running' | 'done' | 'refused'
  /** Handed in: it can be read, and no longer changed. */
  isLocked: boolean
}

const states: Record<CheckStatus, State> = {
  0: { verification: '待核彩', relief: '待救济', tag: 'waiting', isLocked: false },
  1: { verification: '审核中', relief: '审核中', tag: 'running', isLocked: true },
  2: { verification: '已核采', relief: '已救济', tag: 'done', isLocked: true },
  3: { verification: '退回再核采', relief: '退回', tag: 'refused', isLocked: false },
}

export interface Checked {
  mj_check_status: CheckStatus
}

/** Nothing for a state that isn't known here; such a record is open. */
export const stateOf = (record: Checked): State | undefined => states[record.mj_check_status]
export const isLocked = (record: Checked) => stateOf(record)?.isLocked ?? false
