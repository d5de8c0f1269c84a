/*
 * Checks the sentence made from a pledge, each case laid over an empty pledge with two duties, and
 * the merging of ticks.
 */
import { expect, test } from 'vitest'
import { HELP, inTapOrder, newPledge, PUBLICITY, visitContentOf, type Pledge } from './pledge'

test.each<[Partial<Pledge>, string]>([
  [{}, '乙，甲'],
  [{ extras: [PUBLICITY] }, '乙，甲，已进行政策宣传'],
  [{ extras: [HELP] }, '乙，甲，已协助社区其他事务'],
  [{ extras: [HELP, PUBLICITY], policies: ['B'], help: ' 送药 ' }, '乙，甲，已协助社区其他事务： 送药 ，已进行政策宣传，宣传了“B”'],
  [{ extras: [PUBLICITY, HELP], policies: ['B', 'A'], help: 'X' }, '乙，甲，已进行政策宣传，宣传了“B”，宣传了“A”，已协助社区其他事务：X'],
])('%j is told as %s', (ticked, words) => {
  expect(visitContentOf({ ...newPledge(), duties: ['乙', '甲'], ...ticked })).toBe(words)
})

test('ticks keep the order of the taps', () => {
  // 'c' and 'a' keep their earlier order, and the new 'b' goes last.
  expect(inTapOrder(['c', 'a'], ['a', 'b', 'c'])).toEqual(['c', 'a', 'b'])
  // 'a' is no longer ticked, so it drops out.
  expect(inTapOrder(['c', 'a', 'b'], ['b', 'c'])).toEqual(['c', 'b'])
})
