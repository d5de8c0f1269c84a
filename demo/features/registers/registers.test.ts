// @vitest-environment node
import { expect, test } from 'vitest'
import type { ListPage } from '../../../src/api/records'
import type { BindingCandidate, QrCodeRecord, RemovedPersonRecord, ResidentRegistration } from '../../../src/api/registers'
import { login, ownPlace, send } from '../../testClient'

/**
 * login('GridMember') gives somebody else, so this one's grid serves as the foreign grid in the
 * tests below.
 */
const otherGridMember = () => ownPlace().gridMembers[1]!

// The calls carry no body, and their ids needn't exist: the role has to be refused before either
// is looked at.
test.each([
  'GET /storesmember/list', 'GET /storesmember/details?id=501', 'DELETE /storesmember/501',
  'GET /removemember/list', 'DELETE /removemember/30001', 'PATCH /removemember/30001',
  'GET /residentregistration/notregistered', 'DELETE /residentregistration?userId=90001',
  'PATCH /residentregistration/ignore?id=701', 'GET /residentregistration/similar/701',
  'GET /residentregistration/similar?BindUserType=1', 'PATCH /residentregistration/binding',
  'POST /qrcodeinfo', 'PATCH /qrcodeinfo/1',
])('%s is for grid members only', async call => {
  await expect((await login('CommunitySecretary'))(call)).rejects.toThrow('403')
})

test('shops and removed persons of another grid don\'t exist', async () => {
  const ask = await login('GridMember')
  const store = ownPlace().stores.find(one => one.gridId === otherGridMember().gridId)!
  // Relies on the seed, where the last removed person comes from a grid that isn't the caller's.
  const person = ownPlace().removedMembers.at(-1)!
  const calls = [
    `GET /storesmember/details?id=${store.id}`, `DELETE /storesmember/${store.id}`,
    `DELETE /removemember/${person.id}`, `PATCH /removemember/${person.id}`,
  ]
  // A 404 and not a 403, so that the answer doesn't tell whether the record exists elsewhere.
  for (const call of calls) await expect(ask(call)).rejects.toThrow('404')
  // Both counts are those of the seed for the caller's own grid; they change with the seed.
  expect(await ask('GET /storesmember/list')).toMatchObject({ count: 23 })
  expect(await ask('GET /removemember/list')).toMatchObject({ count: 12 })
})

test('access is given to the community\'s grid members only, and to all of those named or to none', async () => {
  const ask = await login('CommunitySecretary')
  // The valid account comes first on purpose. If access were given while the list is still being
  // checked, the first would already have it when the second, a party member, is refused.
  const ids = [otherGridMember().userId, ownPlace().partyMembers[0]!.userId]
  await expect(ask('PATCH /gridmemberpermissions/authorization', { ids, accessTime: 1 })).rejects.toThrow('404')
  expect(ownPlace().accessEnds.size).toBe(0)
})

test('the last person of a household brings it back, once and as they were', async () => {
  const ask = await login('GridMember')
  // With a single member the removal leaves the household empty, and it must still be there to
  // take the person back.
  const household = ownPlace().households.find(one => one.members.length === 1)!
  const before = await ask(`GET /mobileterminal/${household.id}`)
  // Read before the removal, after which the household has no first member.
  const { id } = household.members[0]!
  await ask(`DELETE /family/member/${id}`, { removeType: 2, removeReason: '迁出' })
  const { data } = await ask<ListPage<RemovedPersonRecord>>('GET /removemember/list')
  // The person removed last is listed first. The idNumber is blank because this caller isn't shown
  // it, not because it was lost.
  expect(data[0]).toMatchObject({ id, idNumber: '', gridName: '晴川第一网格', operationName: '林晓燕' })

  await ask(`PATCH /removemember/${id}`)
  // The first restoration took the person out of the register, so there is nothing left to
  // restore.
  await expect(ask(`PATCH /removemember/${id}`)).rejects.toThrow('404')
  // Equality with the earlier answer also shows that no detail of the removal has stuck to the
  // person.
  expect(await ask(`GET /mobileterminal/${household.id}`)).toEqual(before)
})

test('a registration is bound once, to a known person who is still free', async () => {
  const ask = await login('GridMember')
  const waiting = async () => (await ask<ListPage<ResidentRegistration>>('GET /residentregistration/notregistered?pageSzie=99')).data
  const bind = (id: number, bindUserId: number, bindUserType = 1) =>
    ask('PATCH /residentregistration/binding', { id, bindUserId, bindUserType })
  const before = await waiting()
  // The test needs two waiting registrations, and two candidates for the first of them.
  const [first, second] = before as [ResidentRegistration, ResidentRegistration]
  const [one, other] = await ask<[BindingCandidate, BindingCandidate]>(`GET /residentregistration/similar/${first.id}`)
  const stranger = ownPlace().households.find(({ gridId }) => gridId === otherGridMember().gridId)!.members[0]!
  // The exact list of keys guards against more personal data slipping into the answer.
  expect(Object.keys(one).sort()).toEqual(['address', 'bindUserType', 'id', 'name', 'tel'])

  // A resident of another grid can't be bound, even with an id that exists.
  await expect(bind(first.id, stranger.id)).rejects.toThrow('不存在')
  // The same id under the other bindUserType is not found: the type decides where the id is looked
  // up.
  await expect(bind(first.id, one.id, 2)).rejects.toThrow('不存在')
  await bind(first.id, one.id)
  // Two rules are tested in turn: a bound registration takes no second person, and a bound person
  // takes no second registration.
  await expect(bind(first.id, other.id)).rejects.toThrow('已绑定')
  await expect(bind(second.id, one.id)).rejects.toThrow('已绑定其他账号')
  // Only the first has left the list. The second still waits, as its refused binding changed
  // nothing.
  expect(await waiting()).toEqual(before.slice(1))
})

test('a code belongs to a party member\'s account, and can be looked up without a login', async () => {
  const ask = await login('GridMember')
  const member = ownPlace().partyMembers[3]!
  const entry = { partyMemberId: member.userId, tel: '0555-0199', address: '桃园巷' }
  // Sends the id of the member's row in place of the account's, which must not be accepted.
  await expect(ask('POST /qrcodeinfo', { ...entry, partyMemberId: member.id })).rejects.toThrow('404')
  // A blank counts as empty.
  await expect(ask('PATCH /qrcodeinfo/1', { ...entry, address: ' ' })).rejects.toThrow('请填写地址')
  await ask('POST /qrcodeinfo', entry)

  // Read by another role than the one that wrote it; the new code is the first in the list.
  const { data: [code] } = await (await login('CommunitySecretary'))<ListPage<QrCodeRecord>>('GET /qrcodeinfo/list')
  expect(code).toMatchObject({ partyMemberName: member.name, tel: entry.tel })
  // Uses `send` without a login, as somebody who scans the code would.
  const lookUp = async (number?: string) =>
    (await send(`GET /api/qingchuan/public/qrcodeinfo/serialnumber?serialNumber=${number}`)).json()
  // The public answer is the very record that staff sees in the list.
  expect(await lookUp(code!.serialNumber)).toEqual(code)
  expect(await lookUp('unknown')).toEqual({})
})
