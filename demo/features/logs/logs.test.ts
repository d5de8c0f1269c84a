// @vitest-environment node
import { expect, test } from 'vitest'
import type { GridMemberLog, GridMemberWorkLog, PartyMemberWorkLog } from '../../../src/api/logs'
import { keyLabels, keyPersonsOf } from '../../records/work'
import { daysAgo, today } from '../../server/time'
import { allRows, login, ownPlace, withPhotos, type Ask } from '../../testClient'

/**
 * Splits an address such as /list?a=1 at the question mark, because allRows takes path and query
 * separately.
 */
const listed = <Log>(ask: Ask, address: string) => allRows<Log>(ask, ...address.split('?') as [string, string])

/**
 * A complete, valid log to start from. The residentsId -1 stands for the community itself, so no
 * household is needed.
 */
const activity = { residentsId: -1, visitWay: 6, periodOfTime: '2020-03-05T14:30', visitContent: '社区活动/会议' }
/**
 * Each test overrides just the field it is about. The last argument is the number of photos, one
 * by default because a visit without any is refused.
 */
const logVisit = (ask: Ask, changes = {}, photos = 1) =>
  ask('POST /partymemberworklog', ...withPhotos({ ...activity, ...changes }, { visitImagePath: photos }))

test('a month holds its first and its last minute, and a party member reads only the own logs', async () => {
  const author = await login('PartyMember')
  // Two times just inside March and two just outside, one minute from each other at either end.
  const times = ['2020-02-29T23:59', '2020-03-01T00:00', '2020-03-31T23:59', '2020-04-01T00:00']
  for (const periodOfTime of times) await logVisit(author, { periodOfTime })
  const [own, other] = ownPlace().partyMembers.map(one => one.userId)
  const found = async (ask: Ask, query: string) =>
    (await listed<PartyMemberWorkLog>(ask, `/partymemberworklog/list?${query}`)).map(one => one.periodOfTime)

  // Newest first, and with the seconds that the form adds.
  const march = ['2020-03-31T23:59:00', '2020-03-01T00:00:00']
  // The author asks for somebody else's logs and still gets his own: for a party member the UserId
  // in the query is ignored. The end day 2020-04-01 isn't included, which keeps its first minute
  // out.
  expect(await found(author, `UserId=${other}&StartTime=2020-03-01&EndTime=2020-04-01`)).toEqual(march)
  expect(await found(await login('CommunitySecretary'), `UserId=${own}&MonthTime=2020-03`)).toEqual(march)
  // For the secretary the UserId does count, and the other member has no logs in March.
  expect(await found(await login('CommunitySecretary'), `UserId=${other}&MonthTime=2020-03`)).toEqual([])
  expect(await found(await login('CommunitySecretary'), `UserId=${own}&PerformanceAppraisalCycleId=3`)).not.toContain(march[0])
})

test('a visit needs a household in the member\'s care, a way, a time and a photo', async () => {
  const ask = await login('PartyMember')
  const { households, partyMembers, visits } = ownPlace()
  const before = visits.length
  // The first party member of the place is the one who is logged in, so any household with a
  // different partyMemberId is out of reach.
  const foreign = households.find(one => one.partyMemberId !== partyMembers[0]!.userId)!
  await expect(logVisit(ask, { residentsId: foreign.id })).rejects.toThrow('不在您的管理范围内')
  await expect(logVisit(ask, { visitWay: 0 })).rejects.toThrow('请选择走访方式')
  await expect(logVisit(ask, { periodOfTime: '2020-03-05T' })).rejects.toThrow('请将日期时间选择完整')
  // Three days ahead is clearly too late; one day ahead would pass, since the form allows for a
  // phone's calendar. The cut to 16 characters leaves minutes without seconds, as the form
  // demands.
  await expect(logVisit(ask, { periodOfTime: daysAgo(-3).slice(0, 16) })).rejects.toThrow('不能晚于今天')
  await expect(logVisit(ask, {}, 0)).rejects.toThrow('请提交走访图片')
  await expect(logVisit(ask, {}, 5)).rejects.toThrow('最多上传')
  await expect(logVisit(await login('GridMember'))).rejects.toThrow('403')
  // None of the refused attempts may have left a log.
  expect(visits).toHaveLength(before)
})

