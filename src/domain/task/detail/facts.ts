import { myTimeToLocal } from '@/units/date'
import { textOf } from '@/units/options'
import { TaskSource, TaskType, WHOLE_COMMUNITY } from '../codes'
import { isForSeveral } from '../rules'
import type { DetailRecord } from './view'

/** Every line that a record has to offer; a view picks its own. */
export function factsOf(task: Partial<DetailRecord>) {
  const party = (name: string, address: string) => [
    { label: name, value: task.partiesName },
    { label: '联系电话', value: task.partiesTel },
    { label: address, value: task.partiesAddress },
  ]
  const start = myTimeToLocal(task.taskStartTime)
  /** A task for one person may do without a plan, but shows what it has of one. */
  const isPlanned = (value: unknown) => isForSeveral(task) || !!value
  return {
    /** Name, phone and address, under other words than those of `unit` and `resident`. */
    party,
    unit: party('发起单位', '任务地址'),
    resident: party('服务对象', '居住地址'),
    source: { label: '任务来源', value: textOf(TaskSource, task.taskSource) },
    type: { label: '任务类型', value: textOf(TaskType, task.taskType) },
    branch: { label: '处理单位', value: task.partyBranchName },
    scope: { label: '任务范围', value: task.gridName || WHOLE_COMMUNITY.text },
    content: { label: '具体内容', value: task.specificContent, isStrong: true },
    gatheringPlace: isPlanned(task.gatheredAddress) && { label: '集合地点', value: task.gatheredAddress || '无' },
    gatheringTime: isPlanned(task.gatheredTime) && { label: '集合时间', value: myTimeToLocal(task.gatheredTime) || '无' },
    start: isPlanned(start) && { label: '任务开始时间', value: start || '无' },
    startDay: { label: '任务开始时间', value: start.slice(0, 10) || '无' },
    duration: isPlanned(task.taskDuration) && { label: '任务时长', value: task.taskDuration == null ? '' : `${task.taskDuration}小时` },
    planned: { label: '计划完成任务人数', value: task.tasksPeopleNumber },
    claimed: { label: '已认领人数', value: task.tasksClaimNumber || 0 },
  }
}
