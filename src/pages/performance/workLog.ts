import type { WorkLog, WorkLogEntry } from '@/api/duties'
import { dateFormat } from '@/units/date'

/** What a user is in the appraisal, by the names of both. */
export type Post = Pick<WorkLog, 'position' | 'jobName'>

export interface WorkLogForm extends Post {
  attendance: '是' | '否'
  businessTitle: string
  content: string
}

export const LOGS_FAILED = '获取日志列表失败'

/** Never filled in. */
export const isOpen = (log: WorkLog) => log.modifyDate == null && log.content == null

/** Stands where a log has no work item or no text. */
export const whyBlank = (log: WorkLog) => isOpen(log) ? '未填报' : log.check ? '' : '未出勤'

export const dayOf = ({ createDate }: WorkLog) => createDate ? dateFormat('Y年m月d日', createDate) : ''

export const formFor = (log: WorkLog, bound: Post): WorkLogForm => ({
  position: log.position || bound.position,
  jobName: log.jobName || bound.jobName,
  attendance: log.check ? '是' : '否',
  businessTitle: '',
  content: '',
})

/** What the form hides on a day off is not sent. */
export function entryOf({ position, jobName, attendance, businessTitle, content }: WorkLogForm): WorkLogEntry {
  const check = attendance === '是'
  return { position, jobName, businessTitle: check ? businessTitle : '', check, content: check ? content : '' }
}
