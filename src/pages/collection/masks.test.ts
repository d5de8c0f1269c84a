/*
 * Tests which digits of phone and identity numbers stay readable, for text, numbers and null.
 */
import { expect, test } from 'vitest'
import { maskedIdNumber, maskedPhone } from './masks'

// The pattern isn't anchored, so a word before the number stays. The landline has no eleven digits
// in a row and is left whole.
test.each([
  ['15400001234', '154****1234'],
  [15400001234, '154****1234'],
  ['妻15400001234', '妻154****1234'],
  ['0555-1234567', '0555-1234567'],
  [null, ''],
])('the phone %s is shown as %s', (phone, shown) => {
  expect(maskedPhone(phone)).toBe(shown)
})

// The stars fill what is left between the ends: 18 - 6 - 4 gives 8, and 15 - 3 - 5 gives 7.
test.each([
  ['99010219900307001X', 6, 4, '990102********001X'],
  ['99010219900307001X', 3, 5, '990**********7001X'],
  ['990102900307001', 3, 5, '990*******07001'],
  [990102900307001, 3, 5, '990*******07001'],
  ['E12345678', 6, 4, 'E12345678'],
  [null, 6, 4, ''],
])('the number %s with %i and %i digits left is shown as %s', (number, front, behind, shown) => {
  expect(maskedIdNumber(number, front, behind)).toBe(shown)
})
