/*
 * Tests the messages of the two control record forms for missing input, and the range of
 * temperatures on offer.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/composables/useForm'
import { situationRecord, temperatureCheck } from './records'

// The last two columns are gathered into `said`, in the order of `kinds`: temperature first, then
// situation. Undefined means that no check failed.
test.each([
  ['', '', '请选择体温检测和走访时间', '请选择走访时间并填写情况说明'],
  ['', '36.5', '请选择走访时间', '请选择走访时间'],
  ['2024-03-07', '', '请选择体温检测', '请填写情况说明'],
  ['2999-03-07', '36.5', undefined, undefined],
])('what the two forms say to the day "%s" and the finding "%s"', (recordate, finding, ...said) => {
  const kinds = [temperatureCheck, situationRecord]
  expect(kinds.map(({ checks }) => firstFailure({ recordate, finding }, checks)?.text)).toEqual(said)
})

test('temperatures run from 36.0 to 40.0', () => {
  const texts = temperatureCheck.rows[0]!.options!.map(({ text }) => text)
  // From 36.0 to 40.0 in tenths makes 41 texts, and the set shows that rounding produced no
  // duplicates.
  expect([new Set(texts).size, texts[0], texts.at(-1)]).toEqual([41, '36.0', '40.0'])
})
