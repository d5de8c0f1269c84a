/*
 * Takes one report per party member and day, and shows a branch what its members have reported.
 * `screenings` of the place is all that is stored: `rowsOf` joins the members of a branch with the
 * reports of a day on each request, and totals, table and export are worked out from those rows. A
 * new report therefore shows up at once, with no sums to keep in step.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { InspectionRecord, MemberScreeningRow, ScreeningTotals } from '../../../src/api/duties'
import type { Id } from '../../../src/api/records'
import { csvOf } from '../../files/csv'
import { householdsOf, householdWith } from '../../records/people'
import { branchOf, membersIn, ownMember } from '../../records/units'
import { roundOf } from '../../records/work'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, flag, query, text, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import { sum } from '../../server/sum'
import { today } from '../../server/time'
import { pathOf, newUpload } from '../../server/uploads'
import type { Place } from '../../world'
import { headOf } from '../households/households'

/** Party members report every day on the households in their care. */
export interface Screenings {
  /** Whether the community has switched that on. */
  hasScreening: boolean
  /**
   * Holds at most one entry per user and day. The POST route keeps it so by asking `reportOf`
   * before it adds one.
   */
  screenings: Screening[]
}

/** What a party member has reported of a day. */
export type Screening = InspectionRecord & { userId: Id; day: string }

type Row = Required<MemberScreeningRow>

/**
 * Days are compared as text, so stored days, `today()` and the dates of queries must share the
 * form YYYY-MM-DD.
 */
const reportOf = (place: Place, userId: Id, day: string) => place.screenings.find(one => one.userId === userId && one.day === day)

/**
 * `branchOf` gets the caller along with the id, and no other check here ties the two together; the
 * tests expect a 403 for another branch.
 */
const rowsOf = (caller: Caller, branchId: Id, day: string) =>
  membersIn(caller.place, [branchOf(caller, branchId)]).map(({ userId, name }): Row => {
    // A member without a report still gets a row. It shows 0 exceptional cases just like a report
    // that all is well, so only `isComplete` tells the two apart.
    const report = reportOf(caller.place, userId, day)
    return {
      partyMemberName: name,
      responsibleHouseholdNumber: roundOf(caller.place, userId).due.length,
      exceptionalCaseHouseholdNumber: report?.abnormalHouseholdInspectionRecordsAddModels.length ?? 0,
      isComplete: !!report,
    }
  })

function totalsOf(rows: Row[]): ScreeningTotals {
  const complete = rows.filter(row => row.isComplete)
  // Households count as visited once their member has reported. With members caring for 5 and 3
  // households, of whom only the first has reported, the totals are 8 responsible and 5 completed.
  const households = (rows: Row[]) => sum(rows.map(row => row.responsibleHouseholdNumber))
  return {
    partyMembersNumber: rows.length,
    completeVisitPartyMembersNumber: complete.length,
    notCompleteVisitPartyMembersNumber: rows.length - complete.length,
    responsibleHouseholdNumber: households(rows),
    completeVisitHouseholdNumber: households(complete),
    exceptionalCaseHouseholdNumber: sum(rows.map(row => row.exceptionalCaseHouseholdNumber)),
  }
}

const tableOf = (rows: Row[]) => csvOf([
  ['党员姓名', '负责户数', '特殊情况', '走访情况'],
  ...rows.map(row => [
    row.partyMemberName, row.responsibleHouseholdNumber, row.exceptionalCaseHouseholdNumber, row.isComplete ? '已完成' : '未完成',
  ]),
])

/**
 * Zod drops keys that aren't listed, so a `residentsName` sent along never gets further. The
 * refinement compares sizes: ids 7 and 7 make a set of one for two entries, and the report is
 * refused.
 */
const report = z.object({
  normalAbnormal: flag,
  abnormalHouseholdInspectionRecordsAddModels: z.array(z.object({ residentsId: whole, visitContent: text }))
    .refine(entries => new Set(entries.map(one => one.residentsId)).size === entries.length, '同一住户不能重复填报!'),
})

const totalsQuery = z.object({ partyBranchId: whole, createDate: z.iso.date() })

/**
 * An empty or missing `isComplete` becomes '', which stands for no filter and has to stay distinct
 * from false.
 */
const tableQuery = z.object({
  partyBranchId: whole,
  dateTime: z.iso.date(),
  isComplete: z.literal('').or(flag).default(''),
  isExportFilePath: flag.default(false),
})

export const screening = new Hono<Env>()
  .get('/partymemberinspectionhouseholdmanagement', c => c.json(c.var.place.hasScreening))
  .get('/householdinspectionrecords/isinspection', c => c.json(!!reportOf(c.var.place, c.var.user.id, today())))

  .get('/residents/list', allow('PartyMember'), query(z.object({ partyMemberId: whole })), c => {
    // This is the id of the party member's record, whereas reports are kept under the user's id.
    if (ownMember(c.var).id !== c.req.valid('query').partyMemberId) throw refuse('只能查看自己负责的住户!', 403)
    return c.json(pageOf(c, householdsOf(c.var).map(one => ({ id: one.id, name: headOf(one).name }))))
  })

  .post('/householdinspectionrecords', allow('PartyMember'), body(report), c => {
    const { place, user } = c.var
    const { normalAbnormal, abnormalHouseholdInspectionRecordsAddModels: entries } = c.req.valid('json')
    if (!place.hasScreening) throw refuse('本社区未开启每日排查!')
    // Comes before the checks of the content, so a second report is refused as such whatever it
    // says.
    if (reportOf(place, user.id, today())) throw refuse('今日已完成排查,不能重复提交!')
    if (normalAbnormal && entries.length) throw refuse('全部正常时不能填报异常住户!')
    // Together with the check above, the flag and the list can't contradict each other: entries
    // exist exactly when something is abnormal.
    if (!normalAbnormal && !entries.length) throw refuse('请选择有异常情况的户主姓名')
    // Looks up every household before anything is stored, so one that is refused stops the whole
    // report. The name is that of the household's head on the day of reporting and is kept with
    // the report.
    const named = entries.map(entry => ({ ...entry, residentsName: headOf(householdWith(c.var, entry.residentsId)).name }))
    place.screenings.push({ userId: user.id, day: today(), normalAbnormal, abnormalHouseholdInspectionRecordsAddModels: named })
    return c.json({})
  })

  .get('/householdinspectionrecords', allow('PartyBranch'), query(totalsQuery), c => {
    const { partyBranchId, createDate } = c.req.valid('query')
    return c.json([totalsOf(rowsOf(c.var, partyBranchId, createDate))])
  })

  .get('/householdinspectionrecords/partybranch', allow('PartyBranch'), query(tableQuery), c => {
    const { partyBranchId, dateTime, isComplete, isExportFilePath } = c.req.valid('query')
    // Compares with '' strictly, since a plain truth test would take false for no filter and show
    // everybody.
    const rows = rowsOf(c.var, partyBranchId, dateTime).filter(row => isComplete === '' || row.isComplete === isComplete)
    if (!isExportFilePath) return c.json(pageOf(c, rows))
    // The export holds all filtered rows, not just a page.
    const file = newUpload('csv', 'text/csv; charset=utf-8', new TextEncoder().encode(tableOf(rows)).buffer)
    // The file has to be in the world's uploads before its path is handed out, as that is where it
    // is kept for the later download.
    c.var.world.uploads.set(file.name, file)
    return c.json({ filePath: pathOf(file) })
  })
