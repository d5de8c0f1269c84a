import type { FamilyMemberRecord } from '@/api/household'
import { RelationToHead } from '@/domain/person/codes'
import {
  checksFor, chosen, editionRows, personChecks, relationRow, type PersonCheck, type PersonFormContent,
} from '@/domain/person/form'
import type { Edition } from '@/units/edition'

/** A number that didn't come may only be hidden from the user; the server keeps it. */
const optional = (check: PersonCheck): PersonCheck =>
  ({ ...check, isOptional: true, fails: person => !!person[check.key] && check.fails(person) })

/** Anything may be wrong in a flagged household, so that anything can be changed: the address, and who is the head. */
export function correctionForm(edition: Edition, person: FamilyMemberRecord, needsNumber: boolean): PersonFormContent {
  const rows = [...editionRows(edition), relationRow(RelationToHead)]
  const checks = [
    ...personChecks
      .filter(({ key }) => key !== 'newLiveType')
      .map(check => check.key === 'idNumber' && !needsNumber ? optional(check) : check),
    chosen('relationshipToFamilyHead', '请选择与户主关系!'),
    chosen('newLiveType', '请选择居民的居住类型!'),
  ]
  return { person, rows, checks: checksFor(rows, checks) }
}
