/*
 * Feeds isNewer pairs of remote and current versions with the expected verdict.
 */
import { expect, test } from 'vitest'
import { isNewer } from './version'

test.each([
  ['2.1.64', 'v2.1.63', true],
  ['2.1.63', 'v2.1.63', false],
  ['2.1.62', 'v2.1.63', false],
  ['3.0.0', 'v2.1.63', true],
  ['1.9.0', 'v2.1.63', false],
  ['2.2', 'v2.1.63', true],
  ['2.1.63.1', 'v2.1.63', true],
  ['2.1', 'v2.1.63', false],
  ['2.1.100', '2.1.99', true],
  ['V2.1.64', 'v2.1.63test', true],
  ['2.1.63', 'v2.1.63test', false],
  ['new.2', 'v2.1.63', true],
  ['', 'v2.1.63', false],
])('%s newer than %s: %s', (remote, current, newer) => {
  expect(isNewer(remote, current)).toBe(newer)
})
