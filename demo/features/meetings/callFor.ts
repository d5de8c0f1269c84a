/*
 * Answers two reads about tasks that want several volunteers, both open only to the party
 * organisations and both using the same test for such a task. The list narrows the place's tasks
 * by scope and leaves the paging to taskPage. The results route finds one task, narrows its
 * participants to a grid and answers with names alone. Neither route changes a task.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { CallForResults, TaskResultRecord } from '../../../src/api/taskcenter'
import { taskOf } from '../../records/tasks'
import { VOLUNTEER_TASK, WHOLE_COMMUNITY, isForSeveral, type Task } from '../../records/work'
import { refuse, type Env } from '../../server/frame'
import { query, whole } from '../../server/input'
import { allow } from '../../server/roles'
import { taskPage } from '../tasks/tasks'

const organisationsOnly = allow('PartyBranch', 'PartyCommittee', 'GeneralPartyBranch')

const isCallFor = (task: Task) => task.taskType === VOLUNTEER_TASK && isForSeveral(task)
const namesOf = (people: TaskResultRecord[]) => people.map(one => one.userName ?? '')

/** The tasks that call for several volunteers, as the party organisations follow them. */
export const callFor = new Hono<Env>()
  .get('/taskcenter/list/callfor', organisationsOnly, query(z.object({ TaskScope: whole.optional() })), c => {
    const { TaskScope } = c.req.valid('query')
    // TaskScope=3 keeps the tasks of scope 3 and those for the whole community; without the
    // parameter every scope passes.
    const isInScope = ({ taskScope }: Task) => TaskScope === undefined || taskScope === TaskScope || taskScope === WHOLE_COMMUNITY
    return c.json(taskPage(c, c.var.place.tasks.filter(task => isCallFor(task) && isInScope(task)), { isScoped: true }))
  })

  .get('/taskcenter/call/:id/results', organisationsOnly, query(z.object({ gid: whole })), c => {
    const { gid } = c.req.valid('query')
    const task = taskOf(c.var, c.req.param('id'))
    if (!isCallFor(task)) throw refuse('该任务不是号召任务!')
    // A gid of 0 or less means no narrowing. Otherwise the grid is looked up through the party
    // members by userId, so a participant who is no party member drops out.
    const claimers = task.participants.filter(({ userId }) =>
      gid <= 0 || c.var.place.partyMembers.some(one => one.userId === userId && one.gridId === gid))
    return c.json<CallForResults>({
      pointPerson: namesOf(claimers),
      personsInvolved: namesOf(claimers.filter(one => one.isComplete)),
    })
  })
