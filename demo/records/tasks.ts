// Who may see which task, and what is told of it: for all operations on tasks.
import { z } from 'zod'
import type { Id } from '../../src/api/records'
import type { TaskLogEvent, TaskRecord, TaskResultRecord } from '../../src/api/taskcenter'
import { refuse, type Caller } from '../server/frame'
import { code } from '../server/input'
import { serverTime } from '../server/time'
import { hasGrid } from './people'
import { branchesOf } from './units'
import { COMMUNITY_AFFAIR, MEETING, VOLUNTEER_TASK, hasHandedIn, type Task } from './work'

/** A party member or a grid member. */
interface Helper {
  userId: Id
  name?: string
  tel?: string
}

export const userIds = z.array(z.union([z.string(), z.number()]))

const score = code([1, 2, 3, 4, 5], '评分须为一至五星!')
/** The three scores of every rating. */
export const stars = z.object({ serviceQualityStars: score, serviceEfficiencyStars: score, serviceAttitudeStars: score })

/** Volunteer tasks are open to all; the others tell of residents' troubles. */
export function maySee(caller: Caller, task: Task) {
  const { user, place } = caller
  if (task.taskType === VOLUNTEER_TASK) return true
  switch (user.role.tag) {
    case 'AdminMember':
    case 'CommunitySecretary': return true
    case 'GridMember': return task.taskType !== MEETING && hasGrid(caller, Number(task.taskScope))
    case 'PartyMember': return place.opinions.some(one => one.userId === user.id && one.taskCenterId === task.id)
    default: return task.taskType !== COMMUNITY_AFFAIR && branchesOf(caller).some(branch => branch.gridId === task.taskScope)
  }
}

/** To whom may not see it, there is no such task. */
export function taskOf(caller: Caller, id: Id | undefined) {
  const task = caller.place.tasks.find(one => one.id === Number(id))
  if (!task || !maySee(caller, task)) throw refuse('该任务不存在或不在您的管理范围内!', 404)
  return task
}

export const participantOf = (task: Task, userId: Id) => task.participants.find(one => String(one.userId) === String(userId))

/** Somebody who has done nothing for a task yet. */
export const newParticipant = ({ userId, name, tel }: Helper): TaskResultRecord =>
  ({ userId, userName: name, userTel: tel, isComplete: false, isEvaluatione: false })

export function join(task: Task, helper: Helper) {
  const participant = newParticipant(helper)
  task.participants.push(participant)
  return participant
}

/** Who has completed a volunteer task, and is not rated yet. */
export const unratedOf = (task: Task) =>
  (task.taskType === VOLUNTEER_TASK ? task.participants.filter(one => one.isComplete && !one.isEvaluatione) : [])

/** The task as lists tell it to this user, or of this party member. */
export function recordOf(task: Task, userId: Id): TaskRecord {
  // eslint-disable-next-line @typescript-eslint/no-unused-vars -- these have operations of their own
  const { participants, history, ratings, reason, meetingPictures, ...record } = task
  const own = participantOf(task, userId)
  return {
    ...record,
    partyMemberIsClaim: !!own,
    partyMemberIsComplete: !!own && hasHandedIn(own),
  }
}

/** Writes a step into the task's history. */
export function noteStep(task: Task, event: TaskLogEvent, userId: Id) {
  task.history.unshift({ userId, processingResults: event, dateTime: serverTime() })
}
