/*
 * Checks which numbers may register or log in, and how accounts are masked.
 */
import { expect, test } from 'vitest'
import { desensitize, isMobileNumber, mayRegister } from './phone'

// Registration is the stricter rule: 154 lies in a gap of its ranges, yet such a number may log
// in.
test.each([
  // number, may register, may log in
  ['13000000000', true, true],
  ['14500000000', true, true],
  ['14400000000', false, true],
  ['15300000000', true, true],
  ['15400000000', false, true],
  ['16600000000', true, true],
  ['16800000000', false, true],
  ['17800000000', true, true],
  ['17900000000', false, true],
  ['18900000000', true, true],
  ['19100000000', true, true],
  ['19200000000', false, true],
  ['12000000000', false, false],
  ['1380000020', false, false],
  ['138000002011', false, false],
  ['', false, false],
])('%s', (number, registers, logsIn) => {
  expect(mayRegister(number)).toBe(registers)
  expect(isMobileNumber(number)).toBe(logsIn)
})

// Text around the number stays, as '-w' does. Eleven digits starting with 12 are no mobile number
// and remain readable.
test.each([
  ['13800000210-w', '138******10-w'],
  [13800000210, '138******10'],
  ['wang.min', 'wang.min'],
  ['12000000000', '12000000000'],
])('the account %s is shown as %s', (account, shown) => expect(desensitize(account)).toBe(shown))
