import type { Id, Paging } from '@/api/records'
import { getTask } from '@/api/taskcenter'
import { VolunteerStateFilter } from '@/domain/task/codes'
import { openFilter } from '@/domain/task/openFilter'
import { State } from '@/domain/task/rules'
import type { Edition } from '@/units/edition'

/** What the two pickers hold. */
export interface Choice {
  TaskScope: Id
  TaskStatus: number
}

export const EVERY_GRID = 0

export const stages = VolunteerStateFilter.filter(({ value }) => value >= State.open)

export const firstChoice = (): Choice => ({
  TaskScope: EVERY_GRID,
  TaskStatus: stages.find(({ text }) => text === openFilter()?.status)?.value ?? State.open,
})

/** While the list is narrowed to the open tasks, only the fourth edition heeds the pickers too. */
export function tasksOf(edition: Edition, choice: Choice) {
  let filter = openFilter()
  return (paging: Paging) => {
    // further pages keep the numbers of the first: without a task that is settled meanwhile, a row would fall between them
    if (paging.Page === 1) filter = openFilter()
    return getTask(filter && edition !== 'v4' ? paging : { ...paging, ...choice }, filter?.taskNumbers)
  }
}
