/*
 * Pins down how loosely typed answers become numbers and rows, and which of them must throw
 * instead of passing for an empty list.
 */
import { expect, test } from 'vitest'
import { pageOf, rowsOf, withFigures } from './answers'

test('figures are numbers, however the server writes them, and texts of digits stay texts', () => {
  // `id` and `tel` aren't among the known figures, so their digits stay text; `rank` is one, but
  // '' doesn't look like a number and is kept.
  const answer = {
    count: '21',
    data: [{ id: '1234567890123456789', tel: '13800000201', visitRate: '0.5', score: '-3', rank: '', age: null, taskStatus: 20 }],
  }
  expect(withFigures(answer)).toEqual({
    count: 21,
    data: [{ id: '1234567890123456789', tel: '13800000201', visitRate: 0.5, score: -3, rank: '', age: null, taskStatus: 20 }],
  })
})

const third = { Page: 3, PageSize: 10 }

// 'not known' means that reading must throw. Page 3 of 10 begins after row 20: a count of 20
// leaves it empty, but 21 promises a row, so a missing list is an error.
test.each([
  // a first page
  [{ data: [1], count: 1 }, {}, [1]],
  [{ data: null, count: 0 }, {}, []],
  [{ count: 0 }, {}, []],
  [{ data: null }, {}, []],
  [{ data: null, count: null }, {}, []],
  [[1], {}, [1]],
  [{ data: null, count: 12 }, {}, 'not known'],
  [{}, {}, 'not known'],
  [{ code: 500, message: '系统异常', data: null }, {}, 'not known'],
  [null, {}, 'not known'],
  ['', {}, 'not known'],
  // one that lies behind the last row, or doesn't
  [{ data: null, count: 20 }, third, []],
  [{ data: null, count: 20 }, { page: 3, pageSize: 10 }, []],
  [{ data: null, count: 21 }, third, 'not known'],
])('the page %j, asked for with %j, has the rows %j', (answer, query, rows) => {
  const read = () => pageOf(answer as never, query).data
  if (rows === 'not known') expect(read).toThrow()
  else expect(read()).toEqual(rows)
})

test('a list may be null, but not just anything', () => {
  expect(rowsOf(null)).toEqual([])
  for (const nothing of ['', {}, undefined]) expect(() => rowsOf(nothing as never)).toThrow()
})
