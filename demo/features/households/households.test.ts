// @vitest-environment node
import { expect, test } from 'vitest'
import type {
  FamilyMemberRecord, FormControl, HeldMetaContent, HouseholdCounts, HouseholdRow, MemberMeta, VacantHouseRow,
} from '../../../src/api/household'
import type { GridMemberRecord } from '../../../src/api/organisation'
import type { ListPage } from '../../../src/api/records'
import { login, type Ask } from '../../testClient'
import { createWorld } from '../../world'

/**
 * The page is big enough to hold every household, so tests can compare whole lists.
 */
const listed = (ask: Ask, query = '') => ask<ListPage<HouseholdRow>>(`GET /mobileterminal/list?PageSize=10000&${query}`)
const peopleOf = (ask: Ask, id: number) => ask<FamilyMemberRecord[]>(`GET /mobileterminal/${id}`)
const ownGrid = async (ask: Ask) =>
  (await ask<ListPage<GridMemberRecord>>('GET /gridmember/list')).data.find(one => one.name === '林晓燕')!.gridId

/**
 * Gender and birthday are left out, as the server takes them from `idNumber`.
 */
const newPerson = {
  name: '王小明', idNumber: '990102199003070018', address: '清源路1号', tel: '15400000001', national: '汉族',
  placeOfDomicile: '清源路1号', residentialType: 1, relationshipToFamilyHead: 1,
}

test('the seeded people are plausible, and use every code', () => {
  const place = createWorld().places.get('/qingchuan')!
  const members = place.households.flatMap(one => one.members)
  for (const { idNumber, gender, birthday } of members.filter(one => one.idNumber)) {
    const digits = Array.from(idNumber!, one => one === 'X' ? 10 : Number(one))
    // Each digit weighs a power of two, from 2^17 down to 1, and the sum has to leave 1 when
    // divided by 11. An X stands for 10.
    expect(digits.reduce((sum, digit, i) => sum + digit * 2 ** (17 - i), 0) % 11).toBe(1)
    // Digits 7 to 14 are the day of birth, and the 17th is odd for gender 1 and even for 2.
    expect([idNumber!.slice(6, 14), digits[16]! % 2]).toEqual([birthday!.slice(0, 10).replaceAll('-', ''), gender! % 2])
  }

  const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i)
  const codes = {
    relationshipToFamilyHead: [...range(0, 38), ...range(96, 99)],
    educationLevel: range(0, 11),
    maritalStatus: range(0, 5),
    politicalStatus: range(0, 2),
    placeOfDomicileStatus: range(0, 4),
    residentialType: [1, 10, 11, 12],
    newLiveType: range(0, 11),
    temperatureDetection: range(0, 2),
  }
  for (const [field, all] of Object.entries(codes)) {
    // Equal lists mean that no code is missing and none is made up. The comparison function is
    // needed, since a plain sort would put 10 before 2.
    expect([...new Set(members.map(one => one[field as keyof typeof codes]!))].sort((a, b) => a - b), field).toEqual(all)
  }
  // Having exactly one head is not a rule of the data: households with none and with two have to
  // occur too.
  const heads = place.households.map(one => one.members.filter(member => member.relationshipToFamilyHead === 1).length)
  expect(new Set(heads)).toEqual(new Set([0, 1, 2]))
  expect(members.some(one => !one.address)).toBe(true)
})

