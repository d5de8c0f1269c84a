/*
 * Tests the order of the groups in a house grid and the spacing of a building's address line.
 */
import { expect, test } from 'vitest'
import { buildingLineOf, groupedBy } from './houseGrid'

// "B" stays before "A": names that aren't plain numbers rank equal, and the sort is stable.
test.each([
  [[10, '2', 1, 2], ['1', '2', '10']],
  [['B', 'A', 1], ['1', 'B', 'A']],
  [[-1, '01', 2, 0], ['0', '2', '-1', '01']],
])('%j stand in the order %j', (floors, order) => {
  const houses = floors.map(lch => ({ lch, dyh: 1, hsh: '', hs_bzdz: '' }))
  expect(groupedBy('lch', houses).map(({ name }) => name)).toEqual(order)
})

test.each([['某路8号　12栋', '某路8号 12栋'], ['某路8号12栋', '某路8号 12栋'], ['某路8号东楼', '某路8号东楼']])('%s reads %s', (lddz, line) => {
  expect(buildingLineOf(lddz)).toBe(line)
})
