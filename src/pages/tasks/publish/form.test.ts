/*
 * Runs the form's checks on a complete task with one change at a time, and compares the first
 * message that comes up.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/composables/useForm'
import { checks, newTask, type TaskForm } from './form'

/**
 * Nine people is the most that may go with completion type 1, so raising the number to 10 is
 * enough to break the rule for large tasks.
 */
const whole: TaskForm = {
  ...newTask(), partiesName: '服务站', partiesTel: '0555', partiesAddress: '广场', specificContent: '扫雪', tasksPeopleNumber: '9',
  taskScope: -1, taskStartTime: '2024-05-01 09:00', taskDuration: '0.5', gatheredTime: '2024-05-01 08:30', gatheredAddress: '门口',
  taskCompletionType: 1,
}
const INCOMPLETE = '您所填写的信息不完善，请补充完成后预览'
const LARGE = '10人以上的大型任务必须要上传凭证'

// The large-task message wins over a missing name. The last line makes a case of every field that
// starts out empty, so a new one is covered without being listed.
test.each<[change: Partial<TaskForm>, said?: string]>([
  [{}], [{ tasksPeopleNumber: '1', taskDuration: '0' }], [{ tasksPeopleNumber: '10', taskCompletionType: 3 }],
  [{ tasksPeopleNumber: '10' }, LARGE], [{ tasksPeopleNumber: '10', partiesName: '' }, LARGE],
  [{ tasksPeopleNumber: '0' }, INCOMPLETE], [{ tasksPeopleNumber: '两人' }, INCOMPLETE], [{ tasksPeopleNumber: '2.5' }, INCOMPLETE],
  [{ gatheredTime: '2024-05-01' }, INCOMPLETE], [{ taskStartTime: '2024-05-01' }, INCOMPLETE],
  ...Object.entries(newTask()).filter(([, value]) => value === '').map(([key]): [object, string] => [{ [key]: '' }, INCOMPLETE]),
])('a form with %j: %s', (change, said) => {
  expect(firstFailure({ ...whole, ...change }, checks)?.text).toBe(said)
})
