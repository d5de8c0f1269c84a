import { Hono } from 'hono'
import { z } from 'zod'
import type { ReportDocument } from '../../../src/api/organisation'
import type { Id } from '../../../src/api/records'
import { pdfOf } from '../../files/pdf'
import { branchOf, ownMember } from '../../records/units'
import { refuse, type Caller, type Env } from '../../server/frame'
import { month, query, whole } from '../../server/input'
import { allow } from '../../server/roles'
import { thisMonth } from '../../server/time'
import { newUpload, pathOf } from '../../server/uploads'

export interface Reports {
  /** The cycles that have reports, by id. A member's are listed, or must be fetched from the archive. */
  reportedCycles: Map<number, 'listed' | 'archived'>
  /** The first month that the committee has a report of. */
  firstReportedMonth: string
  /** The paths of the files written so far, by caller and title. */
  reportPaths: Map<string, string>
}

/** Written when it is first asked for. It is fetched without a token, so it is kept like an upload: under a secret name. */
function reportOf({ world, place, user }: Caller, name: string): ReportDocument {
  const key = `${user.id} ${name}`
  if (!place.reportPaths.has(key)) {
    const file = newUpload('pdf', 'application/pdf', new TextEncoder().encode(pdfOf(name)).buffer)
    world.uploads.set(file.name, file)
    place.reportPaths.set(key, pathOf(file))
  }
  return { name, pdfImagePath: place.reportPaths.get(key)! }
}

const reportsOf = (caller: Caller, owner: string, cycleId: Id) =>
  ['积分报表', '走访报表'].map(kind => reportOf(caller, `${owner}第${cycleId}期${kind}`))

const ofCycle = query(z.object({ performanceAppraisalCycleId: whole }))

export const reports = new Hono<Env>()
  .get('/partymemberscore/getpdf/:userId', ofCycle, c => {
    const { userId, name } = ownMember(c.var)
    if (String(userId) !== c.req.param('userId')) throw refuse('只能查看自己的报表!', 403)
    const cycleId = c.req.valid('query').performanceAppraisalCycleId
    return c.json(c.var.place.reportedCycles.get(cycleId) === 'listed' ? reportsOf(c.var, name, cycleId) : [])
  })

  .post('/partymemberhistoryform', ofCycle, c => {
    const { name } = ownMember(c.var)
    const cycleId = c.req.valid('query').performanceAppraisalCycleId
    return c.json(c.var.place.reportedCycles.has(cycleId) ? reportsOf(c.var, name, cycleId) : [])
  })

  .get('/partybranchstatistics/:id/partybranchpdf/:cycleId', c => {
    const { partyBranchName } = branchOf(c.var, c.req.param('id'))
    const cycleId = Number(c.req.param('cycleId'))
    return c.json(c.var.place.reportedCycles.has(cycleId) ? reportsOf(c.var, partyBranchName, cycleId) : [])
  })

  .get('/partybranchstatistics/partycommitteepdf', allow('PartyCommittee'), query(z.object({ Time: month })), c => {
    const { community, firstReportedMonth } = c.var.place
    const { Time } = c.req.valid('query')
    const name = `${community.name}党委月报表（${Time}）`
    const isWritten = Time >= firstReportedMonth && Time < thisMonth()
    return c.json({ name, monthlyReportImagePath: isWritten ? reportOf(c.var, name).pdfImagePath : null })
  })
