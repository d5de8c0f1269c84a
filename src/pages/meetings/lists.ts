import type { ListPage, Paging } from '@/api/records'
import { callforList, getDiscussionList, type TaskRecord } from '@/api/taskcenter'
import { ownBranch } from '@/domain/organisation/own'
import { TaskStatus } from '@/domain/task/codes'
import type { RowView } from '@/domain/task/row'

export interface WorkList {
  name: string
  ask: (paging: Paging) => Promise<ListPage<TaskRecord>>
  failed: string
  view: RowView
  /** The page that shows one of its tasks. */
  opens: string
}

/** As the committee and the general branches follow them: in the whole community. */
export const allCallFors: WorkList = {
  name: '号召任务',
  ask: callforList,
  failed: '获取失败,请重试!',
  view: { states: TaskStatus, alwaysCountsPeople: true, startsOnDay: true },
  opens: 'activation/content',
}

// A branch's scope is its grid for the one list, and the branch itself for the other.

export const branchCallFors: WorkList = {
  ...allCallFors,
  ask: async paging => callforList({ ...paging, TaskScope: (await ownBranch()).gridId }),
  failed: '获取号召任务失败,请重试!',
}

export const branchMeetings: WorkList = {
  name: '支部议事',
  ask: async paging => getDiscussionList({ ...paging, TaskScope: (await ownBranch()).id }),
  failed: '获取支部议事失败,请重试!',
  view: { states: TaskStatus, showsParty: true, startsOnDay: true },
  opens: 'activation/discussion',
}
