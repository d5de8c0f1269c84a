import type { TaskRecord } from '@/api/taskcenter'
import { present } from '@/components/lines'
import { myTimeToLocal } from '@/units/date'
import { textOf } from '@/units/options'
import { shortened } from '@/units/text'
import { TaskType, type StateNames } from './codes'
import { isForSeveral, isMeeting, isVolunteerTask } from './rules'

/** What a list shows of its tasks. */
export interface RowView {
  states: StateNames
  showsType?: boolean
  /** A meeting is named by who called it, not by its content. */
  namesMeetingsByUnit?: boolean
  /** Whom the task serves. */
  showsParty?: boolean
  /** The planned and the claimed number stand on every task, not only on volunteer tasks. */
  alwaysCountsPeople?: boolean
  /** The start is a day, without a time. */
  startsOnDay?: boolean
}

const SHORT = 10 // characters

export function rowLines(task: TaskRecord, view: RowView) {
  const countsPeople = !!view.alwaysCountsPeople || isVolunteerTask(task)
  const start = myTimeToLocal(task.taskStartTime)
  return present([
    !!view.showsType && { label: '任务类型：', value: textOf(TaskType, task.taskType) },
    view.namesMeetingsByUnit && isMeeting(task)
      ? { label: '发起单位：', value: task.partiesName, isStrong: true }
      : { label: '具体内容：', value: shortened(task.specificContent ?? '', SHORT), isStrong: true },
    !!view.showsParty && { label: '服务对象：', value: task.partiesName },
    countsPeople && { label: '计划任务完成人数：', value: task.tasksPeopleNumber || 0 },
    countsPeople && { label: '已认领人数：', value: task.tasksClaimNumber || 0 },
    isForSeveral(task) && { label: '任务开始时间：', value: (view.startsOnDay ? start.slice(0, 10) : start) || '无', isStrong: true },
  ])
}