test('a household is registered, grows, is corrected and is gone with its last person', async () => {
  const ask = await login('GridMember')
  const before = await listed(ask)
  await ask(`POST /family?gridId=${await ownGrid(ask)}`, { ...newPerson, familyMembers: [] })

  // The newest household heads the list, so the first row is the one just registered.
  const { data: [row], count } = await listed(ask)
  expect(count).toBe(before.count! + 1)
  expect(row).toMatchObject({ name: '王小明', gender: 1, communityName: '晴川社区', gridName: before.data[0]!.gridName })
  const home = row!.residentsId

  await ask(`POST /family/${home}/member`, { ...newPerson, name: '李梅', idNumber: '990102199205060020', relationshipToFamilyHead: 2 })
  const [head, wife] = await peopleOf(ask, home)
  // Gender and birthday weren't sent: 19920506 in the number gives the birthday, and the even 17th
  // digit gives gender 2.
  expect(wife).toMatchObject({ name: '李梅', gender: 2, birthday: '1992-05-06T00:00:00', familyId: home })

  // whatever the form sends back besides its own fields is not taken over
  await ask(`PUT /mobileterminal/member/${head!.id}`, { ...head, name: '王晓明', id: 1, age: 7, gridId: 1, familyId: 1 })
  // Found under the corrected name, in the same household and with the old age, so the `familyId`
  // of 1 and the `age` of 7 had no effect.
  expect((await listed(ask, `Name=${encodeURIComponent('王晓明')}`)).data).toMatchObject([{ residentsId: home, age: row!.age }])

  const removal = { removeType: 2, removeReason: '搬走' }
  await expect(ask(`DELETE /family/member/${wife!.id}`, { ...removal, removeReason: '' })).rejects.toThrow('400')
  // The head can't go while the wife is still there, which is why the loop below removes her
  // first.
  await expect(ask(`DELETE /family/member/${head!.id}`, removal)).rejects.toThrow('不能移除户主')
  for (const one of [wife, head]) await ask(`DELETE /family/member/${one!.id}`, removal)
  expect(await peopleOf(ask, home)).toEqual([])
  expect(await listed(ask)).toEqual(before)
})

test('a grid member sees identity numbers from the grant to its end, and never wipes one that was hidden', async () => {
  const [ask, admin] = [await login('GridMember'), await login('AdminMember')]
  const [home] = (await listed(admin)).data
  const known = await peopleOf(admin, home!.id)
  const grid = await ask<ListPage<{ gridMemberId: number; gridMemberName: string; remainingTime: number }>>(
    'GET /gridmemberpermissions')
  const ids = [grid.data.find(one => one.gridMemberName === '林晓燕')!.gridMemberId]
  const numbers = async () => (await peopleOf(ask, home!.id)).map(one => one.idNumber)
  const hidden = known.map(() => '')
  const shown = known.map(one => one.idNumber)

  expect(await numbers()).toEqual(hidden)
  expect((await peopleOf(ask, home!.id)).some(one => one.logicFamilyId)).toBe(false)
  expect((await listed(ask, 'IdNumber=9901')).count).toBe(0) // no guessing part by part
  // The whole number does find its household, even for a caller who can't see it.
  expect((await listed(ask, `IdNumber=${home!.idNumber}`)).count).toBe(1)

  const [member] = await peopleOf(ask, home!.id)
  // This sends the hidden number back as empty text; the check after the grant shows that the
  // stored one survived.
  await ask(`PUT /mobileterminal/member/${member!.id}`, { ...member, tel: '15400000009' })

  await expect(ask('PATCH /gridmemberpermissions/authorization', { ids, accessTime: 8 })).rejects.toThrow('403')
  for (const accessTime of [0, 2, -1, 1e9, null]) {
    await expect(admin('PATCH /gridmemberpermissions/authorization', { ids, accessTime })).rejects.toThrow('授权时长')
  }
  expect(await numbers()).toEqual(hidden)
  await admin('PATCH /gridmemberpermissions/authorization', { ids, accessTime: 1 })
  expect(await numbers()).toEqual(shown)
  await admin('PATCH /gridmemberpermissions/additional', { ids: [...ids, ...ids], accessTime: 4 }) // named twice, added once
  // 1 hour and 4 more make 300 minutes; with the second mention counted it would be 540. Minutes
  // are rounded up, so the moments passed since the grant don't turn it into 299.
  expect((await ask<typeof grid>('GET /gridmemberpermissions')).data[0]).toMatchObject({ remainingTime: 300 })
  await admin('PATCH /gridmemberpermissions/ban', { ids })
  expect(await numbers()).toEqual(hidden)
})

