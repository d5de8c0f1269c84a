// @vitest-environment node
import { expect, test } from 'vitest'
import type { OpinionRecord } from '../../../src/api/opinion'
import type { ListPage } from '../../../src/api/records'
import { login, ownPlace, send, withPhotos } from '../../testClient'

/**
 * The fields that opinionForm asks for, without pictures. Tests that need photos add them with
 * withPhotos; the others send the form as it stands.
 */
const form = { partiesName: '王', partiesTel: '13800001111', partiesAddress: '3栋', specificContent: '修灯' }
/**
 * The two flags differ on purpose of the comparison: one is true and one false, so an exchange of
 * the two would show. appAppealType is text and gender a number, as the schema demands.
 */
const demand = {
  ...form, gender: 2, appAppealType: '3', anonymousOrNot: true, needFollowUp: false, occurrenceTime: '2024-03-05 09:07:03',
}
/**
 * Three different scores, so that a mix-up of the fields can't pass unseen. A taskInitiationType
 * of 2 is the only one the rating form takes.
 */
const stars = { serviceQualityStars: 5, serviceEfficiencyStars: 4, serviceAttitudeStars: 3, taskInitiationType: 2 }

/**
 * The tests count on login('PartyMember') being this first member; opinionAt tells own opinions
 * from others' by it.
 */
const memberId = () => ownPlace().partyMembers[0]!.userId
/**
 * Finds the first opinion at a stage, the member's own or somebody else's. At stage 30 it skips
 * those already rated, as they would be refused for that reason before anything else could be
 * tested. The seed must hold a match: the `!` only silences the type check.
 */
const opinionAt = (stage: number, isOwn = true) => ownPlace().opinions.find(one =>
  one.taskStatus === stage && (one.userId === memberId()) === isOwn && (stage !== 30 || !one.partyMemberIsEvaluation))!

test('a new opinion is the caller\'s, whomever the request names, and first in the list', async () => {
  const ask = await login('PartyMember')
  // The query names the author of somebody else's opinion. The handler doesn't read it, so the
  // opinion must still turn up in the caller's own list.
  await ask(`POST /publicopiniondemands?UserId=${opinionAt(1, false).userId}`, ...withPhotos(form, { pictureImagePath: 2 }))
  const { data } = await ask<ListPage<OpinionRecord>>('GET /publicopiniondemands/list')
  expect(data[0]).toMatchObject({ ...form, taskStatus: 1, pictureImagePath: { length: 2 }, attachment: [] })
})

test.each(['GridMember', 'PartyMember'] as const)('the demand that a %s takes down is kept as it was sent', async role => {
  const ask = await login(role)
  const { households, grids, opinions } = ownPlace()
  // One household has to serve both roles, so it lies in the first grid and is also assigned to
  // the member.
  const home = households.find(one => one.gridId === grids[0]!.id && one.partyMemberId === memberId())!
  const call = `PATCH /gridmemberlog/${role.toLowerCase()}/${home.id}`
  await ask(call, demand)
  await ask(call, ...withPhotos(demand, { pictureImagePath: 1 }))
  // The later call stands first, because new opinions go to the front. `opinions` was fetched
  // before the calls and still shows them, as the handlers change the array in place.
  expect(opinions.slice(0, 2)).toMatchObject([{ ...demand, pictureImagePath: { length: 1 } }, demand])
})

test('forms are refused from strangers, for strangers, and with an invented phone number', async () => {
  const [member, gridMember] = [await login('PartyMember'), await login('GridMember')]
  const { households, grids, opinions } = ownPlace()
  // Compared at the end: a refused form must not leave an opinion behind.
  const before = opinions.length
  const elsewhere = households.find(one => one.gridId !== grids[0]!.id)!.id
  const community = { name: '社区', tel: '0555-0101', address: '清源路', specificContent: '修路' }

  // The body would pass communityForm, so the status can only come from the lack of a login.
  expect((await send('POST /api/qingchuan/public/publicopiniondemands/resident', community)).status).toBe(402)
  await expect(gridMember('POST /publicopiniondemands', form)).rejects.toThrow('403')
  await expect(gridMember('GET /publicopiniondemands/list')).rejects.toThrow('403')
  await expect(member('POST /publicopiniondemands/gridtaskcenter', form)).rejects.toThrow('403')
  // The text 'null' isn't empty, but its letters fail the pattern for phone numbers.
  await expect(member('POST /publicopiniondemands', { ...form, partiesTel: 'null' })).rejects.toThrow('请修正手机号码')
  await expect(member(`PATCH /gridmemberlog/partymember/${elsewhere}`, demand)).rejects.toThrow('404')
  await expect(gridMember(`PATCH /gridmemberlog/gridmember/${elsewhere}`, demand)).rejects.toThrow('404')
  expect(opinions).toHaveLength(before)
})

test('only its author deletes an opinion, and only while it waits', async () => {
  const ask = await login('PartyMember')
  // Somebody else's opinion is answered like one that doesn't exist, while an own one past its
  // review is found and refused with a reason.
  await expect(ask(`DELETE /publicopiniondemands/${opinionAt(1, false).id}`)).rejects.toThrow('404')
  await expect(ask(`DELETE /publicopiniondemands/${opinionAt(20).id}`)).rejects.toThrow('不能删除')
  // Kept in a constant, since opinionAt(1) would no longer find this opinion after the deletion.
  const call = `DELETE /publicopiniondemands/${opinionAt(1).id}`
  await ask(call)
  await expect(ask(call)).rejects.toThrow('404')
})

test('a finished opinion is rated once, by its author, with one to five stars', async () => {
  const ask = await login('PartyMember')
  const rate = ({ taskCenterId }: OpinionRecord, more = {}) => ask('POST /taskevaluation', { taskCenterId, ...stars, ...more })
  const finished = opinionAt(30)
  // This 404 comes from looking up the task; the handler's own refusals carry other messages.
  await expect(rate(opinionAt(30, false))).rejects.toThrow('404')
  await expect(rate(opinionAt(20))).rejects.toThrow('不能评价')
  await expect(rate(finished, { serviceQualityStars: 6 })).rejects.toThrow('一至五星')
  await expect(rate(finished, { taskInitiationType: 1 })).rejects.toThrow('400')
  // Succeeds only if the refused attempts above have not marked the opinion as rated.
  await rate(finished)
  await expect(rate(finished)).rejects.toThrow('已评价')
  // One commentator: neither the refused attempts nor the second rating were counted.
  expect(await ask(`GET /taskevaluation/${finished.taskCenterId}/partymember`)).toContainEqual({ ...stars, commentatorsNumber: 1 })
})
