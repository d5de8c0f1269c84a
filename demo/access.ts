/*
 * Keeps one end time per grid member in `place.accessEnds`; the list derives the minutes left from
 * it, and the two PATCH routes move or delete it.
 */
import { Hono } from 'hono'
import type { AccessGrant, GrantRequest } from '../src/api/registers'
import type { Id } from '../src/api/records'
import type { Env } from './frame'
import { pageOf } from './paging'
import { allow, type Caller } from './people'

const MINUTE = 60_000
const HOUR = 60 * MINUTE

/**
 * A missing or past end counts as now, so the time left never drops below zero and an extension
 * never starts in the past.
 */
const endOf = ({ place }: Caller, userId: Id) => Math.max(place.accessEnds.get(userId) ?? 0, Date.now())

/** Timed access of grid members to identity numbers. */
export const access = new Hono<Env>()
  .get('/gridmemberpermissions', allow('AdminMember', 'CommunitySecretary', 'GridMember'), c => {
    const names = new Map(c.var.place.gridMembers.map(one => [one.userId, one.name]))
    // Rounded up: 61 seconds show as 2 minutes, and 0 means that access is over.
    return c.json(pageOf(c, [...names].map(([gridMemberId, gridMemberName]): AccessGrant => ({
      gridMemberId,
      gridMemberName,
      remainingTime: Math.ceil((endOf(c.var, gridMemberId) - Date.now()) / MINUTE),
    }))))
  })

  .patch('/gridmemberpermissions/:change{authorization|additional}', allow('AdminMember', 'CommunitySecretary'), async c => {
    const { ids, accessTime } = await c.req.json<GrantRequest>()
    const isNew = c.req.param('change') === 'authorization'
    for (const id of ids) {
      // With two hours left and three granted, `authorization` ends in three hours, `additional`
      // in five.
      c.var.place.accessEnds.set(id, (isNew ? Date.now() : endOf(c.var, id)) + accessTime * HOUR)
    }
    return c.json({})
  })

  .patch('/gridmemberpermissions/ban', allow('AdminMember', 'CommunitySecretary'), async c => {
    const { ids } = await c.req.json<{ ids: Id[] }>()
    for (const id of ids) c.var.place.accessEnds.delete(id)
    return c.json({})
  })
