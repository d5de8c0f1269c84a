import type { ListPage, Paging } from '@/api/records'
import { getCommunityList, getTask, volunteersServiceTaskcenter, type TaskRecord } from '@/api/taskcenter'
import { StateFilter, TaskStatus, VolunteerStateFilter, VolunteerStatus, type StateNames } from '@/domain/task/codes'
import { VOLUNTEER_TASK } from '@/domain/task/rules'
import { toast } from '@/platform/toast'
import { failureText } from '@/units/failure'
import { isSameCode, type Option } from '@/units/options'

interface Category {
  ask: (query: Paging & { TaskStatus: number }) => Promise<ListPage<TaskRecord>>
  filter: Option<number>[]
  states: StateNames
}

export const FAILED = '获取失败,请重试!'

/** Whether a task can be rated is told by a call of its own. When that fails, the tasks are shown all the same. */
async function withOperationStatus(page: ListPage<TaskRecord>) {
  if (!page.data.length) return page
  try {
    const statuses = await volunteersServiceTaskcenter(`?${new URLSearchParams(page.data.map(({ id }) => ['ids', String(id)]))}`)
    return { ...page, data: page.data.map(task => ({ ...task, ...statuses.find(({ id }) => isSameCode(id, task.id)) })) }
  } catch (failure) {
    toast(failureText(failure, FAILED))
    return page
  }
}

/** What the staff's task list can show, in the order of its tabs. */
export const categories = {
  任务分配: {
    ask: query => getTask({ ...query, ListType: 20 }).then(withOperationStatus),
    filter: StateFilter,
    states: TaskStatus,
  },
  社区事务: {
    ask: getCommunityList,
    filter: StateFilter,
    states: TaskStatus,
  },
  志愿者任务: {
    ask: query => getTask({ ...query, TaskType: VOLUNTEER_TASK }).then(withOperationStatus),
    filter: VolunteerStateFilter,
    states: VolunteerStatus,
  },
} satisfies Record<string, Category>

export type CategoryName = keyof typeof categories
