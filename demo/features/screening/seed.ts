/*
 * Invents two weeks of reports for each party member, with a few findings among their own
 * households. The dice decide which days are left out and which households stand out.
 */
import type { People } from '../../records/people'
import { diceFrom } from '../../seed/dice'
import type { PartyMember, Staff } from '../../seed/staff'
import { daysAgo } from '../../server/time'
import { headOf } from '../households/households'
import type { Screening, Screenings } from './screening'

const DAYS = 14

const findings = ['老人发烧两天，已联系社区医生', '多次敲门无人应答，电话未接通', '厨房有燃气异味，已报修', '家中来了外地亲属，暂住一周']

/** Most members have reported, on each day of two weeks. The first one has today's report still to make. */
export function seedScreenings({ grids, partyMembers, households }: Staff & People): Screenings {
  // All draws share this one dice, in the order in which members, days and households are walked.
  const dice = diceFrom(grids[0]!.id + 18)

  function reportsBy({ userId }: PartyMember, firstDay: number) {
    // Households without members are passed over and never reported.
    const own = households.filter(one => one.partyMemberId === userId && one.members.length)
    // 0 is today and 13 the oldest day. A `firstDay` of 1 leaves out today.
    const days = Array.from({ length: DAYS }, (_, ago) => ago).filter(ago => ago >= firstDay && !dice.once(5))
    return days.map((ago): Screening => {
      const entries = own.filter(() => dice.once(12)).map(household =>
        ({ residentsId: household.id, residentsName: headOf(household).name, visitContent: dice.pick(findings) }))
      // Cut to the date, the form in which `reportOf` compares days.
      const day = daysAgo(ago).slice(0, 10)
      return { userId, day, normalAbnormal: !entries.length, abnormalHouseholdInspectionRecordsAddModels: entries }
    })
  }

  // Only the member at position 0 starts at 1, so a report can still be made for today in the demo
  // and the tests.
  return { hasScreening: true, screenings: partyMembers.flatMap((member, i) => reportsBy(member, i ? 0 : 1)) }
}
