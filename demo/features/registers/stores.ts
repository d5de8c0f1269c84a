/*
 * Lists, shows and deletes the stores of the caller's place. All routes go through `storesOf`,
 * which leaves only stores in grids the caller has, so one from elsewhere gets the same 404 as one
 * that doesn't exist.
 */
import { Hono } from 'hono'
import type { StoreRecord } from '../../../src/api/registers'
import { hasGrid } from '../../records/people'
import { refuse, type Caller, type Env } from '../../server/frame'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'

export type Store = StoreRecord & { storeName: string; gridId: number }

const storesOf = (caller: Caller) => caller.place.stores.filter(one => hasGrid(caller, one.gridId))

function storeOf(caller: Caller, id?: string) {
  // A missing id becomes NaN, which equals nothing, and so ends in the 404 too.
  const store = storesOf(caller).find(one => one.id === Number(id))
  if (!store) throw refuse('该门店不存在或不在您的网格内!', 404)
  return store
}

/** The shops and enterprises of the caller's grids. */
export const stores = new Hono<Env>()
  .use('/storesmember/*', allow('GridMember'))

  .get('/storesmember/list', c => {
    const { storeName = '' } = c.req.query()
    const found = storesOf(c.var).filter(one => one.storeName.includes(storeName))
    // Employees are left to the details; JSON drops a field that is undefined.
    return c.json(pageOf(c, found.map((store): StoreRecord => ({ ...store, employeeModels: undefined }))))
  })

  .get('/storesmember/details', c => c.json(storeOf(c.var, c.req.query('id'))))

  .delete('/storesmember/:id', c => {
    const { stores } = c.var.place
    // Removes from the place's own array, as `storesOf` returns a filtered copy. `storeOf` throws
    // first if there is nothing to remove.
    stores.splice(stores.indexOf(storeOf(c.var, c.req.param('id'))), 1)
    return c.json({})
  })
