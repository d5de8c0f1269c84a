/*
 * Lists the persons who need regular visits, with the last visit and the next due date. The
 * handler picks the grids that the caller may see, collects their key persons, and lets rowOf work
 * out the dates from the shared visit log. Filtering and sorting come before paging.
 */
import dayjs from 'dayjs'
import { Hono } from 'hono'
import type { KeyPersonRow } from '../../../src/api/household'
import { ageOf } from '../../records/idNumber'
import { hasGrid, seesIdNumbers, type Resident } from '../../records/people'
import { keyPersonsOf } from '../../records/work'
import type { Env } from '../../server/frame'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import { serverTime } from '../../server/time'
import type { Place } from '../../world'

/** The next visit is due a month after the last one. */
function rowOf(place: Place, gridName: string, person: Resident): KeyPersonRow {
  const { id, name, gender, national, birthday, idNumber, address, tel } = person
  // The times are ISO text, so sorting them as strings is chronological and the last is the
  // latest. A visit on 2020-03-05 makes the next due on 2020-04-05; one on 31 January is due on
  // the last day of February. Without a visit both times stay undefined.
  const visitTime = place.keyPersonVisits.filter(one => one.familyMemberId === id).map(one => one.periodOfTime).sort().at(-1)
  return {
    id, name, gender, national, idNumber, address, tel, gridName, visitTime,
    age: birthday ? ageOf(birthday) : undefined,
    communityName: place.community.name,
    nextVisitTime: visitTime && serverTime(dayjs(visitTime).add(1, 'month').toDate()),
  }
}

/** Whoever has never had a visit has waited longest. */
const byUrgency = (a: KeyPersonRow, b: KeyPersonRow) => (a.nextVisitTime ?? '').localeCompare(b.nextVisitTime ?? '')

/** The persons who need a visit every month, the most urgent first. */
export const keyPersons = new Hono<Env>()
  .get('/mobileterminal/key-members', allow('GridMember', 'AdminMember', 'CommunitySecretary'), c => {
    // Refuses softly: an empty body, not an error and not rows with blank numbers.
    if (!seesIdNumbers(c.var)) return c.body('')
    const { user, place } = c.var
    const { Address = '' } = c.req.query()
    // A grid member is limited to her own grids; the other admitted roles get every grid of the
    // place.
    const rows = place.grids
      .filter(grid => user.role.tag !== 'GridMember' || hasGrid(c.var, grid.id))
      .flatMap(grid => keyPersonsOf(place, grid.id).map(person => rowOf(place, grid.name, person)))
      .filter(({ address = '' }) => address.includes(Address))
    return c.json(pageOf(c, rows.sort(byUrgency)))
  })
