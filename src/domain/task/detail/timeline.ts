/*
 * Turns step names into dated moments. Each name picks a finder, which reads the history, the
 * record or both; `momentsOf` joins the results in the order asked, drops those without a time and
 * formats the rest.
 */
import type { TaskLogEntry, TaskLogEvent } from '@/api/taskcenter'
import { myTimeToLocal } from '@/units/date'
import type { DetailRecord } from './view'

interface Moment {
  label: string
  time?: string | null
  isUrging?: boolean
}

type Finder = (history: TaskLogEntry[], task: DetailRecord) => Moment[]

/**
 * `filter` makes a new array, so `urged` can reverse it in place without disturbing the shared
 * history.
 */
const entriesOf = (history: TaskLogEntry[], event: TaskLogEvent) => history.filter(one => one.processingResults === event)
/**
 * The newest entry wins: finished at 11 and again at 15 gives 15. No entry gives undefined, which
 * `momentsOf` drops.
 */
const timeOf = (history: TaskLogEntry[], event: TaskLogEvent) => entriesOf(history, event)[0]?.dateTime
const logged = (label: string, event: TaskLogEvent): Finder => history => [{ label, time: timeOf(history, event) }]

const COMPLETED = '完成任务时间：'

const finders = {
  created: (_, task) => [{ label: '发起任务时间：', time: task.createDate }],
  accepted: logged('接受任务时间：', '接受任务'),
  claimed: logged('认领任务时间：', '认领任务'),
  // the history comes with the newest entry first
  urged: history => entriesOf(history, '催办任务').reverse()
    .map(({ dateTime }, i) => ({ label: `第${i + 1}次催办时间：`, time: dateTime, isUrging: true })),
  pushed: logged('推送任务时间：', '提交推送理由'),
  rejected: logged('驳回任务时间：', '提交驳回理由'),
  // The log goes first; the record's time steps in when the history is empty or lacks the entry.
  completed: (history, task) => [{ label: COMPLETED, time: timeOf(history, '完成任务') || task.taskCompletionTime }],
  completedInHistory: logged(COMPLETED, '完成任务'),
  completedOnRecord: (_, task) => [{ label: COMPLETED, time: task.taskCompletionTime }],
} satisfies Record<string, Finder>

export type Step = keyof typeof finders

/** Those of the steps that have happened, with their times. */
export const momentsOf = (steps: readonly Step[], history: TaskLogEntry[], task: DetailRecord) => steps
  .flatMap((step): Moment[] => finders[step](history, task))
  .filter(moment => moment.time)
  .map(moment => ({ ...moment, time: myTimeToLocal(moment.time) }))
