/*
 * Publishes volunteer tasks, urges, closes out and rates tasks, and records the secretary's
 * decision on an affair. A volunteer task for several people passes through here in a fixed order:
 * it is added as OPEN, members claim it elsewhere, the close-out makes it DONE, and the last
 * rating makes it FINISHED. The handlers make their checks before their first write, so a refused
 * call leaves the records of the place as they were.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { Id } from '../../../src/api/records'
import { noteStep, participantOf, stars, taskOf, unratedOf, userIds } from '../../records/tasks'
import {
  DONE, FINISHED, IN_HAND, OPEN, SENT_BACK, SENT_ON, VOLUNTEER_TASK, WHOLE_COMMUNITY, isForSeveral, isService, taskNumberOf,
  type Task,
} from '../../records/work'
import { refuse, type Env } from '../../server/frame'
import { newId } from '../../server/ids'
import { body, code, filled, flag, numeric, photos, text, whole } from '../../server/input'
import { allow, leadersOnly } from '../../server/roles'
import { MINUTE, serverTime } from '../../server/time'

const LARGE = 10 // people
const NO_PROOF = 1
const COMMUNITY_PROOF = 3
const [REJECTED, IN_REVIEW] = [9, 15]

/** Comes as YYYY-MM-DD HH:mm, and is kept like every other time. */
const minute = z.string().transform(time => `${time.replace(' ', 'T')}:00`).pipe(z.iso.datetime({ local: true, precision: 0 }))

/**
 * Numbers may arrive as text: '9' and '0.5' become 9 and 0.5 before their ranges are checked, so
 * '0' people or a negative duration is refused.
 */
const volunteerTask = z.object({
  partiesName: filled('请填写发起单位!'),
  partiesTel: filled('请填写联系电话!'),
  partiesAddress: filled('请填写任务地址!'),
  specificContent: filled('请填写具体内容!'),
  pictureImagePath: photos,
  tasksPeopleNumber: numeric(z.int('所需人数须为整数!').min(1, '任务至少需要一人!')),
  taskScope: whole,
  taskStartTime: minute,
  taskDuration: numeric(z.number('任务时长须为数字!').min(0, '任务时长不能为负数!')),
  gatheredTime: minute,
  gatheredAddress: filled('请填写集合地点!'),
  taskCompletionType: code([1, 2, 3]),
})

/**
 * userId may be empty here, which means that nobody completed the task; a rating has to name at
 * least one person.
 */
const closeOut = z.object({ userId: userIds, processingResults: text, comment: text, voucherPicturesImagePath: photos })
const rating = stars.extend({ taskCenterId: whole, userId: userIds.min(1, '至少请选择一位党员!') })
const review = z.object({ isThrough: flag, reason: text, secretaryOpinions: text })

/** The same thing at the same place and time, for the same people: a form that was sent again. */
const isRepeatOf = (form: z.output<typeof volunteerTask>, task: Task) =>
  (['specificContent', 'partiesAddress', 'taskStartTime', 'taskScope'] as const).every(key => task[key] === form[key])

/** A task may be urged again and again, but a second time within a minute is a slip of the finger. */
function hasJustUrged({ history }: Task, userId: Id) {
  // History runs from newest to oldest, so find gives this user's latest urging. Those of other
  // users don't hold him back.
  const last = history.find(one => one.processingResults === '催办任务' && one.userId === userId)
  // An urging 30 seconds ago counts and one 90 seconds ago doesn't; without an earlier one the
  // answer is false.
  return !!last && Math.abs(Date.now() - Date.parse(last.dateTime)) < MINUTE
}

