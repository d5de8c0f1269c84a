import { Hono } from 'hono'
import type { GridMemberLog } from '../src/api/logs'
import type { Id } from '../src/api/records'
import type { Env } from './frame'
import { pageOf } from './paging'
import { allow } from './people'
import { cycleOf, isIn } from './work'
import type { Place } from './world'

export interface Logs {
  /** What grid members have noted of single residents, the demands that they took down included. */
  residentLogs: ResidentLog[]
}

export type ResidentLog = GridMemberLog & { userId: Id; residentsId: number }

/** The visits of the days, the month or the cycle that a query names, the newest first. The end day is not included. */
function visitsIn<Log extends { periodOfTime: string }>(place: Place, logs: Log[], query: Record<string, string>) {
  const { StartTime = '', EndTime, MonthTime = '', PerformanceAppraisalCycleId: cycleId } = query
  const isAsked = ({ periodOfTime: time }: Log) => time >= StartTime && (!EndTime || time < EndTime)
    && time.startsWith(MonthTime) && (!cycleId || isIn(cycleOf(place, cycleId), time))
  return logs.filter(isAsked).sort((a, b) => b.periodOfTime.localeCompare(a.periodOfTime))
}

const readers = allow(
  'PartyMember', 'GridMember', 'AdminMember', 'CommunitySecretary', 'PartyBranch', 'GeneralPartyBranch', 'PartyCommittee')

/** Logs of visits: to households, to key persons and to single residents. */
export const logs = new Hono<Env>()
  .get('/partymemberworklog/list', readers, c => {
    const { place, user } = c.var
    const author = user.role.tag === 'PartyMember' ? String(user.id) : c.req.query('UserId')
    return c.json(pageOf(c, visitsIn(place, place.visits.filter(one => String(one.userId) === author), c.req.query())))
  })

  .get('/gridmemberworklog/list', allow('GridMember', 'AdminMember', 'CommunitySecretary'), c => {
    const { place, user } = c.var
    const gridId = Number(c.req.query('GridId'))
    const found = place.keyPersonVisits
      .filter(one => user.role.tag === 'GridMember' ? one.userId === user.id : one.gridId === gridId)
    return c.json(pageOf(c, visitsIn(place, found, c.req.query())))
  })

  .get('/gridmemberlog/list', allow('GridMember'), c => {
    const { place, user } = c.var
    const { residentsId, id } = c.req.query()
    const found = place.residentLogs
      .filter(one => one.userId === user.id && String(one.residentsId) === residentsId && (!id || String(one.id) === id))
    return c.json(pageOf(c, found.sort((a, b) => b.visitDate.localeCompare(a.visitDate))))
  })
