import { expect, test } from 'vitest'
import { withFigures } from '@/api/answers'
import type { TaskRecord } from '@/api/taskcenter'
import { TaskStatus } from './codes'
import { rowLines } from './row'
import { canClose, canRate, canUrge, memberStepOf } from './rules'

const buttons = { 催办: canUrge, 评价: canRate, 确认办结: canClose }
const waiting = { adminIsEvaluation: 1, tasksClaimNumber: 1 }

test.each<[type: unknown, state: unknown, people: unknown, more: object, offered: string]>([
  [1, 20, 1, {}, '催办'], [1, 20, null, {}, '催办'], [9, 20, undefined, {}, '催办'], ['1', '20', 0, {}, '催办'],
  [1, 20, 2, {}, ''], [1, 8, 1, {}, ''], [4, 20, 1, {}, ''], [6, 20, 1, {}, ''], [7, 20, 1, {}, ''],
  [4, 3, 2, {}, '确认办结'], ['4', 20, '3', {}, '确认办结'], [4, 3, 1, {}, ''], [4, 35, 3, waiting, ''],
  [4, 30, 3, waiting, '评价'], [4, 30, 1, { ...waiting, adminIsEvaluation: true }, '评价'],
  [4, 30, 3, { ...waiting, tasksClaimNumber: 0 }, ''], [4, 30, 3, { tasksClaimNumber: 1 }, ''], [1, 30, 1, waiting, ''],
])('type %j at %j for %j people, %j, offers "%s"', (taskType, taskStatus, tasksPeopleNumber, more, offered) => {
  const task = withFigures({ taskType, taskStatus, tasksPeopleNumber, ...more }) as TaskRecord
  expect(Object.entries(buttons).filter(([, can]) => can(task)).map(([name]) => name).join()).toBe(offered)
})

test.each<[task: object, view: object, shown: string]>([
  [{ taskType: 1, specificContent: '𠮷二三四五六七八九十' }, {}, '具体内容：𠮷二三四五六七八九十'],
  [{ taskType: 1, specificContent: '𠮷二三四五六七八九十一' }, {}, '具体内容：𠮷二三四五六七八九十...'],
  [{ taskType: 1, specificContent: 12345 }, {}, '具体内容：12345'],
  [{ taskType: 6, partiesName: '党委' }, { showsType: true, namesMeetingsByUnit: true }, '任务类型：支部议事 发起单位：党委'],
  [{ taskType: 4, specificContent: '理发' }, {}, '具体内容：理发 计划任务完成人数：0 已认领人数：0'],
  [
    { taskType: 1, specificContent: '巡逻', tasksPeopleNumber: 2, taskStartTime: '2024-05-01T09:00:00' },
    { alwaysCountsPeople: true, startsOnDay: true },
    '具体内容：巡逻 计划任务完成人数：2 已认领人数：0 任务开始时间：2024-05-01',
  ],
])('the row of %j in a list with %j', (task, view, shown) => {
  const lines = rowLines(task as TaskRecord, { states: TaskStatus, ...view })
  expect(lines.map(({ label, value }) => label + value).join(' ')).toBe(shown)
})

const claimed = { partyMemberIsClaim: true }
const owesProof = { ...claimed, taskCompletionType: 2 }

test.each<[state: unknown, people: unknown, more: object, step: string | undefined]>([
  [3, 1, { tasksClaimNumber: null }, 'claim'], ['3', '10', { tasksClaimNumber: '9', gridName: '一网格' }, 'claim'],
  [3, 1, { gridName: '' }, 'claim'], [3, 1, { gridName: '二网格' }, undefined], [3, 1, { taskType: 1 }, undefined],
  [3, 2, { tasksClaimNumber: 2 }, undefined], [20, 5, {}, undefined],
  [20, 1, claimed, 'result'], [20, undefined, claimed, 'result'], [20, 2, owesProof, undefined], [30, 1, claimed, undefined],
  [20, 1, { ...claimed, gridName: '二网格' }, undefined],
  [3, 2, owesProof, 'proof'], [3, 2, { ...owesProof, partyMemberIsComplete: true }, 'wait'], [3, 1, owesProof, 'wait'],
  [3, 2, { ...claimed, taskCompletionType: 1 }, 'wait'], [3, 2, { ...claimed, taskCompletionType: 3 }, 'wait'],
])('at %j for %j people with %j a party member can %s', (taskStatus, tasksPeopleNumber, more, step) => {
  expect(memberStepOf(withFigures({ taskType: 4, taskStatus, tasksPeopleNumber, ...more }) as TaskRecord, '一网格')).toBe(step)
})
