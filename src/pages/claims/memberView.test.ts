/*
 * Checks the place and times that a party member reads on a task, by joining the labels and values
 * of the view into one line.
 */
import { expect, test } from 'vitest'
import type { TaskRecord } from '@/api/taskcenter'
import { present } from '@/components/lines'
import { memberView } from './memberView'

const plan = { gatheredAddress: '北门', gatheredTime: '2024-05-01T08:30:00', taskStartTime: '2024-05-01T09:00:00', taskDuration: 1.5 }

// Blank times are dropped in a task for one person, but read 无 in a task for two, which also shows
// the planned and claimed numbers.
test.each([
  [1, plan, '集合地点北门 集合时间2024-05-01 08:30:00 任务开始时间2024-05-01 09:00:00 任务时长1.5小时'],
  [1, { gatheredAddress: '北门', taskStartTime: null }, '集合地点北门'],
  [2, { gatheredAddress: '北门' }, '集合地点北门 集合时间无 任务开始时间无 任务时长 计划完成任务人数2 已认领人数0'],
])('a task for %i with %j says where and when', (tasksPeopleNumber, record, said) => {
  const view = memberView({ id: 1, taskType: 4, taskStatus: 3, tasksPeopleNumber, ...record } as TaskRecord)
  const lines = present([...view.facts, ...view.plan!]).map(({ label, value }) => label + value)
  expect(lines.slice(lines.findIndex(line => line.startsWith('集合地点'))).join(' ')).toBe(said)
})
