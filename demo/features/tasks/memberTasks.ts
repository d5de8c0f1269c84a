/*
 * Moves tasks forward on behalf of the members who work on them. A task for one person goes from
 * OPEN to IN_HAND when it is claimed and to DONE through complete, while one for several people
 * stays OPEN during claims and proofs. A party member must have claimed a task before handing
 * anything in. Grid members finish a task in hand or give it away with a reason. The handlers
 * write straight to the records of the caller's place, so lists and later calls see the change.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { TaskResultRecord } from '../../../src/api/taskcenter'
import { hasGrid } from '../../records/people'
import { join, noteStep, participantOf, taskOf } from '../../records/tasks'
import {
  DONE, IN_HAND, OPEN, SENT_BACK, SENT_ON, VOLUNTEER_TASK, hasHandedIn, isForSeveral, tasksOfGrid, type Task,
} from '../../records/work'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, code, photos, text } from '../../server/input'
import { allow } from '../../server/roles'
import { serverTime } from '../../server/time'

const MEMBERS_PROOF = 2
const SUBMIT = 3

const result = z.object({ processingResults: text, comment: text, voucherPicturesImagePath: photos })
/**
 * The codes other than SUBMIT must be the keys of handOvers, where the handler looks them up
 * without a further check.
 */
const gridStep = result.extend({ processingType: code([1, 2, SUBMIT]), reason: text })
type Result = z.output<typeof result>

/** The two ways in which a grid member gives a task away. */
const handOvers = {
  1: { state: SENT_BACK, event: '提交驳回理由', noReason: '请输入驳回原因' },
  2: { state: SENT_ON, event: '提交推送理由', noReason: '请输入推送原因' },
} as const

/** Ends a task for one person, and the opinion that it was made of. */
function complete({ place }: Caller, task: Task, handler: TaskResultRecord, form: Result) {
  if (!form.processingResults) throw refuse('请输入处理结果')
  Object.assign(handler, form, { isComplete: true })
  noteStep(task, '完成任务', handler.userId)
  // One object serves both the task and its opinion, so the two share the same state and
  // completion time.
  const done = { taskStatus: DONE, taskCompletionTime: serverTime() }
  Object.assign(task, done)
  // A volunteer task published by form has no opinion, and then the task alone is changed.
  const opinion = place.opinions.find(one => one.taskCenterId === task.id)
  if (opinion) Object.assign(opinion, done, { result: form.processingResults, partyMemberIsEvaluation: 0 })
}

/** Who has completed a task for several people is said only at its close-out. */
function keepProof(task: Task, claimer: TaskResultRecord, form: Result) {
  if (task.taskCompletionType !== MEMBERS_PROOF) throw refuse('该任务无需党员上传凭证!')
  // Asked before the photos are counted, so a second attempt is told that it was already made,
  // even if it is empty.
  if (hasHandedIn(claimer)) throw refuse('您已上传过凭证!')
  if (!form.voucherPicturesImagePath.length) throw refuse('请上传凭证图片')
  Object.assign(claimer, form)
}

/** What party members and grid members do with tasks. */
export const memberTasks = new Hono<Env>()
  .post('/claim/:id', allow('PartyMember'), c => {
    const { user, place } = c.var
    const task = taskOf(c.var, c.req.param('id'))
    const member = place.partyMembers.find(one => one.userId === user.id)
    if (!member) throw refuse('您不是本社区的党员!', 403)
    // Comes before the state check: a claim moves a task for one person to IN_HAND, and its
    // claimer should read that he has it, not that it can't be claimed.
    if (participantOf(task, user.id)) throw refuse('您已认领过该任务!')
    if (task.taskType !== VOLUNTEER_TASK || task.taskStatus !== OPEN) throw refuse('该任务当前不能认领!')
    // A task for the whole community has no gridName, so its scope isn't compared with the
    // member's grid.
    if (task.gridName && task.taskScope !== member.gridId) throw refuse('只能认领本网格或全社区的任务!')
    if (task.participants.length >= Number(task.tasksPeopleNumber)) throw refuse('该任务的认领人数已满!')
    join(task, member)
    // Counted from the list after join, so the number includes the new claimer and can't drift
    // from the participants.
    task.tasksClaimNumber = task.participants.length
    if (!isForSeveral(task)) task.taskStatus = IN_HAND
    noteStep(task, '认领任务', user.id)
    return c.json({})
  })

  .patch('/:id/partymember', allow('PartyMember'), body(result), c => {
    const task = taskOf(c.var, c.req.param('id'))
    const claimer = participantOf(task, c.var.user.id)
    if (!claimer) throw refuse('您没有认领该任务!', 403)
    // The state to expect depends on the kind of task: a claim leaves one for several people OPEN,
    // but puts one for a single person IN_HAND.
    if (task.taskStatus !== (isForSeveral(task) ? OPEN : IN_HAND)) throw refuse('该任务当前不能提交!')
    if (isForSeveral(task)) keepProof(task, claimer, c.req.valid('json'))
    else complete(c.var, task, claimer, c.req.valid('json'))
    return c.json({})
  })

  .patch('/:id/gridmember', allow('GridMember'), body(gridStep), c => {
    const { user, place } = c.var
    const task = taskOf(c.var, c.req.param('id'))
    // processingType and reason are split off because complete copies the whole form onto the
    // participant.
    const { processingType, reason, ...form } = c.req.valid('json')
    // Having the grid isn't enough: a volunteer task can have the same scope, yet tasksOfGrid
    // doesn't count it among the grid's own.
    const isOwn = hasGrid(c.var, Number(task.taskScope)) && tasksOfGrid(place, task.taskScope).includes(task)
    if (!isOwn) throw refuse('该任务不由您处理!', 403)
    if (task.taskStatus !== IN_HAND) throw refuse('该任务已处理!')
    if (processingType === SUBMIT) {
      // A grid member who already takes part keeps his entry; otherwise he joins now, so that
      // complete has a participant to write the result to.
      const handler = participantOf(task, user.id) ?? join(task, place.gridMembers.find(one => one.userId === user.id)!)
      complete(c.var, task, handler, form)
    } else {
      const { state, event, noReason } = handOvers[processingType]
      if (!reason) throw refuse(noReason)
      // The reason is kept on the task, where the processingreason route reads it; the opinion
      // isn't touched.
      Object.assign(task, { taskStatus: state, reason })
      noteStep(task, event, user.id)
    }
    return c.json({})
  })
