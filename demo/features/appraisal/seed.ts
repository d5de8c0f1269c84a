/*
 * Makes up a community's records of work and appraisal, all dated back from today. Bindings come
 * first, because the logs copy position and job from them and their number depends on whether
 * there is one. One counter numbers comments, logs and tasks, so no id occurs twice among them.
 */
import type { DemoCommunity } from '../../seed/communities'
import type { Staff } from '../../seed/staff'
import { idsAfter } from '../../server/ids'
import { daysAgo } from '../../server/time'
import type { DemoUser } from '../../world'
import { jobs, positions, workItems, type Appraisal } from './appraisal'

const OPEN_LOGS = 2
const FILLED_LOGS = 12

/** A like, an encouragement, an evaluation. */
const comments = [
  '走访及时，记录详实，居民反映良好。',
  '本月还有几户尚未走访，请抓紧完成。',
  '本周期能按时完成每日排查，积极认领志愿服务。希望今后多收集居民的意见和建议。',
]

/** One for each work item. */
const contents = [
  '走访独居老人六户，查看用电用气情况。', '调解楼上楼下漏水纠纷，双方已就维修达成一致。', '巡查楼道和消防通道，清理堆放杂物三处。',
  '接待居民十二人次，办理居住证明和高龄津贴申请。', '参加街道工作例会，学习冬季防火要求。',
]

/** Grid members come for the first time: they have no position and no job yet. Only the first party member has comments. */
export function seedAppraisal({ partyMembers }: Staff, community: DemoCommunity, allUsers: DemoUser[]): Appraisal {
  const nextId = idsAfter(0)
  const users = allUsers.filter(one => one.district === community.familyId)
  // Positions and jobs are dealt out in turn: the fifth user gets the fifth position but, with
  // four jobs, the first job again.
  const bindings = users.filter(one => one.role.tag !== 'GridMember').map(({ id }, i) =>
    ({ userId: id, postionName: positions[i % positions.length]!.positionName, jobName: jobs[i % jobs.length]!.jobName }))

  function logsOf({ id: userId, nickname: name }: DemoUser): Appraisal['workLogs'] {
    const binding = bindings.find(one => one.userId === userId)
    const who = { userId, name, communityName: community.name, position: binding?.postionName ?? '', jobName: binding?.jobName ?? '' }
    // `ago` counts the days back from today, so the newest log comes first. Users without a
    // binding get just the two open ones.
    return Array.from({ length: OPEN_LOGS + (binding ? FILLED_LOGS : 0) }, (_, ago) => {
      const open = { ...who, id: nextId(), createDate: daysAgo(ago), modifyDate: null, check: true, businessTitle: '', content: null }
      if (ago < OPEN_LOGS) return open
      const item = ago % workItems.length
      // Days 6 and 13 are days off, without work item or content. On the others title and text
      // share an index, so `contents` must keep the order of `workItems`.
      const work = ago % 7 === 6 ? { check: false, content: '' } : { businessTitle: workItems[item]!.title, content: contents[item]! }
      return { ...open, ...work, modifyDate: open.createDate }
    })
  }

  // Up to five party members, never the user themselves; the first two tasks have the scores 92
  // and 85, the others 0.
  const tasksOf = ({ id: userId }: DemoUser) => partyMembers.filter(one => one.userId !== userId).slice(0, 5)
    .map(({ name }, i) => ({ id: nextId(), userId, eUserName: name, score: [92, 85][i] ?? 0 }))

  // The three comments are 2, 11 and 20 days old, newest first.
  return {
    comments: comments.map((comments, i) => ({
      id: nextId(), userId: partyMembers[0]!.userId, partyMemberEvaluationType: i + 1, createDate: daysAgo(9 * i + 2), comments,
    })),
    bindings,
    workLogs: users.flatMap(logsOf),
    scoringTasks: users.flatMap(tasksOf),
  }
}
