/*
 * Tests who gets to see a removed person's identity number, and where it comes from.
 * `visibleIdNumber` and its helpers run for real on top of mocked requests: one lists the grants
 * of the grid members, the other the removed people. A number in the row is used as it is; an
 * allowed grid member whose row has none gets it from the list.
 */
import { expect, test, vi } from 'vitest'
import { getGridmemberPermissions, getRemoveMemberList, type RemovedPersonRecord } from '@/api/registers'
import type { UserRecord } from '@/api/session'
import { visibleIdNumber } from './visibleIdNumber'

vi.mock('@/api/registers')

const person = (id: number, idNumber: string): RemovedPersonRecord => ({ id, idNumber, name: '王芳', removeType: 2, removeReason: '' })

test.each([
  // role, minutes left, number in the row, what is shown
  ['GridMember', 30, 'in the row', 'in the row'],
  ['GridMember', 30, '', 'on the server'],
  ['GridMember', 0, 'in the row', undefined],
  ['GridMember', -5, 'in the row', undefined],
  ['GridMember', 'no answer', 'in the row', undefined],
  ['PartyMember', 30, 'in the row', undefined],
  ['CommunitySecretary', 0, 'in the row', 'in the row'],
  ['AdminMember', 'no answer', '', ''],
])('a %s with %s minutes and the number "%s" sees %s', async (tag, remainingTime, idNumber, shown) => {
  // A text in place of the minutes makes the request for the grants fail. A grid member then sees
  // nothing, while an administrator's answer doesn't depend on it.
  vi.mocked(getGridmemberPermissions).mockImplementation(async () => {
    if (typeof remainingTime === 'string') throw new Error(remainingTime)
    // Another member's 60 minutes come first, so a grant that isn't matched by member would let
    // user 7 in with 0 minutes left.
    return { data: [{ gridMemberId: 6, remainingTime: 60 }, { gridMemberId: 7, remainingTime }], count: 2 }
  })
  // Both people have the same name and the list is asked for by name, so only the id 2 leads to
  // the right number.
  vi.mocked(getRemoveMemberList).mockResolvedValue({ data: [person(1, 'a namesake\'s'), person(2, 'on the server')], count: 2 })
  expect(await visibleIdNumber(person(2, idNumber), { id: 7, role: { tag } } as UserRecord)).toBe(shown)
})

// The grant holds and the list fails. The error has to come through, because `undefined` would
// tell the user that the number may not be seen.
test('a number that may be seen but can\'t be had is a failure, and not a missing grant', async () => {
  vi.mocked(getGridmemberPermissions).mockResolvedValue({ data: [{ gridMemberId: 7, remainingTime: 30 }], count: 1 })
  vi.mocked(getRemoveMemberList).mockRejectedValue(new Error('no answer'))
  await expect(visibleIdNumber(person(2, ''), { id: 7, role: { tag: 'GridMember' } } as UserRecord)).rejects.toThrow('no answer')
})