test('a log is answered once, by a grid member, and deleted only by its author', async () => {
  const [author, reviewer] = [await login('PartyMember'), await login('GridMember')]
  await logVisit(author)
  const { visits } = ownPlace()
  // New logs are put at the front, so the first is the one just posted.
  const log = visits[0]!
  await expect(author(`PATCH /partymemberworklog/reply/${log.id}`, { reply: '很好' })).rejects.toThrow('403')
  await expect(author(`PATCH /partymemberworklog/istrue/${log.id}?IsTrue=true`, {})).rejects.toThrow('403')
  await expect(reviewer(`PATCH /partymemberworklog/reply/${log.id}`, { reply: '' })).rejects.toThrow('请输入回复内容')
  await reviewer(`PATCH /partymemberworklog/reply/${log.id}`, { reply: '收到' })
  // A second answer is refused, and the first one must survive it.
  await expect(reviewer(`PATCH /partymemberworklog/reply/${log.id}`, { reply: '再答' })).rejects.toThrow('已回复')
  expect(log.reply).toBe('收到')

  // Somebody else's log gives a 403, while one already deleted gives a 404.
  const foreign = visits.find(one => one.userId !== log.userId)!
  await expect(author(`DELETE /partymemberworklog/${foreign.id}`)).rejects.toThrow('403')
  await author(`DELETE /partymemberworklog/${log.id}`)
  await expect(author(`DELETE /partymemberworklog/${log.id}`)).rejects.toThrow('404')
})

test('a key person of the own grid is visited from the day of the label on', async () => {
  const ask = await login('GridMember')
  const place = ownPlace()
  const [own, other] = place.grids.map(grid => grid.id) as [number, number]
  const person = keyPersonsOf(place, own)[0]!
  const isKey = (id: number) => place.heldLabels.some(one => one.memberId === id && keyLabels.includes(one.metaId))
  // Somebody from the same grid without any key label, so that the refusal can only be about the
  // label.
  const ordinary = place.households.filter(one => one.gridId === own).flatMap(one => one.members).find(one => !isKey(one.id))!
  // All labels now date from 5 March, 16:00. Only the day counts, so a visit at 08:00 that day is
  // accepted although it is earlier than the label, and one at 23:59 the day before is not.
  for (const label of place.heldLabels) label.createDate = '2020-03-05T16:00:00'
  // Six characters of content are just enough, and unlike a party member's visit this one needs no
  // photo.
  const visit = (familyMemberId: number, periodOfTime = '2020-03-05T08:00') =>
    ask('POST /gridmemberworklog', { familyMemberId, visitWay: 1, periodOfTime, visitContent: '一切都很正常', visitImagePath: [] })

  await expect(visit(person.id, '2020-03-04T23:59')).rejects.toThrow('不能小于添加重点标签的时间')
  await expect(visit(ordinary.id)).rejects.toThrow('不是重点人员')
  // A person of another grid can't even be found, hence the 404 and not the message about key
  // persons.
  await expect(visit(place.households.find(one => one.gridId === other)!.members[0]!.id)).rejects.toThrow('404')
  await visit(person.id)

  const march = (reader: Ask, gridId: number) =>
    listed<GridMemberWorkLog>(reader, `/gridmemberworklog/list?GridId=${gridId}&MonthTime=2020-03`)
  // The grid is stored with the visit, so the secretary finds it under the person's grid and under
  // no other.
  expect(await march(await login('CommunitySecretary'), own)).toMatchObject([{ name: person.name }])
  expect(await march(await login('CommunitySecretary'), other)).toEqual([])
  await expect(march(await login('PartyMember'), own)).rejects.toThrow('403')
})

test('what a resident asks for on a visit becomes an opinion, with its own photos', async () => {
  const ask = await login('GridMember')
  const { households, grids, opinions } = ownPlace()
  const own = households.findLast(one => one.gridId === grids[0]!.id)!
  const form = { partiesName: '王', partiesTel: '1', partiesAddress: '路', visitDate: today(), content: '看望' }
  // The two photo lists differ in length on purpose: two for the visit, and a chosen number for
  // the opinion, so that a mix-up would show.
  const visit = (id: number, isWritePublicOpinion: boolean, specificContent: string, pictureImagePath = 0) => ask(
    `PATCH /gridmemberlog/${id}`,
    ...withPhotos({ ...form, isWritePublicOpinion, specificContent }, { visitPictureImagePath: 2, pictureImagePath }))

  const before = opinions.length
  await expect(visit(households.find(one => one.gridId !== own.gridId)!.id, true, '修灯')).rejects.toThrow('404')
  await expect(visit(own.id, true, '')).rejects.toThrow('请填写民意内容')
  // Without an opinion the empty content is fine, and nothing is added to the opinions.
  await visit(own.id, false, '')
  expect(opinions).toHaveLength(before)
  await visit(own.id, true, '修灯', 3)
  expect(opinions[0]).toMatchObject({ specificContent: '修灯', taskStatus: 1, pictureImagePath: { length: 3 } })
  // Only the two accepted visits were logged, each with its own two photos.
  expect(await listed<GridMemberLog>(ask, `/gridmemberlog/list?residentsId=${own.id}`))
    .toMatchObject([{ visitPicture: { length: 2 } }, { visitPicture: { length: 2 } }])
})
