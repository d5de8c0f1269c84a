/*
 * Checks the correction form for flagged households, where the address and the relation to the
 * head can be changed too, and the wording of that relation. Each case changes a complete head, so
 * the first failure comes from the change alone.
 */
import { expect, test } from 'vitest'
import type { FamilyMemberRecord } from '@/api/household'
import { firstFailure } from '@/composables/useForm'
import type { Edition } from '@/units/edition'
import { correctionForm } from './correction'
import { relationOf } from './members'

const head: FamilyMemberRecord = {
  id: 7, name: '王小明', idNumber: '110101199001011234', address: '清源路18号', national: '汉族', placeOfDomicile: '清源路18号',
  placeOfDomicileStatus: 1, newLiveType: 1, educationLevel: 1, maritalStatus: 1, politicalStatus: 1, relationshipToFamilyHead: 1,
}

// Without the need for a number an empty one passes, but one of 19 characters is still refused.
// Only v2 asks for the live type, and it does so last: with the relation missing as well, the
// relation is named first.
test.each<[Edition, needsNumber: boolean, Partial<FamilyMemberRecord>, string | undefined]>([
  ['v1', true, {}, undefined],
  ['v1', true, { idNumber: '' }, '请填写正确的身份证！'],
  ['v1', true, { idNumber: '11010119900101123' }, '请填写正确的身份证！'],
  ['v1', false, { idNumber: '' }, undefined],
  ['v1', false, { idNumber: '1101011990010112345' }, '请填写正确的身份证！'],
  ['v1', true, { address: '', relationshipToFamilyHead: 6 }, '请填写地址！'],
  ['v1', true, { relationshipToFamilyHead: 0 }, '请选择与户主关系!'],
  ['v1', true, { newLiveType: 0 }, undefined],
  ['v4', true, { maritalStatus: 0 }, '请选择婚姻状况!'],
  ['v2', true, { maritalStatus: 0, placeOfDomicileStatus: 0 }, undefined],
  ['v2', true, { newLiveType: 0 }, '请选择居民的居住类型!'],
  ['v2', true, { newLiveType: 0, relationshipToFamilyHead: 0 }, '请选择与户主关系!'],
])('in %s, a number needed: %s, %o', (edition, needsNumber, change, said) => {
  const person = { ...head, ...change }
  expect(firstFailure(person, correctionForm(edition, person, needsNumber).checks)?.text).toBe(said)
})

// Codes may come as strings, so "2" reads like 2. Zero and the empty string both read as unknown,
// while null and codes outside the list give no text.
test.each([
  [0, '与户主关系未知'], ['', '与户主关系未知'], [1, '户主'], ['2', '户主的妻子'], [96, '户主的配偶'], [99, '与户主有其他关系'],
  [50, ''], [null, ''], [undefined, ''],
])('the relation %j reads "%s"', (code, text) => {
  expect(relationOf({ ...head, relationshipToFamilyHead: code as number })).toBe(text)
})
