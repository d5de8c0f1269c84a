/*
 * Serves a collector's relief tasks of four kinds: lists, counts, and the writes that hand a task
 * in. Writes pass through `openTaskOf`, which refuses tasks of others and those already handed in.
 * The records are changed in place, so the collection in `world` is up to date at once.
 */
import { Hono, type Context } from 'hono'
import type { ReliefStatistics } from '../../../src/api/collection'
import type { Env } from '../../server/frame'
import { body } from '../../server/input'
import { pageOf } from '../../server/paging'
import { houseForm, reliefBuildingForm, reliefPersonForm, reliefUnitForm } from './forms'
import { collectionOf, fillIn, isHandedIn, recordAmong, stillOpen, type Collection } from './records'

type Kind = keyof Collection['relief']
type Task<One extends Kind> = Collection['relief'][One][number]

/**
 * Gives the collection's own array, not a copy; the deletion below depends on that.
 */
const tasksOf = <One extends Kind>(c: Context<Env>, kind: One): Task<One>[] => collectionOf(c.var).relief[kind]

/** The task that the path names, if it can still be worked on. */
const openTaskOf = <One extends Kind>(c: Context<Env>, kind: One) =>
  stillOpen(recordAmong(tasksOf(c, kind), one => one.id, c.req.param('id')))

/**
 * The state is set last: if `change` throws, say because `fillIn` misses a photo, the task stays
 * open. Without a `change`, handing in alters nothing but the state.
 */
function handIn<One extends Kind>(c: Context<Env>, kind: One, change: (task: Task<One>) => void = () => {}) {
  const task = openTaskOf(c, kind)
  change(task)
  task.mj_check_status = 1
  return c.json({})
}

/** The follow-up of records that were found wanting. */
export const relief = new Hono<Env>()
  .get('/Statistics', c => {
    // States 1 and 2 both count as done: seeded buildings stand at 0, 3, 1, 2, 0, so 2 of 5.
    const done = (kind: Kind) => tasksOf(c, kind).filter(isHandedIn).length
    const all = (kind: Kind) => tasksOf(c, kind).length
    return c.json<ReliefStatistics>({
      ld: done('Ld'), tLd: all('Ld'), hs: done('Hs'), tHs: all('Hs'), dw: done('Dw'), tDw: all('Dw'), rk: done('Rk'), tRk: all('Rk'),
    })
  })

  .get('/ReliefLd/list', c => c.json(pageOf(c, tasksOf(c, 'Ld'))))
  .get('/ReliefHs/list', c => c.json(pageOf(c, tasksOf(c, 'Hs'))))
  .get('/ReliefDw/list', c => c.json(pageOf(c, tasksOf(c, 'Dw'))))
  .get('/ReliefRk/list', c => c.json(pageOf(c, tasksOf(c, 'Rk'))))

  // marks the address as not existing, although it is a GET: it must stand behind the list
  .get('/ReliefLd/:id', c => handIn(c, 'Ld'))

  .put('/ReliefLd/:id', body(reliefBuildingForm), c => handIn(c, 'Ld', task => fillIn(c.var, task, c.req.valid('json'))))
  .put('/ReliefHs/:id', body(houseForm), c => handIn(c, 'Hs', task => fillIn(c.var, task, c.req.valid('json'))))
  .put('/ReliefDw/:id', body(reliefUnitForm), c => handIn(c, 'Dw', task => Object.assign(task, c.req.valid('json'))))
  .put('/ReliefRk/:id', body(reliefPersonForm), c => handIn(c, 'Rk', task => Object.assign(task, c.req.valid('json'))))

  .delete('/ReliefHs/:id', c => {
    const tasks = tasksOf(c, 'Hs')
    // `openTaskOf` throws before `splice` runs, and what it returns is an element of this array,
    // so `indexOf` can't give -1 and remove the last task.
    tasks.splice(tasks.indexOf(openTaskOf(c, 'Hs')), 1)
    return c.json({})
  })