test('everybody keeps to their own households and rights', async () => {
  const [grid, party, admin] = [await login('GridMember'), await login('PartyMember'), await login('AdminMember')]
  const everywhere = (await listed(admin)).data
  const [own, cared] = [(await listed(grid)).data, (await listed(party)).data]
  expect([everywhere.length, own.length]).toEqual([180, 120])
  expect(cared.length).toBeGreaterThan(20)
  expect(cared.every(one => one.partyMemberName === '赵国强' && !one.idNumber)).toBe(true)

  const visited = await party<number[]>('GET /mobileterminal/visited')
  const waiting = (await listed(party, 'IsNotVisit=true')).data.map(one => one.id)
  // Visited and waiting together give each cared-for household exactly once. The plain sort goes
  // by text, which does no harm as both sides use it.
  expect([...visited, ...waiting].sort()).toEqual(cared.map(one => one.id).sort())

  const other = everywhere.find(one => !own.some(mine => mine.id === one.id))!
  const [stranger] = await peopleOf(admin, other.id)
  const [neighbour] = await peopleOf(party, cared[0]!.id)
  const [resident] = await peopleOf(grid, own[0]!.id)
  const branch = await login('PartyBranch')
  // Reading a household outside one's grid gives an empty list, while the changes below are
  // refused.
  expect(await peopleOf(grid, other.id)).toEqual([])
  // Each entry pairs a caller with a call beyond their reach, be it somebody else's household or
  // an action that their role lacks even on a household they care for.
  const refused: [Ask, string, object?][] = [
    [grid, `PUT /mobileterminal/member/${stranger!.id}`, { tel: '1' }],
    [grid, `DELETE /family/member/${stranger!.id}`, { removeType: 1, removeReason: '误删' }],
    [grid, `GET /mobileterminal/metas?Id=${stranger!.id}`],
    [grid, 'POST /family?gridId=null', newPerson],
    [grid, `POST /family/${other.id}/member`, newPerson],
    [party, `DELETE /family/member/${neighbour!.id}`, { removeType: 1, removeReason: '误删' }],
    [party, `POST /family/${cared[0]!.id}/member`, newPerson],
    [admin, `PUT /mobileterminal/member/${stranger!.id}`, { tel: '1' }],
    [grid, `PUT /mobileterminal/member/${resident!.id}`, { idNumber: newPerson.idNumber }], // hers is hidden
    [branch, 'GET /mobileterminal/list'],
    [branch, 'GET /vacanthousing/list'],
  ]
  // Accepts 400, 403 or 404, as the refusal depends on which check fails first.
  for (const [ask, call, body] of refused) await expect(ask(call, body), call).rejects.toThrow(/^40[034] /)

  // The name is dropped without an error: a party member may change the phone number but not the
  // name.
  await party(`PUT /mobileterminal/member/${neighbour!.id}`, { tel: '15400000002', name: '不该改' })
  expect((await peopleOf(party, cared[0]!.id))[0]).toMatchObject({ tel: '15400000002', name: neighbour!.name })
})

test('bodies of the wrong form are refused with a reason, and change nothing', async () => {
  const [ask, admin] = [await login('GridMember'), await login('AdminMember')]
  const before = await listed(ask)
  const home = before.data[0]!.id
  const people = await peopleOf(ask, home)
  const person = people[0]!.id
  // The array of 18 ones has the length of an identity number without being text, and the bad
  // `tel` of the new household sits in a nested family member, so checks have to reach that deep.
  const wrong: [Ask, string, unknown][] = [
    [ask, `PUT /mobileterminal/member/${person}`, { address: null }],
    [ask, `PUT /mobileterminal/member/${person}`, { tel: '15400000003', name: 5 }],
    [ask, `PUT /mobileterminal/member/${person}`, { educationLevel: {} }],
    [ask, `POST /family?gridId=${await ownGrid(ask)}`, { ...newPerson, familyMembers: [{ ...newPerson, tel: [] }] }],
    [ask, `POST /family/${home}/member`, { ...newPerson, idNumber: Array(18).fill('1') }],
    [ask, `DELETE /family/member/${people.at(-1)!.id}`, { removeType: 3, removeReason: '搬走' }],
    [ask, `POST /familymember/${person}/metas`, { metaId: 21 }],
    [ask, 'PUT /familymember/familymembermetaaccessoryfield', { id: person, metaId: 21, param: null }],
    [admin, 'PATCH /gridmemberpermissions/ban', { ids: 7 }],
    [admin, 'PATCH /gridmemberrecord/1', { isAgreed: 'yes' }],
  ]
  for (const [caller, call, body] of wrong) {
    // Every call is also tried with null and with no body, so ten entries make thirty refusals.
    for (const sent of [body, null, undefined]) await expect(caller(call, sent), call).rejects.toThrow(/^400 {"message":".+"}/)
  }
  expect([await listed(ask), await peopleOf(ask, home)]).toEqual([before, people])
})

