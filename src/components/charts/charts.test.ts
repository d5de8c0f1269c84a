/*
 * Checks, with tables of cases, the arithmetic behind the charts: where an axis draws its lines,
 * how high a value stands, where slices lie on the circle and how long names are cut. The
 * functions are called directly, so nothing is rendered.
 */
import { expect, test } from 'vitest'
import { toldApart } from './names'
import { heightOf, linesOf, scaleFor } from './scale'
import { wedgesOf } from './wedges'

const usual = { bottom: 0, top: 30, step: 10 }

test.each([
  [[], [0, 10, 20, 30]],
  [[0, 0], [0, 10, 20, 30]],
  [[29, -4, NaN], [0, 10, 20, 30]],
  [[30], [0, 10, 20, 30]],
  [[3, 30.5], [0, 10, 20, 30, 40]],
  [[61], [0, 20, 40, 60, 80]],
  [[121], [0, 50, 100, 150]],
  [[2000], [0, 500, 1000, 1500, 2000]],
])('the values %j have lines at %j', (values, lines) => {
  // For 61, steps of 10 would make 6.1 of them, more than 6, so the step grows to 20 and the axis
  // ends at 80.
  expect(linesOf(scaleFor(values, usual))).toEqual(lines)
})

test.each([[70, 0], [85, 50], [100, 100], [-3, 0], [NaN, 0]])('from 70 to 100, %d stands %d per cent high', (value, height) => {
  expect(heightOf(value, { bottom: 70, top: 100, step: 5 })).toBe(height)
})

test.each([
  [[0, 0], []],
  [[0, 7], [[0, 1]]],
  [[2, 0, 2], [[1, 0], [-1, 0]]],
  [[1, 3], [[0.71, -0.71], [-0.71, 0.71]]],
])('slices of %j have their middles at %j', (values, middles) => {
  const wedges = wedgesOf(values.map(value => ({ name: '', value, colour: '' })))
  // Of 1 and 3, the first slice fills a quarter turn, so its middle lies at an eighth: 0.7071,
  // which `closeTo` takes for 0.71.
  expect(wedges.map(wedge => wedge.middle)).toEqual(middles.map(middle => middle.map(at => expect.closeTo(at))))
})

test.each([
  [['第一党支部', '第二党支部'], ['第一党支部', '第二党支部']],
  [['中共东城区梧桐街道晴川社区第一党支部', '中共东城区梧桐街道晴川社区第二党支部', '中共东城区机关离退休干部党支部'],
    ['…社区第一党支部', '…社区第二党支部', '中共东城区机关离退休干部党支部']],
  [['中共东城区梧桐街道晴川社区退休干部第一支部委员会', '中共东城区梧桐街道晴川社区退休干部第二支部委员会', '中共东城区梧桐街道临湖社区支部委员会'],
    ['…第一支部委员会', '…第二支部委员会', '…临湖社区支部委员会']],
])('columns named %j read %j', (names, shown) => {
  expect(toldApart(names)).toEqual(shown)
})
