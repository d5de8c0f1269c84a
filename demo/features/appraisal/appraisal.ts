/*
 * Serves the staff's job bindings, work logs, mutual scores and comments from the lists in the
 * caller's `place`. Schemas check the input first, then `own` narrows a list to the caller's rows,
 * and only then does a handler read or change anything. The rows that `own` returns are the stored
 * objects themselves, so a change to one of them is a change to the records. New bindings go to
 * the front, which keeps the newest first.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { MutualEvaluationTask, WorkLog } from '../../../src/api/duties'
import type { EvaluationInfo } from '../../../src/api/organisation'
import type { Id } from '../../../src/api/records'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, flag, numeric, query, text, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import { daysAgo, serverTime } from '../../server/time'

/** How the staff's own work is recorded and judged. Every list has the newest first. */
export interface Appraisal {
  /** By the organisation department, on party members. */
  comments: Owned<EvaluationInfo>[]
  bindings: Owned<{ postionName: string; jobName: string }>[]
  workLogs: Owned<WorkLog>[]
  /** They belong to whoever gives the score. */
  scoringTasks: Owned<MutualEvaluationTask>[]
}

/**
 * The owner is stored with the row, and `own` goes by this field alone.
 */
type Owned<Row> = Row & { userId: Id }

/**
 * Ids count from 1 in the order of the list, so a new entry belongs at the end, or the ids after
 * it shift.
 */
export const positions = ['书记', '副书记', '委员', '网格员', '社区工作者'].map((positionName, i) => ({ id: i + 1, positionName }))
export const jobs = ['第一书记', '党务专干', '综治专干', '民政专干'].map((jobName, i) => ({ id: i + 1, jobName }))
export const workItems = ['入户走访', '矛盾调解', '安全巡查', '窗口接待', '会议学习'].map((title, i) => ({ id: i + 1, title }))

const notYours = () => refuse('只能查看和填写自己的记录!', 403)

/** The caller's own rows; whoever names a user must be that user. */
function own<Row>({ user }: Caller, rows: Owned<Row>[], userId: Id = user.id) {
  // Naming another user is refused outright; leaving the user out means the caller.
  if (userId !== user.id) throw notYours()
  return rows.filter(row => row.userId === userId)
}

/**
 * The same shape as a page of a list, but with all the rows at once.
 */
const unpaged = <Row>(data: Row[]) => ({ data, count: data.length })
const ofUser = z.object({ userId: whole })

const logQuery = z.object({
  userId: whole.optional(),
  id: whole.optional(),
  time: z.literal('').or(z.iso.date()).default(''),
  addTime: numeric(z.int().min(1).max(366)).optional(),
})

/**
 * A day with `check` needs a known work item and content that isn't blank. Without `check` both
 * texts may hold anything, but position and job must still be on their lists.
 */
const entry = z.object({
  position: z.literal(positions.map(one => one.positionName), '该岗位不存在!'),
  jobName: z.literal(jobs.map(one => one.jobName), '该职务不存在!'),
  check: flag,
  businessTitle: text,
  content: text,
}).refine(
  ({ check, businessTitle, content }) => !check || (workItems.some(one => one.title === businessTitle) && content.trim()),
  '请填写工作事项和工作内容!',
)

/**
 * Both ends are allowed, 0 as well as 100; null is no number and gets the same message.
 */
const scores = z.object({
  models: z.array(z.object({ id: whole, score: z.number('评分应在0至100之间!').min(0).max(100) })),
})

export const appraisal = new Hono<Env>()
  .get('/partymemberscore/evaluationinfo', allow('PartyMember'), c => c.json(own(c.var, c.var.place.comments)))

  .get('/jobandbusiness/position/list', c => c.json(unpaged(positions)))
  .get('/jobandbusiness/job/list', c => c.json(unpaged(jobs)))
  .get('/jobandbusiness/business/list', c => c.json(unpaged(workItems)))

  .get('/jobandbusiness/userlog/list', query(ofUser), c =>
    c.json(pageOf(c, own(c.var, c.var.place.bindings, c.req.valid('query').userId))))

  .post('/jobandbusiness/postuserlog', body(ofUser.extend({ positionId: whole, jobId: whole })), c => {
    const { userId, positionId, jobId } = c.req.valid('json')
    if (userId !== c.var.user.id) throw notYours()
    const position = positions.find(one => one.id === positionId)
    const job = jobs.find(one => one.id === jobId)
    if (!position || !job) throw refuse('该岗位或职务不存在!')
    // Stores the names, not the ids. Earlier bindings stay in the list behind the new one.
    c.var.place.bindings.unshift({ userId, postionName: position.positionName, jobName: job.jobName })
    return c.json({})
  })

  .get('/worklog/list', query(logQuery), c => {
    const { userId, id, time, addTime } = c.req.valid('query')
    // Today counts as the first day: `addTime=7` goes back six days. Cut to its date, `since`
    // sorts before any time on that same day, so the oldest day is included whole.
    const since = addTime ? daysAgo(addTime - 1).slice(0, 10) : ''
    return c.json(pageOf(c, own(c.var, c.var.place.workLogs, userId).filter(log =>
      (id === undefined || log.id === id) && log.createDate.startsWith(time) && log.createDate >= since)))
  })

  .put('/worklog/:id', body(entry), c => {
    // The id in the path is text, hence `String`. Another's log isn't among the caller's rows and
    // counts as missing.
    const log = own(c.var, c.var.place.workLogs).find(one => String(one.id) === c.req.param('id'))
    if (!log) throw refuse('该日志不存在!', 404)
    // `modifyDate` marks a log as filled in, and it is set below, so a log can be filled in just
    // once.
    if (log.modifyDate) throw refuse('该日志已填报,不能重复提交!')
    Object.assign(log, c.req.valid('json'), { modifyDate: serverTime() })
    return c.json({})
  })

  .get('/worklog/evalutiontask/list', query(ofUser), c =>
    c.json(pageOf(c, own(c.var, c.var.place.scoringTasks, c.req.valid('query').userId))))

  .post('/worklog/score', body(scores), c => {
    const { models } = c.req.valid('json')
    const tasks = new Map(own(c.var, c.var.place.scoringTasks).map(task => [task.id, task]))
    // All ids are checked before the first score is written, so one wrong id leaves every task as
    // it was. If an id comes twice, its last score stays.
    if (!models.every(({ id }) => tasks.has(id))) throw refuse('该互评任务不存在!', 404)
    for (const { id, score } of models) tasks.get(id)!.score = score
    return c.json({})
  })
