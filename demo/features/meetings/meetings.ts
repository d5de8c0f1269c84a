/*
 * Takes a branch's meeting through its three states: waiting to be arranged, waiting to be closed,
 * done. Arranging replaces the task's participants, gives the meeting its own record id and logs a
 * step; closing finds the task by that record id, marks who came and stores the minutes. Both
 * check everything before they write to the task, so a refused request leaves it as it was.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { Id } from '../../../src/api/records'
import { newParticipant, noteStep, participantOf, taskOf, userIds } from '../../records/tasks'
import { ownBranch } from '../../records/units'
import { DONE, EXECUTOR, MEETING } from '../../records/work'
import { refuse, type Caller, type Env } from '../../server/frame'
import { newId } from '../../server/ids'
import { body, filled, photos, text, whole } from '../../server/input'
import { allow } from '../../server/roles'
import { serverTime } from '../../server/time'
import { taskPage } from '../tasks/tasks'

/**
 * Each of these is the only status its step accepts, and the step itself moves the task on, so
 * neither can be repeated.
 */
const [TO_ARRANGE, TO_CLOSE] = [1, 20]

/**
 * The precision of -1 demands minutes and forbids seconds: 2024-05-01T19:30 passes, 2024-05-01T is
 * refused. The handler relies on this when it appends the seconds.
 */
const arrangement = z.object({
  taskCenterId: whole,
  time: z.iso.datetime({ local: true, precision: -1, error: '请将参会日期时间选择完整!' }),
  address: filled('请填写会议地址!'),
  content: filled('请填写会议内容!'),
  personnel: userIds.min(1, '请选择议事人员!'),
})

/**
 * Somebody must have attended, but the list of executors may be empty.
 */
const closing = z.object({
  results: filled('请填写会议纪要!'),
  personnel: userIds.min(1, '请确认议事人员!'),
  executive: userIds,
  processingResults: text,
  pictureImagePath: photos.refine(paths => paths.length <= 4, '最多上传四张图片!'),
})

/** A meeting's own record has another id than its task. */
function meetingOf(caller: Caller, detailsId: Id) {
  // The match is only a lookup; its id still goes through taskOf, so the rules for reading a task
  // hold here too.
  const meeting = caller.place.tasks.find(task => task.meetingDetailsId === Number(detailsId))
  return taskOf(caller, meeting?.id)
}

/** A branch's meetings, from the invitation to the minutes. To a branch, those of the others don't exist. */
export const meetings = new Hono<Env>()
  .get('/taskcenter/list/discussion', allow('PartyBranch'), c => {
    const { place } = c.var
    const branch = ownBranch(c.var)
    const scope = c.req.query('TaskScope')
    // The scope may be left out, but if given it must be the caller's own branch.
    if (!branch || (scope && scope !== String(branch.id))) throw refuse('只能查看本支部的议事!', 403)
    return c.json(taskPage(c, place.tasks.filter(task => task.partyBranchId === branch.id), { isScoped: true }))
  })

  .post('/taskcenter/discussion', allow('PartyBranch'), body(arrangement), c => {
    const { taskCenterId, personnel, time, address, content } = c.req.valid('json')
    const task = taskOf(c.var, taskCenterId)
    if (task.taskType !== MEETING) throw refuse('该任务不是支部议事!')
    if (task.taskStatus !== TO_ARRANGE) throw refuse('该议事已安排，请返回列表刷新后查看!')
    const members = c.var.place.partyMembers.filter(one => one.gridId === task.taskScope)
    // Ids are compared as strings, so 7 and "7" make one participant. The new list is assigned
    // only once every id has been found among the grid's members.
    task.participants = [...new Set(personnel.map(String))].map(id => {
      const member = members.find(one => String(one.userId) === id)
      if (!member) throw refuse('只能邀请本网格的党员!')
      return newParticipant(member)
    })
    Object.assign(task, { taskStatus: TO_CLOSE, meetingDetailsId: newId(), time: `${time}:00`, address, content })
    noteStep(task, '接受任务', c.var.user.id)
    return c.json({})
  })

  .patch('/taskcenter/:id{\\d+}/discussion', allow('PartyBranch'), body(closing), c => {
    const { personnel, executive, results, processingResults, pictureImagePath } = c.req.valid('json')
    const task = meetingOf(c.var, c.req.param('id'))
    if (task.taskStatus !== TO_CLOSE) throw refuse('该议事已办结，请返回列表刷新后查看!')
    // The sets hold the participant objects themselves, so repeated ids collapse and the loop
    // below can test by identity. An id that was not invited becomes undefined.
    const attendees = new Set(personnel.map(id => participantOf(task, id)))
    const executors = new Set(executive.map(id => participantOf(task, id)))
    if (attendees.has(undefined)) throw refuse('与会人员须是受邀的议事人员!')
    // Since undefined is no longer among the attendees at this point, this also refuses an
    // executor who was never invited.
    if ([...executors].some(one => !attendees.has(one))) throw refuse('执行人员须是与会人员!')
    // Goes through everyone invited, so those who stayed away are explicitly marked as not
    // complete.
    for (const one of task.participants) {
      one.isComplete = attendees.has(one)
      if (executors.has(one)) one.comment = EXECUTOR
    }
    Object.assign(task, {
      taskStatus: DONE, taskCompletionTime: serverTime(), results, processingResults, meetingPictures: pictureImagePath,
    })
    noteStep(task, '完成任务', c.var.user.id)
    return c.json({})
  })

  .get('/taskcenter/:id{\\d+}/discussion', c =>
    c.json({ resultsPictureImagePath: meetingOf(c.var, c.req.param('id')).meetingPictures ?? [] }))
