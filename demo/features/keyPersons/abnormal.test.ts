// @vitest-environment node
import { expect, test } from 'vitest'
import type { AbnormalHouseholdRow, FamilyMemberRecord } from '../../../src/api/household'
import type { RoleTag } from '../../../src/api/session'
import { allRows, login, ownPlace, type Ask } from '../../testClient'

const listed = (ask: Ask) => allRows<AbnormalHouseholdRow>(ask, '/abnormalhouseholdinfo/list')
const peopleOf = (ask: Ask, id: number) => ask<FamilyMemberRecord[]>(`GET /abnormalhouseholdinfo/${id}`)

test('without access nothing tells an identity number, and other grids stay unseen', async () => {
  const ask = await login('GridMember')
  const own = await listed(ask)
  expect(own.length).toBeGreaterThan(10)
  // Searching the serialized answers covers every field, remarks and the head's number included.
  // Seventeen digits are enough, since the eighteenth character of a number can be a letter.
  expect(JSON.stringify([own, await peopleOf(ask, own[0]!.id)])).not.toMatch(/\d{17}/)

  // The foreign entry has to come from the administrator's list, as the grid member's own list
  // doesn't hold it. Reading it gives an empty list, while changing it gives a 404.
  const foreign = (await listed(await login('AdminMember'))).find(one => one.gridName !== own[0]!.gridName)!
  expect(await peopleOf(ask, foreign.id)).toEqual([])
  await expect(ask(`DELETE /abnormalhouseholdinfo/${foreign.id}`)).rejects.toThrow('404')
  await expect(ask(`PATCH /abnormalhouseholdinfo/${foreign.id}`, [{ id: 1 }])).rejects.toThrow('404')
})

test('corrections are merged: hidden numbers stay, the others follow the head\'s, and the entry goes', async () => {
  const [ask, office] = [await login('GridMember'), await login('AdminMember')]
  // Picks an entry that the seed flagged for having no head, so that the correction can appoint
  // one.
  const { id } = (await listed(ask)).find(one => one.comment!.includes('没有户主'))!
  // Read by the administrator, because the grid member would get empty numbers and the later
  // comparison needs the real ones.
  const [head, wife] = await peopleOf(office, id)
  const idNumber = '990102198003070018'

  // The wife's empty number must not erase the stored one, and the gridId sent along must not show
  // up, since records take it from the household.
  await ask(`PATCH /abnormalhouseholdinfo/${id}`, [
    { id: wife!.id, idNumber: '', tel: '15400000001', gender: 1, gridId: 1 },
    { id: head!.id, idNumber, relationshipToFamilyHead: 1 },
  ])
  // Read through the household route, as the entry no longer exists. The wife's logicFamilyId was
  // empty without a head and now carries the new head's number.
  const [newHead, newWife] = await office<FamilyMemberRecord[]>(`GET /mobileterminal/${head!.familyId}`)
  expect(newHead).toMatchObject({ name: head!.name, idNumber, relationshipToFamilyHead: 1 })
  expect(newWife).toEqual({ ...wife, tel: '15400000001', logicFamilyId: idNumber, lastUpdateTime: expect.any(String) })
  expect(await peopleOf(ask, id)).toEqual([])
})

// Each row gives a case, the role, a body built around a real person's id, and a part of the
// expected refusal. The stranger comes second, after a valid correction, which shows that the
// first one isn't applied either.
test.each<[string, RoleTag, (id: number) => unknown, string]>([
  ['a stranger among the persons', 'GridMember', id => [{ id, name: '王小明' }, { id: 1, name: '外人' }], '有人员不属于该住户'],
  ['a short number', 'GridMember', id => [{ id, idNumber: '99010219800307001' }], '请填写正确的身份证'],
  ['no name', 'GridMember', id => [{ id, name: '' }], '请填写姓名'],
  ['a wrong type', 'GridMember', id => [{ id, address: 7 }], '400'],
  ['no list', 'GridMember', id => ({ id }), '400'],
  ['nobody', 'GridMember', () => [], '400'],
  ['an administrator', 'AdminMember', id => [{ id }], '403'],
  ['a party member', 'PartyMember', id => [{ id }], '403'],
])('a correction is refused, and changes nothing: %s', async (_, role, bodyFor, refusal) => {
  // Compares text, not objects: the handlers change records in place, so a kept reference would
  // change along with them.
  const records = () => JSON.stringify([ownPlace().households, ownPlace().abnormalEntries])
  const before = records()
  const { id } = ownPlace().abnormalEntries[0]!
  // Fetched as administrator, since the party member among the tested roles may not read entries.
  const [person] = await peopleOf(await login('AdminMember'), id)
  await expect((await login(role))(`PATCH /abnormalhouseholdinfo/${id}`, bodyFor(person!.id))).rejects.toThrow(refusal)
  expect(records()).toBe(before)
})

test('only the grid member deletes an entry, once; the household stays', async () => {
  const ask = await login('GridMember')
  const { id, householdId } = ownPlace().abnormalEntries[0]!
  await expect((await login('AdminMember'))(`DELETE /abnormalhouseholdinfo/${id}`)).rejects.toThrow('403')
  await ask(`DELETE /abnormalhouseholdinfo/${id}`)
  await expect(ask(`DELETE /abnormalhouseholdinfo/${id}`)).rejects.toThrow('404')
  // Deleting removes only the flag; its household can still be read.
  expect(await ask(`GET /mobileterminal/${householdId}`)).not.toEqual([])
})
