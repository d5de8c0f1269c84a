/*
 * Answers the requests that read tasks and what belongs to them, such as results, reasons, history
 * and evaluations. A list starts from the tasks open to the caller and then goes through taskPage,
 * which filters, cuts out the page and shapes the rows for one person. A single task is fetched by
 * taskOf, or by taskToRead where organisations may see more. The handlers themselves change no
 * record.
 */
import { Hono, type Context } from 'hono'
import type { ServiceStars, TaskEvaluation } from '../../../src/api/taskcenter'
import { ownGrids } from '../../records/people'
import { maySee, participantOf, recordOf, taskOf, unratedOf } from '../../records/tasks'
import { branchesOf, isOrganisation, memberOf, membersIn } from '../../records/units'
import { COMMUNITY_AFFAIR, VOLUNTEER_TASK, cycleOf, isIn, tasksOfGrid, type Task } from '../../records/work'
import { refuse, type Caller, type Env } from '../../server/frame'
import { mapPage, pageOf } from '../../server/paging'
import { leadersOnly } from '../../server/roles'
import { sum } from '../../server/sum'

const GRID_TODOS = '1'

/** The tasks from which the caller's list is drawn. */
function listedFor(c: Context<Env>) {
  const { user, place } = c.var
  if (user.role.tag === 'PartyMember') return place.tasks.filter(task => task.taskType === VOLUNTEER_TASK)
  if (c.req.query('ListType') !== GRID_TODOS) return place.tasks.filter(task => maySee(c.var, task))
  // Collected in a set and then filtered from place.tasks, so the list keeps the order of the
  // place and shows a task once.
  const own = new Set(ownGrids(c.var).flatMap(grid => tasksOfGrid(place, grid.id)))
  return place.tasks.filter(task => own.has(task))
}

/**
 * The page of these tasks that the query asks for. A filter that is 0 or missing asks for all.
 *
 * @param isScoped the list has its own meaning of `TaskScope`, and has seen to it
 */
export function taskPage(c: Context<Env>, tasks: Task[], { isScoped = false } = {}) {
  const { user, place } = c.var
  const { TaskStatus, TaskType, TaskScope, UserId, CycleId, PerformanceAppraisalCycleId } = c.req.query()
  // A missing id gives NaN and an empty one 0; both are falsy, so no cycle is applied. An empty
  // CycleId still takes precedence over the other name, as ?? passes over null and undefined
  // alone.
  const cycleId = Number(CycleId ?? PerformanceAppraisalCycleId)
  const numbers = c.req.queries('taskNumbers')
  if (UserId && user.role.tag === 'PartyMember' && UserId !== String(user.id)) throw refuse('只能查看自己的工作!', 403)
  if (UserId && isOrganisation(c.var)) memberOf(c.var, 'userId', UserId)

  // Missing, empty, '0' and text that is no number all let everything through. '-1' is a real
  // filter, so tasks for the whole community can be asked for.
  const fits = (asked: string | undefined, value: unknown) => !Number(asked) || asked === String(value)
  // Filtering comes before paging, so pages are cut from the matching tasks. With UserId, what
  // remains is the volunteer tasks in which that person takes part.
  const page = pageOf(c, tasks.filter(task =>
    fits(TaskStatus, task.taskStatus) && fits(TaskType, task.taskType) && (isScoped || fits(TaskScope, task.taskScope))
    && (!cycleId || isIn(cycleOf(place, cycleId), task.createDate))
    && (!numbers || numbers.includes(task.taskNumber))
    && (!UserId || (task.taskType === VOLUNTEER_TASK && participantOf(task, UserId)))))
  // Rows are made for the person asked about, or for the caller if UserId is missing or empty.
  return mapPage(page, task => recordOf(task, UserId || user.id))
}

/** An organisation also reads what became of its members' opinions, whoever handles them. That gives it no say in these tasks. */
function taskToRead(caller: Caller, id: string | undefined) {
  const { place } = caller
  // The id comes from the address as text, so the stored number is turned into text for the
  // comparison.
  const opinion = place.opinions.find(one => String(one.taskCenterId) === id)
  // A task without an opinion gives undefined here, which matches no member, and taskOf then
  // decides as for any other caller.
  const isOfOwnMember = membersIn(place, branchesOf(caller)).some(member => member.userId === opinion?.userId)
  return (isOfOwnMember && place.tasks.find(task => String(task.id) === id)) || taskOf(caller, id)
}

/** One entry for each kind of evaluator that has spoken. */
const evaluationsOf = ({ ratings }: Task) => ([1, 2, 3] as const).flatMap((kind): TaskEvaluation[] => {
  const own = ratings.filter(one => one.taskInitiationType === kind)
  // Called only after the check for an empty list below, so it never divides by zero. Scores of 4
  // and 5 give 4.5.
  const average = (key: keyof ServiceStars) => sum(own.map(one => one[key])) / own.length
  return !own.length ? [] : [{
    taskInitiationType: kind,
    commentatorsNumber: own.length,
    serviceQualityStars: average('serviceQualityStars'),
    serviceEfficiencyStars: average('serviceEfficiencyStars'),
    serviceAttitudeStars: average('serviceAttitudeStars'),
  }]
})

/** Reading tasks: the lists, and all that belongs to one task. */
export const tasks = new Hono<Env>()
  .get('/taskcenter/list', c => c.json(taskPage(c, listedFor(c))))

  .get('/taskcenter/list/communityaffairs', leadersOnly, c =>
    c.json(taskPage(c, c.var.place.tasks.filter(task => task.taskType === COMMUNITY_AFFAIR))))

  .get('/volunteersservicetaskcenter/operationstatus', leadersOnly, c => {
    // Without ids the set is empty and so is the answer. The text from the query becomes numbers
    // because task ids are compared as numbers.
    const ids = new Set(c.req.queries('ids')?.map(Number))
    // 1 means that somebody on the task still waits for a rating, 0 that nobody does.
    return c.json(c.var.place.tasks.filter(task => ids.has(task.id))
      .map(task => ({ id: task.id, adminIsEvaluation: unratedOf(task).length ? 1 : 0 })))
  })

  .get('/taskcenter/:id{\\d+}/results', c => c.json(taskToRead(c.var, c.req.param('id')).participants))

  .get('/taskcenter/:id{\\d+}/processingreason', c => c.json(taskOf(c.var, c.req.param('id')).reason || {}))

  .get('/tasklog/list', c => {
    const { history } = taskToRead(c.var, c.req.query('TaskCenterId'))
    // Type 1 narrows the history to the caller's own entries; any other value, or none, gives it
    // whole.
    const isOwn = c.req.query('TaskLogType') === '1'
    return c.json(pageOf(c, history.filter(one => !isOwn || one.userId === c.var.user.id)))
  })

  .get('/taskevaluation/:id/:reader{administrators|partymember}', c =>
    c.json(evaluationsOf(taskToRead(c.var, c.req.param('id')))))

  .get('/grid/list', c => c.json({ data: c.var.place.grids }))
