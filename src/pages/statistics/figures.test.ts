/*
 * Checks how rows of figures become columns, points, scales and rings. The rows are
 * `StatisticsTuple`s, whose fields mean something different for each chart, so the cases pin down
 * which field goes where.
 */
import { expect, test } from 'vitest'
import type { StatisticsTuple } from '@/api/records'
import { gaugeOf, scorePointsOf, scoreScaleOf } from './community'
import { columnsOf, workers } from './workers'

const row = (item1: string, item2 = 0, item3 = 0, item4 = 0): StatisticsTuple => ({ item1, item2, item3, item4 })
const [partyMembers, gridMembers] = [workers[0]!, workers[1]!]

// The columns come in the reverse order of the rows, and the two totals are left out wherever they
// stand. Rows of nothing but totals give an empty chart.
test.each([
  [['甲', '乙', '丙', '总完成率', '总办结率'], ['丙', '乙', '甲']],
  [['甲'], ['甲']],
  [['总完成率', '总办结率'], []],
])('the rows %j are the columns %j', (names, shown) => {
  expect(columnsOf(names.map(name => row(name)), partyMembers).map(column => column.name)).toEqual(shown)
})

// The colour comes from the points in `item3` for both kinds of workers, even where the column's
// height is the rate in `item2`. The limits 10 and 20 belong to the better colour.
test.each([
  [-1, '#d44839'], [9.99, '#d44839'], [10, '#20a8d8'], [19.99, '#20a8d8'], [20, '#2aa71a'],
])('%d points are %s, also where the column is a visit rate', (points, colour) => {
  const rows = [row('甲', 0.85, points)]
  expect(columnsOf(rows, partyMembers)).toMatchObject([{ value: points, colour, tip: `甲 得分: ${points}` }])
  expect(columnsOf(rows, gridMembers)).toMatchObject([{ value: 0.85, colour, tip: '甲 遍访率: 85%' }])
})

// 19.999 is shown as 20, so it must have the colour of 20 and not that of the band below.
test('a column without a name is told by its figure, and coloured as that is shown', () => {
  expect(columnsOf([row(null as never, 0, 19.999)], partyMembers)).toMatchObject([{ tip: '得分: 20', colour: '#2aa71a' }])
})

// A null score must be dropped before the comparison: `null < 70` is true in JavaScript and would
// pull the scale down to 0.
test.each([[[70, 100], 70], [[90, 69], 0], [[90, null], 70]])('the scale of the scores %j begins at %d', (scores, bottom) => {
  expect(scoreScaleOf(scorePointsOf(scores.map(score => ({ score })))).bottom).toBe(bottom)
})

test('a month without a score keeps its place', () => {
  expect(scorePointsOf([{ score: null }, { score: 86 }])).toEqual([{ at: 1, value: 86, tip: '2月: 86 分' }])
})

test('efficiency comes before attitude in the rings, and what nobody has rated is 100', () => {
  expect(gaugeOf(row('第一网格', 0, 60, 85.5)).rings.map(({ name, value }) => `${name} ${value}`))
    .toEqual(['服务质量 100', '服务效率 85.5', '服务态度 60'])
})

// `Number` turns the first three into 0 and the last into NaN; all are falsy, so the ring falls
// back to 100.
test.each([0, null, '', 'NaN'])('a grid whose average is %j has been rated by nobody', average => {
  expect(gaugeOf(row('第一网格', average as number)).rings[0]!.value).toBe(100)
})
