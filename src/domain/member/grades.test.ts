/*
 * Checks both sides of each limit: 5 still belongs to the lower grade, 5.5 to the next one up.
 */
import { expect, test } from 'vitest'
import { gradeOf } from './grades'

test.each([
  [0, '差'], [5, '差'], [5.5, '中'], [20, '中'], [20.5, '良'], [30, '良'], [30.5, '优'], ['100', '优'],
  [20.004, '中'], [20.006, '良'], // shown as 20 and 20.01
  [null, '差'], [-1, undefined], [undefined, undefined], ['', undefined], ['无', undefined],
])('%j points have the grade %s', (points, grade) => {
  expect(gradeOf(points)).toBe(grade)
})
