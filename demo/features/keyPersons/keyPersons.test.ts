// @vitest-environment node
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import type { KeyPersonRow } from '../../../src/api/household'
import { today } from '../../server/time'
import { allRows, login, ownPlace, type Ask } from '../../testClient'

const listed = (ask: Ask, query = '') => allRows<KeyPersonRow>(ask, '/mobileterminal/key-members', query)

test('a grid member gets the key persons of her grid, the overdue ones first', async () => {
  const { userId, gridName } = ownPlace().gridMembers[0]!
  // Opens the grid member's access for an hour, 3,600,000 milliseconds. Without sight of identity
  // numbers the route answers with an empty body instead of rows.
  ownPlace().accessEnds.set(userId, Date.now() + 3_600_000)
  const own = await listed(await login('GridMember'))
  const all = await listed(await login('CommunitySecretary'))
  // Filtering keeps the order, so this compares the sorting as well as the selection.
  expect(own).toEqual(all.filter(one => one.gridName === gridName))
  expect(own.length).toBeLessThan(all.length)

  const overdue = own.filter(one => one.nextVisitTime!.slice(0, 10) < today())
  // Exactly four are overdue, and they must be the first four rows.
  expect(overdue).toEqual(own.slice(0, 4))
  for (const { visitTime, nextVisitTime } of own) expect(dayjs(visitTime).add(1, 'month').isSame(nextVisitTime)).toBe(true)
})

test('they are searched by address, and are no business of party members', async () => {
  const found = await listed(await login('AdminMember'), 'Address=清源路')
  // The set of the first three characters has one element only if every hit lies on that road.
  expect(new Set(found.map(one => one.address!.slice(0, 3)))).toEqual(new Set(['清源路']))
  await expect(listed(await login('PartyMember'))).rejects.toThrow('403')
})
