/*
 * Checks how the persons of a household are ordered, how their relation to the head is worded, and
 * when their data falls due again. Households are built from relation codes, where 1 is the head.
 */
import { expect, test } from 'vitest'
import type { FamilyMemberRecord } from '@/api/household'
import { headFirst, isCheckDue, relationOf } from './members'

const person = (more: Partial<FamilyMemberRecord> = {}): FamilyMemberRecord => ({ id: 1, name: '王秀兰', ...more })

test.each([
  [[2, 1, 4], [1, 2, 4]],
  [[2, 4], [2, 4]],
  [[1, 2, 1], [1, 1, 2]],
])('of a household noted as %j nobody is missing, and the head comes first', (noted, shown) => {
  const members = noted.map((relationshipToFamilyHead, id) => person({ id, relationshipToFamilyHead }))
  expect(headFirst(members).map(one => one.relationshipToFamilyHead)).toEqual(shown)
  // For [1, 2, 1] the last head, at index 2, must lead. Without a head lastIndexOf gives -1, which
  // finds nobody, and the first member stays first.
  expect(headFirst(members)[0]).toBe(members[noted.lastIndexOf(1)] ?? members[0])
})

test.each([
  [4, '户主的儿子', '儿子'],
  [0, '与户主关系未知', '空'],
  [99, '与户主有其他关系', '其他'],
  [97, '', ''],
])('relation %i reads "%s", and "%s" without identity numbers', (relationshipToFamilyHead, withNumbers, without) => {
  // The second person points to the head by number. An empty one links nobody, so the short
  // wording is expected.
  const household = (number: string) => [
    person({ idNumber: number, relationshipToFamilyHead: 1 }), person({ id: 2, relationshipToFamilyHead, logicFamilyId: number }),
  ]
  const relations = (number: string) => household(number).map(one => relationOf(one, household(number), 'v1'))
  expect(relations('990102195607160020')).toEqual(['户主', withNumbers])
  expect(relations('')).toEqual(['户主', without])
})

// Due from midnight on the first of the following month, also across the year. An unreadable date
// becomes NaN, and no comparison with that is true.
test.each([
  [undefined, '2024-03-01T00:00:00', true],
  ['2024-03-15T10:00:00', '2024-03-31T23:59:59', false],
  ['2024-03-15T10:00:00', '2024-04-01T00:00:00', true],
  ['2023-12-15T10:00:00', '2024-01-01T00:00:00', true],
  ['unreadable', '2024-01-01T00:00:00', false],
])('data looked at on %s is to be checked on %s: %s', (last, now, isDue) => {
  expect(isCheckDue(last, new Date(now).getTime())).toBe(isDue)
})