test('labels of every kind of field are given, changed and taken back', async () => {
  const [ask, party] = [await login('GridMember'), await login('PartyMember')]
  const groups = (await ask<ListPage<{ id: number }>>('GET /metagroup/list')).data
  const metas = await Promise.all(groups.map(({ id }) =>
    ask<ListPage<{ id: number; name: string }>>(`GET /meta/list?MetaGroupId=${id}`)))
  const labels = metas.flatMap(one => one.data)
  const forms = await Promise.all(labels.map(({ id }) => ask<FormControl[]>(`GET /metacontrols/${id}`)))
  // The labels' forms use seven kinds of input between them, so this fails if one drops out of the
  // seed.
  expect(new Set(forms.flat().map(one => one.inputType)).size).toBe(7)

  const home = (await listed(party)).data[0]!.id
  const person = (await peopleOf(party, home))[0]!.id
  const held = async () => (await ask<MemberMeta[]>(`GET /mobileterminal/metas?Id=${person}`))[0]!.metas
  // Clears what this person already holds, so that the checks below see only the label under test.
  for (const { metaId } of await held()) await ask(`DELETE /familymember/${person}/${metaId}`)

  const metaId = String(labels.find(one => one.name === '独居老人')!.id)
  const entry = { metaId, comment: '每周一次', param: { contact: '李梅', needs: '1,3', unknown: 'x' } }
  // `contact` is required; had the refused call stored the label anyway, the next one would fail
  // as a duplicate.
  await expect(party(`POST /familymember/${person}/metas`, [{ ...entry, param: {} }])).rejects.toThrow('紧急联系人为必填项')
  await party(`POST /familymember/${person}/metas`, [entry])
  await expect(party(`POST /familymember/${person}/metas`, [entry])).rejects.toThrow('该人员已有此标签')
  expect(await held()).toEqual([{ metaId: Number(metaId), metaName: '独居老人' }])

  await ask('PUT /familymember/familymembermetaaccessoryfield', { ...entry, id: String(person), comment: '', param: { contact: '张强' } })
  const content = await ask<HeldMetaContent>(`GET /familymember/${person}/${metaId}`)
  // The operator is still the party member who gave the label, not the grid member who changed it.
  expect(content).toMatchObject({ comment: '', operator: '赵国强' })
  // The new `param` replaces the old one whole: `needs` isn't sent again and comes back empty, and
  // the `unknown` key shows up nowhere.
  expect(content.formControlsStyleInfoModels.map(one => one.value)).toEqual(['张强', '', '', ''])

  // Giving a label doesn't include the right to take it back, not even one's own.
  await expect(party(`DELETE /familymember/${person}/${metaId}`)).rejects.toThrow('403')
  await ask(`DELETE /familymember/${person}/${metaId}`)
  expect(await held()).toEqual([])
})

test('totals follow the search, and count who shares an identity number', async () => {
  const admin = await login('AdminMember')
  const all = await admin<HouseholdCounts>('GET /mobileterminal/household/count')
  expect(all).toMatchObject({ residentsCount: 180, idCardRepeatCount: 4 })
  const name = encodeURIComponent('王')
  // The expected number comes from the list under the same search, so the test needs no fixed
  // count.
  expect((await admin<HouseholdCounts>(`GET /mobileterminal/household/count?Name=${name}`)).residentsCount)
    .toBe((await listed(admin, `Name=${name}`)).count)
  const houses = await admin<ListPage<VacantHouseRow>>('GET /vacanthousing/list?Page=3&PageSize=10')
  // With 23 vacant houses at 10 a page, the third page holds the 3 that are left.
  expect([houses.data.length, houses.count]).toEqual([3, 23])
})
