/*
 * Checks what the list of claims asks of the server, given an edition, the stored filter and the
 * pickers' first choice. The request module is mocked, so each case reads the parameters of the
 * last call to `getPage`.
 */
import { expect, test, vi } from 'vitest'
import { getPage } from '@/api/request'
import { storage } from '@/platform/storage'
import type { Edition } from '@/units/edition'
import { firstChoice, tasksOf } from './query'

vi.mock('@/api/request')
vi.mock('@/api/path')

const paging = { Page: 1, PageSize: 10 }
const taskNumbers = ['a', 'b']

// With task numbers stored, v1 and v3 send these alone, while v4 adds scope and status. A status
// that no stage bears, such as '', falls back to 3, and a filter with no numbers counts as none.
test.each<[Edition, filter: { status: string; taskNumbers: string[] } | undefined, asked: object]>([
  ['v2', undefined, { TaskScope: 0, TaskStatus: 3 }],
  ['v4', undefined, { TaskScope: 0, TaskStatus: 3 }],
  ['v1', { status: '处理中', taskNumbers }, { taskNumbers }],
  ['v3', { status: '', taskNumbers }, { taskNumbers }],
  ['v4', { status: '处理中', taskNumbers }, { taskNumbers, TaskScope: 0, TaskStatus: 20 }],
  ['v4', { status: '', taskNumbers }, { taskNumbers, TaskScope: 0, TaskStatus: 3 }],
  ['v2', { status: '处理中', taskNumbers: [] }, { TaskScope: 0, TaskStatus: 3 }],
])('a new list of %s with the filter %j', (edition, filter, asked) => {
  if (filter) storage.set('mytodo', filter)
  else storage.remove('mytodo')
  void tasksOf(edition, firstChoice())(paging)
  expect(vi.mocked(getPage).mock.lastCall![1]).toEqual({ ...paging, ...asked })
})

// After page 1 the stored numbers shrink to b: page 2 must still send a and b, and only a new page
// 1 takes the change.
test('further pages go on with the numbers of the first, a new list takes the new ones', () => {
  storage.set('mytodo', { status: '', taskNumbers })
  const ask = tasksOf('v2', firstChoice())
  const asked = (Page: number) => {
    void ask({ ...paging, Page })
    return (vi.mocked(getPage).mock.lastCall![1] as { taskNumbers?: string[] }).taskNumbers
  }
  asked(1)
  storage.set('mytodo', { status: '', taskNumbers: ['b'] })
  expect(asked(2)).toEqual(taskNumbers)
  expect(asked(1)).toEqual(['b'])
})
