/*
 * Describes each tab of the task list as data: the request behind it, the states to filter by and
 * their names. The list can then treat all tabs alike.
 */
import type { ListPage, Paging } from '@/api/records'
import { getCommunityList, getTask, type TaskRecord } from '@/api/taskcenter'
import { StateFilter, TaskStatus, VolunteerStateFilter, VolunteerStatus, type StateNames } from '@/domain/task/codes'
import { VOLUNTEER_TASK } from '@/domain/task/rules'
import type { Option } from '@/units/options'

/**
 * The `TaskStatus` of the query is a number, as are the options of `filter`.
 */
interface Category {
  ask: (query: Paging & { TaskStatus: number }) => Promise<ListPage<TaskRecord>>
  filter: Option<number>[]
  states: StateNames
  hasVolunteerTasks: boolean
}

/** What the staff's task list can show, in the order of its tabs. */
export const categories = {
  任务分配: {
    // The fixed parameter comes after the spread, so the caller's query can't replace it.
    ask: query => getTask({ ...query, ListType: 20 }),
    filter: StateFilter,
    states: TaskStatus,
    hasVolunteerTasks: true,
  },
  社区事务: {
    ask: getCommunityList,
    filter: StateFilter,
    states: TaskStatus,
    hasVolunteerTasks: false,
  },
  志愿者任务: {
    ask: query => getTask({ ...query, TaskType: VOLUNTEER_TASK }),
    filter: VolunteerStateFilter,
    states: VolunteerStatus,
    hasVolunteerTasks: true,
  },
} satisfies Record<string, Category>

/**
 * `satisfies` checks the entries but keeps their keys, so this is the union of the three names and
 * not just `string`.
 */
export type CategoryName = keyof typeof categories
