import dayjs from 'dayjs'
import type { FamilyMemberRecord } from '@/api/household'
import { HouseholdRelation, codeText, relationInWords } from '@/domain/person/codes'
import { unsetIn } from '@/domain/person/rows'
import type { Edition } from '@/units/edition'
import { isSameCode } from '@/units/options'

type Member = FamilyMemberRecord

export const ageOf = ({ age }: { age?: number }) => (age == null ? '' : `${age}岁`)

// The persons of a household to one another

export const isHead = ({ relationshipToFamilyHead }: Member) => isSameCode(relationshipToFamilyHead, 1)

/** Of two heads, the one that was noted last counts. */
export function headFirst(members: Member[]) {
  const head = members.filter(isHead).pop()
  return head ? [head, ...members.filter(one => one !== head)] : members
}

/** Such as "户主的女儿". Whose daughter somebody is shows only with identity numbers; without them it is just "女儿". */
export function relationOf({ relationshipToFamilyHead: code, logicFamilyId }: Member, household: Member[], edition: Edition) {
  const text = codeText(HouseholdRelation, code, unsetIn(edition))
  return logicFamilyId && household.some(one => one.idNumber === logicFamilyId) ? relationInWords(code, text) : text
}

/** Whether a person's data, last looked at then, is to be checked again: from the first day of the next month on. */
export const isCheckDue = (lastUpdateTime: string | undefined, now: number) =>
  !lastUpdateTime || dayjs(lastUpdateTime).startOf('month').add(1, 'month').valueOf() <= now
