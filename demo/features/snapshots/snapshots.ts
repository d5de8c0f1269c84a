/*
 * Lets a grid member list the snapshots of their grids and move each through two steps: a verdict,
 * then for those that passed a decision on publishing. Each route starts from the same filter on
 * the caller's grids, and the steps change the stored record in place. Neither step can be
 * repeated, and the second depends on isTrue as set by the first.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { SnapshotRecord } from '../../../src/api/opinion'
import { hasGrid } from '../../records/people'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, code, flag, text } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'

export interface Snapshots {
  /** What residents have sent in, the newest first. */
  snapshots: Snapshot[]
}

export type Snapshot = SnapshotRecord & { gridId: number; reason?: string }

export const VERIFIED = 2

/**
 * A refusal needs a reason that is not empty; a pass may come without one.
 */
const verdict = z.object({ isTrue: flag, reason: text }).refine(form => form.isTrue || form.reason, '请输入不通过原因!')

const snapshotsOf = (caller: Caller) => caller.place.snapshots.filter(one => hasGrid(caller, one.gridId))

/**
 * Searches only the caller's own grids, so a snapshot of another grid gives the same 404 as one
 * that does not exist.
 */
function snapshotWith(caller: Caller, id: string) {
  const snapshot = snapshotsOf(caller).find(one => one.id === Number(id))
  if (!snapshot) throw refuse('该拍一拍不存在或不在您的管理范围内!', 404)
  return snapshot
}

/** Under `/takepictures`: a grid member verifies the snapshots of the grid, and decides whether they are published. */
export const snapshots = new Hono<Env>()
  .use(allow('GridMember'))

  .get('/auditrule', c => c.json({ rule: 1 }))

  .get('/list', c => c.json(pageOf(c, snapshotsOf(c.var))))

  .patch('/:id/verify', body(verdict), c => {
    const snapshot = snapshotWith(c.var, c.req.param('id'))
    if (snapshot.taskStatus >= VERIFIED) throw refuse('该拍一拍已核实!')
    // The status is written after the form's values, which closes this step; pushStatus 0 opens
    // the next one.
    Object.assign(snapshot, c.req.valid('json'), { taskStatus: VERIFIED, pushStatus: 0 })
    return c.json({})
  })

  .patch('/:id/ispush', body(z.object({ pushStatus: code([1, 2]) })), c => {
    const snapshot = snapshotWith(c.var, c.req.param('id'))
    // Stops both a snapshot that still waits, where isTrue is null, and one that was refused,
    // where it is false.
    if (!snapshot.isTrue) throw refuse('该拍一拍未通过核实!')
    // 0 means undecided; 1 and 2 are both truthy, so either decision is final.
    if (snapshot.pushStatus) throw refuse('该拍一拍已决定是否推送!')
    snapshot.pushStatus = c.req.valid('json').pushStatus
    return c.json({})
  })
