import type { FamilyMemberRecord } from '@/api/household'
import { HouseholdRelation } from '@/domain/person/codes'
import {
  checksFor, chosen, editionRows, filled, identified, newPerson, personChecks, personRows, relationRow, textFields,
  type PersonCheck, type PersonFormContent,
} from '@/domain/person/form'
import type { Edition } from '@/units/edition'
import { isHead } from './members'

// What is asked about the people of a household, and what is refused.

/** A household is registered with its head. */
export function headForm(edition: Edition): PersonFormContent {
  const rows = editionRows(edition)
  const checks: PersonCheck[] = [
    filled('name', '请填写姓名！', 800),
    identified('请填写正确的身份证！', 800),
    filled('address', '请填写地址！', 800),
    { key: 'tel', fails: ({ tel }) => !tel || tel.length > 11, text: '请填写正确的手机号！', duration: 800 },
    filled('placeOfDomicile', '请填写户籍所在地！', 800),
    filled('national', '请选择民族!'),
    chosen('placeOfDomicileStatus', '请选择户籍状态！', 800),
    chosen('newLiveType', '请用户选择居住类型！', 800),
    chosen('educationLevel', '请选择文化程度!'),
    chosen('maritalStatus', '请选择婚姻状况!'),
    chosen('politicalStatus', '请选择政治面貌!'),
  ]
  return { person: { ...newPerson(edition), relationshipToFamilyHead: 1 }, rows, checks: checksFor(rows, checks) }
}

// The other people, and the head later on

const memberRows = (edition: Edition) => edition === 'v2'
  ? personRows(...textFields, 'national', 'educationLevel', 'politicalStatus', 'newLiveType')
  : editionRows(edition)

/** Nobody becomes the head by a form, and the head stays it. */
const relation = relationRow(HouseholdRelation.filter(({ value }) => value !== 1))
const relationOf = (member: FamilyMemberRecord) => isHead(member) ? [] : [relation]

const memberChecks = [...personChecks, chosen('relationshipToFamilyHead', '请选择与户主正确关系!')]

export function newMemberForm(edition: Edition): PersonFormContent {
  const rows = [...memberRows(edition), relation]
  return {
    person: { ...newPerson(edition), comment: '', relationshipToFamilyHead: -1 },
    rows,
    checks: checksFor(rows, memberChecks),
  }
}

/** What the server has of number and relation is good enough, but a number in sight can't be emptied. */
const correctionChecks = personChecks.map(check => check.key === 'idNumber' ? filled('idNumber', check.text) : check)

/** An identity number that the user may not see can't be corrected, and whoever lives with the head shares the address. */
export function correctionForm(edition: Edition, member: FamilyMemberRecord): PersonFormContent {
  const rows = [...memberRows(edition), ...relationOf(member)]
    .filter(({ key }) => key !== 'idNumber' || member.idNumber)
    .map(row => row.key === 'address' && member.address && !isHead(member) ? { ...row, readonly: true } : row)
  return { person: member, rows, checks: checksFor(rows, correctionChecks) }
}

/** All that party members may correct. */
export function phoneForm(member: FamilyMemberRecord): PersonFormContent {
  const rows = [...personRows('name', 'address', 'tel', 'national', 'educationLevel'), ...relationOf(member)]
    .map(row => row.key === 'tel' ? { ...row, label: '修改联系电话' } : { ...row, readonly: true })
  return { person: member, rows, checks: [], startAt: 'tel' }
}
