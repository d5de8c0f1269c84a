import type { RoleTag } from '@/api/session'
import { narrowToOpenTasks } from '@/domain/task/openFilter'
import { open, relaunch } from '@/platform/pages'
import { getOwn } from '@/store/own'
import type { OpenWork } from '@/store/todo'
import type { Edition } from '@/units/edition'

/** One kind of open work, and the way to where it is done. */
interface Line {
  kind: keyof OpenWork
  go: (edition: Edition) => unknown
}

interface Summary {
  lines: Line[]
  /** Said when the count fails without a message, if not the usual words. */
  failed?: string
}

export const words = {
  visits: { title: '走访情况：', open: '未完成走访', unit: '户', none: '暂无住户未走访' },
  tasks: { title: '任务完成情况：', open: '未完成任务', unit: '件', none: '暂无任务未完成' },
}

/** The list reads the state on which it opens only when it is created. */
function showOpenTasks() {
  narrowToOpenTasks(getOwn('untodoNumber')?.isManyPeopleTask ? '待分配' : '处理中')
  return relaunch('/pages/index/twoLayout')
}

export const summaries: Partial<Record<RoleTag, Summary>> = {
  PartyMember: {
    lines: [
      { kind: 'visits', go: edition => open(`/${edition}/partyPeople/party`, { IsNotVisit: true }) },
      { kind: 'tasks', go: showOpenTasks },
    ],
    failed: '获取失败,请重试!',
  },
  GridMember: {
    lines: [{ kind: 'visits', go: edition => open(`/${edition}/abnormal/abnormal`, { tiaozhuan: 'important' }) }],
  },
  PartyBranch: {
    lines: [{ kind: 'tasks', go: edition => open(`/${edition}/partybranch/activation/index`, { IsDiscussion: true }) }],
  },
}
