/*
 * Keeps the moment at which a grid member's access ends in the place's `accessEnds`, keyed by
 * account. Listing turns that moment into minutes left, granting sets or extends it, and a ban
 * deletes it. Nothing here has to run when a grant expires, since ends are compared with the clock
 * as they are read.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { Id } from '../../../src/api/records'
import type { AccessGrant } from '../../../src/api/registers'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, code, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow, leadersOnly } from '../../server/roles'
import { HOUR, MINUTE } from '../../server/time'

/**
 * A missing or past end counts as now, so an expired grant has nothing left and an extension
 * starts from now, not from an end long gone.
 */
const endOf = ({ place }: Caller, userId: Id) => Math.max(place.accessEnds.get(userId) ?? 0, Date.now())

const members = z.object({ ids: z.array(whole).min(1, '请选择网格员!') })
const grant = members.extend({ accessTime: code([1, 4, 8], '授权时长只能是1、4或8小时!') })

/** Timed access of grid members to identity numbers. */
export const access = new Hono<Env>()
  .get('/gridmemberpermissions', allow('AdminMember', 'CommunitySecretary', 'GridMember'), c => {
    const names = new Map(c.var.place.gridMembers.map(one => [one.userId, one.name]))
    return c.json(pageOf(c, [...names].map(([gridMemberId, gridMemberName]): AccessGrant => ({
      gridMemberId,
      gridMemberName,
      remainingTime: Math.ceil((endOf(c.var, gridMemberId) - Date.now()) / MINUTE),
    }))))
  })

  .patch('/gridmemberpermissions/:change{authorization|additional}', leadersOnly, body(grant), c => {
    const { ids, accessTime } = c.req.valid('json')
    const isNew = c.req.param('change') === 'authorization'
    const isGridMember = (id: Id) => c.var.place.gridMembers.some(one => one.userId === id)
    // All ids are checked before the first write, so one unknown id leaves every grant as it was.
    if (!ids.every(isGridMember)) throw refuse('该网格员不存在!', 404)
    // Without the set, an id named twice would be extended twice: 1 hour plus 4 would become 9,
    // not 5. A fresh grant counts from now, even if it ends sooner than the old one.
    for (const id of new Set(ids)) {
      c.var.place.accessEnds.set(id, (isNew ? Date.now() : endOf(c.var, id)) + accessTime * HOUR)
    }
    return c.json({})
  })

  .patch('/gridmemberpermissions/ban', leadersOnly, body(members), c => {
    const { ids } = c.req.valid('json')
    for (const id of ids) c.var.place.accessEnds.delete(id)
    return c.json({})
  })
