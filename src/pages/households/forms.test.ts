/*
 * Pins down which rows the household forms show and which input they refuse. One table fills in an
 * empty form step by step and records each complaint, which fixes the order of the checks. The
 * next changes single values of a complete person to find the limits of a check. The last reads
 * the rows of a correction form and tells which can be edited.
 */
import { expect, test } from 'vitest'
import type { FamilyMemberRecord, PersonRecord } from '@/api/household'
import type { PersonFormContent } from '@/domain/person/form'
import { firstFailure } from '@/composables/useForm'
import { correctionForm, headForm, newMemberForm, phoneForm } from './forms'

/**
 * Complete enough to pass the checks, and with relation 6 not the head, so her form has a relation
 * row and a read-only address.
 */
const daughter: FamilyMemberRecord = {
  id: 7, name: '王小明', idNumber: '110101199001011234', address: '清源路 18 号', national: '汉族', tel: '13800000000',
  placeOfDomicile: '清源路 18 号', placeOfDomicileStatus: 1, newLiveType: 1, educationLevel: 1, maritalStatus: 1,
  politicalStatus: 1, relationshipToFamilyHead: 6,
}
const head = { ...daughter, relationshipToFamilyHead: 1 }

const forms = {
  head: headForm('v1'), headV2: headForm('v2'), added: newMemberForm('v1'), addedV2: newMemberForm('v2'),
  corrected: correctionForm('v1', daughter), correctedV2: correctionForm('v2', daughter),
  correctedHidden: correctionForm('v1', { ...daughter, idNumber: '' }), phone: phoneForm(daughter),
}
/**
 * Zero stands for a code not chosen yet, the empty string for a text not filled in.
 */
const nothing: PersonRecord = {
  name: '', idNumber: '', address: '', national: '', tel: '', placeOfDomicile: '', placeOfDomicileStatus: 0, newLiveType: 0,
  educationLevel: 0, maritalStatus: 0, politicalStatus: 0, relationshipToFamilyHead: 0,
}

/** Mends a form check by check; what was said on the way. It ends even if `daughter` herself fails a check. */
function complaints({ checks }: PersonFormContent) {
  // A copy, because the loop below writes into it and `nothing` serves all cases.
  const person = { ...nothing }
  const said: string[] = []
  // Allows one complaint more than there are checks. A check that her value can't satisfy thus
  // ends the loop and shows up as a repeated text.
  for (let failure; said.length <= checks.length && (failure = firstFailure(person, checks));) {
    // A failure with a duration of 800 ends in "800"; one without adds nothing.
    said.push(failure.text + (failure.duration ?? ''))
    // Mends only the field complained of, so that the next round gets to the next check.
    Object.assign(person, { [failure.key]: daughter[failure.key] })
  }
  return said.join(' ')
}

// The corrected forms never ask for the address, which is read-only for her, nor for the relation,
// which correctionChecks leaves out. The phone form has no checks, hence the empty string.
test.each<[keyof typeof forms, string]>([
  ['head', '请填写姓名！800 请填写正确的身份证！800 请填写地址！800 请填写正确的手机号！800 请填写户籍所在地！800 '
    + '请选择民族! 请选择户籍状态！800 请选择文化程度! 请选择婚姻状况! 请选择政治面貌!'],
  ['headV2', '请填写姓名！800 请填写正确的身份证！800 请填写地址！800 请填写正确的手机号！800 请填写户籍所在地！800 '
    + '请选择民族! 请用户选择居住类型！800 请选择文化程度! 请选择政治面貌!'],
  ['added', '请填写姓名！800 请填写正确的身份证！ 请填写地址！800 请填写户籍所在地！800 '
    + '请选择民族! 请选择户籍状态! 请选择文化程度! 请选择婚姻状况! 请选择政治面貌! 请选择与户主正确关系!'],
  ['addedV2', '请填写姓名！800 请填写正确的身份证！ 请填写地址！800 请填写户籍所在地！800 '
    + '请选择民族! 请用户选择居住类型！800 请选择文化程度! 请选择政治面貌! 请选择与户主正确关系!'],
  ['corrected', '请填写姓名！800 请填写正确的身份证！ 请填写户籍所在地！800 '
    + '请选择民族! 请选择户籍状态! 请选择文化程度! 请选择婚姻状况! 请选择政治面貌!'],
  ['correctedV2', '请填写姓名！800 请填写正确的身份证！ 请填写户籍所在地！800 '
    + '请选择民族! 请用户选择居住类型！800 请选择文化程度! 请选择政治面貌!'],
  ['correctedHidden', '请填写姓名！800 请填写户籍所在地！800 请选择民族! 请选择户籍状态! 请选择文化程度! 请选择婚姻状况! 请选择政治面貌!'],
  ['phone', ''],
])('what the form %s refuses, in order', (form, said) => {
  expect(complaints(forms[form])).toBe(said)
})

// Undefined means accepted. Of the number only the length counts: 17 and 19 characters are
// refused, any 18 pass. A correction merely wants it not to be empty, so "1" will do.
test.each<[keyof typeof forms, Partial<PersonRecord>, string | undefined]>([
  ['head', { idNumber: '11010119900101123' }, '请填写正确的身份证！'],
  ['head', { idNumber: '1101011990010112345' }, '请填写正确的身份证！'],
  ['head', { idNumber: 'eighteen letters!!' }, undefined],
  ['head', { tel: '138000000001' }, '请填写正确的手机号！'],
  ['head', { tel: '1' }, undefined],
  ['head', { name: ' ' }, undefined],
  ['added', { tel: '' }, undefined],
  ['corrected', { idNumber: '1', relationshipToFamilyHead: 0 }, undefined],
  ['corrected', { educationLevel: undefined }, '请选择文化程度!'],
])('the form %s with %o', (form, change, said) => {
  expect(firstFailure({ ...daughter, ...change }, forms[form].checks)?.text).toBe(said)
})

test.each<[string, Partial<FamilyMemberRecord>, string]>([
  ['a member', daughter, '姓 名 身份证号 (当前生活所在地详细地址) 联系电话 户籍所在地 工作单位 职务 备注 民族 文化程度 政治面貌 居住类型 与户主的关系'],
  ['the head', head, '姓 名 身份证号 当前生活所在地详细地址 联系电话 户籍所在地 工作单位 职务 备注 民族 文化程度 政治面貌 居住类型'],
  ['a hidden number, no address', { ...daughter, idNumber: '', address: '' },
    '姓 名 当前生活所在地详细地址 联系电话 户籍所在地 工作单位 职务 备注 民族 文化程度 政治面貌 居住类型 与户主的关系'],
])('what a grid member can correct of %s; the rest is only shown', (_, member, rows) => {
  // Labels in brackets are read-only rows. An empty address stays editable even for somebody who
  // isn't the head.
  expect(correctionForm('v2', member as FamilyMemberRecord).rows.map(({ label, readonly }) => readonly ? `(${label})` : label).join(' ')).toBe(rows)
})
