import { Hono } from 'hono'
import { z } from 'zod'
import type { AbnormalHouseholdRow } from '../../../src/api/household'
import { householdsOf } from '../../records/people'
import { personForm } from '../../records/personForm'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import { fillIn, recordsOf, rowOf } from '../households/households'

export interface Abnormal {
  abnormalEntries: AbnormalEntry[]
}

/** Flags a household whose data can't be right. */
export interface AbnormalEntry {
  id: number
  householdId: number
  /** What is wrong, in lines that CR LF separates. */
  comment: string
}

/** The entries that are the caller's business, each with its household. */
function flaggedFor(caller: Caller) {
  const households = householdsOf(caller)
  return caller.place.abnormalEntries.flatMap(entry =>
    households.filter(one => one.id === entry.householdId).map(household => ({ entry, household })))
}

const flaggedAs = (caller: Caller, id: string) => flaggedFor(caller).find(({ entry }) => entry.id === Number(id))

const notFlagged = () => refuse('该异常记录不存在或不在您的网格内!', 404)

function unflag({ place }: Caller, entry: AbnormalEntry) {
  place.abnormalEntries = place.abnormalEntries.filter(one => one !== entry)
}

/**
 * A number comes back empty where it is missing, or was hidden. One that was filled in counts, also from a grid member who
 * can't see the stored one: that may be the very fault for which the household is flagged.
 */
const person = personForm.extend({ id: whole, idNumber: z.string().regex(/^(.{18})?$/, '请填写正确的身份证!').optional() })

/** Lies under `/abnormalhouseholdinfo`. */
export const abnormal = new Hono<Env>()
  .use(allow('GridMember', 'AdminMember', 'CommunitySecretary'))

  .get('/list', c => {
    const { Address = '' } = c.req.query()
    const rows = flaggedFor(c.var).map(({ entry: { id, comment }, household }): AbnormalHouseholdRow => {
      const { name, gridName, idNumber, address } = rowOf(c.var, household)
      return { id, name, gridName, idNumber, comment, address }
    })
    return c.json(pageOf(c, rows.filter(({ address = '' }) => address.includes(Address))))
  })

  .get('/:id', c => {
    const found = flaggedAs(c.var, c.req.param('id'))
    return c.json(found ? recordsOf(c.var, found.household) : [])
  })

  .patch('/:id', allow('GridMember'), body(z.array(person).min(1)), c => {
    const found = flaggedAs(c.var, c.req.param('id'))
    if (!found) throw notFlagged()
    // all are found before any is changed
    const corrections = c.req.valid('json').map(form => {
      const resident = found.household.members.find(one => one.id === form.id)
      if (!resident) throw refuse('有人员不属于该住户!')
      return { resident, form }
    })
    for (const { resident, form } of corrections) fillIn(resident, form)
    unflag(c.var, found.entry)
    return c.json({})
  })

  .delete('/:id', allow('GridMember'), c => {
    const found = flaggedAs(c.var, c.req.param('id'))
    if (!found) throw notFlagged()
    unflag(c.var, found.entry)
    return c.json({})
  })
