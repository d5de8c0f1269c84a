/*
 * Pins down when a code's name and phone are enough to tell its owner among the members, and when
 * the answer has to be nobody.
 */
import { expect, test } from 'vitest'
import { ownerOf } from './qrCode'

/**
 * Two share the name 李伟 with different phones, a third has none, and 王芳 is also the beginning of
 * another name.
 */
const members = [
  { userId: 1, name: '王芳', tel: '1' },
  { userId: 2, name: '王芳芳', tel: '2' },
  { userId: 3, name: '李伟', tel: '3' },
  { userId: 4, name: '李伟', tel: '4' },
  { userId: 5, name: '李伟' },
  { userId: 6, name: '' },
]

test.each([
  ['an equal name, even with a new phone', '王芳', '9', 1],
  ['a part of a name', '芳芳', '2', undefined],
  ['one name of several, and the phone of one', '李伟', '3', 3],
  ['one name of several, and the phone of none', '李伟', '9', undefined],
  ['one name of several, and no phone', '李伟', undefined, undefined],
  ['an empty name', '', undefined, undefined],
  ['no name', undefined, '1', undefined],
])('the owner of a code with %s', (_, partyMemberName, partyMemberTel, userId) => {
  expect(ownerOf({ partyMemberName, partyMemberTel }, members)?.userId).toBe(userId)
})