/** What administrators and secretaries do with tasks. */
export const taskAdministration = new Hono<Env>()
  // party members reach only the tasks made of their own opinions
  .patch('/taskcenter/:id/urging', allow('AdminMember', 'CommunitySecretary', 'PartyMember'), c => {
    const { user } = c.var
    const task = taskOf(c.var, c.req.param('id'))
    // a party member doesn't see that a task is being sent on or back: the opinion is still being handled
    const states = user.role.tag === 'PartyMember' ? [IN_HAND, SENT_BACK, SENT_ON] : [IN_HAND]
    if (!states.includes(task.taskStatus) || !isService(task)) throw refuse('该任务当前不能催办!')
    if (hasJustUrged(task, user.id)) throw refuse('刚刚已催办，请稍后再试!')
    // Two flags keep a party member's urging apart from that of the office; secretaries set the
    // administrators' one.
    task[user.role.tag === 'PartyMember' ? 'partyMemberIsUrging' : 'adminIsUrging'] = true
    noteStep(task, '催办任务', user.id)
    return c.json({})
  })

  .post('/taskcenter/add', leadersOnly, body(volunteerTask), c => {
    const { grids, tasks } = c.var.place
    const form = c.req.valid('json')
    const grid = grids.find(one => one.id === form.taskScope)
    // The scope has to be a grid of this place or the whole community. In the second case no grid
    // is found and gridName becomes null, which the claim handler takes as open to every grid.
    if (!grid && form.taskScope !== WHOLE_COMMUNITY) throw refuse('征集范围不存在!')
    // Nine people may go without proof, ten may not.
    if (form.tasksPeopleNumber >= LARGE && form.taskCompletionType === NO_PROOF) throw refuse('10人以上的大型任务必须要上传凭证')
    // The form has been parsed by now, so its start time is already in the stored notation and can
    // be compared as text.
    if (tasks.some(task => isRepeatOf(form, task))) throw refuse('该任务已发布，请勿重复发布!')
    const id = newId()
    const createDate = serverTime()
    // Put at the front because the lists follow the order of this array, and the newest task is to
    // come first.
    tasks.unshift({
      ...form,
      id,
      taskNumber: taskNumberOf(createDate, id),
      taskType: VOLUNTEER_TASK,
      taskStatus: OPEN,
      taskSource: 2,
      createDate,
      gridName: grid?.name ?? null,
      tasksClaimNumber: 0,
      participants: [],
      history: [],
      ratings: [],
    })
    return c.json({ id })
  })

  .patch('/taskcenter/:id/administrator', leadersOnly, body(closeOut), c => {
    const task = taskOf(c.var, c.req.param('id'))
    const { userId, ...proof } = c.req.valid('json')
    if (task.taskType !== VOLUNTEER_TASK || !isForSeveral(task)) throw refuse('只能办结多人的志愿者任务!')
    // Relies on the order of the state numbers: DONE is 30 and FINISHED 35, so both are caught.
    if (task.taskStatus >= DONE) throw refuse('该任务已办结!')
    // An id without a claim becomes undefined in the set, which refuses the whole call below. An
    // id sent twice counts once.
    const completers = new Set(userId.map(id => participantOf(task, id)))
    if (completers.has(undefined)) throw refuse('所选人员没有认领该任务!')
    for (const one of task.participants) {
      // Written for every participant, so those who aren't named are set to false.
      one.isComplete = completers.has(one)
      if (!one.isComplete) continue
      // The one proof from the form is copied to each completer only when the community supplies
      // it; otherwise what members uploaded themselves would be overwritten.
      if (task.taskCompletionType === COMMUNITY_PROOF) Object.assign(one, proof)
      noteStep(task, '完成任务', one.userId)
    }
    noteStep(task, '完成任务', c.var.user.id)
    task.taskCompletionTime = serverTime()
    // With two completers the task waits at DONE for their ratings; with none there is nobody to
    // rate, so it goes straight to FINISHED.
    task.taskStatus = completers.size ? DONE : FINISHED
    return c.json({})
  })

  .post('/taskevaluation/evaluation', leadersOnly, body(rating), c => {
    const { taskCenterId, userId, ...scores } = c.req.valid('json')
    const task = taskOf(c.var, taskCenterId)
    const named = new Set(userId.map(id => participantOf(task, id)))
    const rated = unratedOf(task).filter(one => named.has(one))
    // Two people named, one of them already rated, gives 1 < 2 and a refusal. An id that isn't a
    // participant adds undefined to named and fails in the same way.
    if (rated.length < named.size) throw refuse('所选人员未完成该任务，或已被评价!')
    for (const one of rated) one.isEvaluatione = true
    // One entry for each call, however many people it covers.
    task.ratings.push({ ...scores, taskInitiationType: 3 })
    // Has to follow the marking above, or the people just rated would still count as waiting.
    if (!unratedOf(task).length) task.taskStatus = FINISHED
    return c.json({})
  })

  .patch('/sync/communityaffairs/secretaryopinions', allow('CommunitySecretary'), body(review), c => {
    const task = taskOf(c.var, c.req.query('id'))
    const { isThrough, reason, secretaryOpinions } = c.req.valid('json')
    // Either decision leaves IN_REVIEW, so a second one is refused here.
    if (task.taskStatus !== IN_REVIEW) throw refuse('该事务已审核，或无需审核!')
    task.taskStatus = isThrough ? IN_HAND : REJECTED
    // One field holds whichever text belongs to the decision: the secretary's opinion if the
    // affair passes, the reason if it doesn't.
    task.reason = isThrough ? secretaryOpinions : reason
    return c.json({})
  })
