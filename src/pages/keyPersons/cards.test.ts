/*
 * Checks the two card values that are worked out rather than copied: the urgency of the next visit
 * and the remark as one line.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { abnormalLines, keyPersonLines } from './cards'

afterEach(() => { vi.useRealTimers() })

// On 10 March the 13th is still red and the 14th is not, whatever the hour. Empty or unreadable
// dates are never red.
test.each([
  ['2025-03-10T23:59', '2025-03-13T23:00:00', true],
  ['2025-03-10T23:59', '2025-03-14T00:00:00', false],
  ['2025-03-10T00:00', '2024-12-31T09:30:00', true],
  ['2025-01-30T00:00', '2025-02-02T09:30:00', true],
  ['2025-01-30T12:00', '2025-02-03T09:30:00', false],
  ['2025-01-30T12:00', '', false],
  ['2025-01-30T12:00', '待定', false],
])('at %s a visit due at "%s" is red: %s', (now, nextVisitTime, isRed) => {
  vi.setSystemTime(new Date(now))
  // Relies on the next visit being the last line.
  expect(keyPersonLines({ id: 1, nextVisitTime }).at(-1)).toMatchObject({ value: nextVisitTime.slice(0, 10), isRed })
})

test.each([
  ['\r\n甲\r\n乙', '甲，乙'],
  ['甲\r\n乙\r\n丙', '甲，乙，丙'],
  ['甲，乙', '甲，乙'],
  ['甲\n乙', '甲\n乙'],
  [12345, '12345'],
  [null, ''],
])('the remark %j reads %j', (comment, value) => {
  expect(abnormalLines({ id: 1, comment: comment as string })).toContainEqual({ label: '备注：', value })
})
