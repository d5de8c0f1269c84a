import { expect, test } from 'vitest'
import type { FamilyMemberRecord } from '@/api/household'
import type { RoleTag } from '@/api/session'
import type { Edition } from '@/codes/edition'
import { headFirst, isCheckDue, relationOf, rowsOf } from './members'

const person = (more: Partial<FamilyMemberRecord> = {}): FamilyMemberRecord => ({ id: 1, name: '王秀兰', ...more })

const known = person({
  idNumber: '990102195607160020', age: 70, gender: 2, birthday: '1956-07-16T00:00:00', national: '汉族', address: '清源路1号',
  tel: '15400000001', placeOfDomicile: '清源路1号', placeOfDomicileStatus: 1, residentialType: 10, newLiveType: 11,
  educationLevel: 0, maritalStatus: 3, politicalStatus: 2, workUnits: '', position: '', province: '外省', flowRegion: '开发区',
  comment: '听力不好', temperatureDetection: 0, lastUpdateTime: '2024-03-05T08:09:10.123',
})

const seenBy = (role: RoleTag, edition: Edition, member = known) =>
  rowsOf(member, { role, edition, community: '桃园小区' }).map(({ label, value }) => `${label} ${value}`)

test('staff sees all of a person, a party member what a visit needs', () => {
  expect(seenBy('GridMember', 'v4')).toEqual([
    '身份证号 990102195607160020', '年龄 70', '生日 1956-07-16', '民族 汉族', '当前生活所在地址 清源路1号', '居住类型 流出',
    '联系电话 15400000001', '户籍所在地 清源路1号', '户籍状态 本社区', '文化程度 空', '婚姻状况 丧偶', '政治面貌 党员',
    '工作单位 无', '职务 无', '流动地区 开发区', '备注 听力不好', '中高地区返回 不明确',
  ])
  expect(seenBy('AdminMember', 'v2')).toEqual([
    '身份证号 990102195607160020', '年龄 70', '性别 女', '生日年月 1956-07-16', '民族 汉族', '所在居民小区 桃园小区',
    '居住地址 清源路1号', '居住类型 自住非常住（空置）', '联系电话 15400000001', '户籍地址 清源路1号', '文化程度 无', '政治面貌 党员',
    '工作单位 无', '职务 无', '流动地区 外省开发区', '居住状态 流出', '备注 听力不好', '更新时间 2024-03-05 08:09:10',
  ])
  expect(seenBy('PartyMember', 'v1')).toEqual([
    '年龄 70', '生日 1956-07-16', '民族 汉族', '当前生活所在地址 清源路1号', '居住类型 流出', '联系电话 15400000001', '文化程度 空',
    '流动地区 开发区', '备注 听力不好',
  ])
  expect(seenBy('PartyMember', 'v2')).toEqual([
    '年龄 70', '生日年月 1956-07-16', '民族 汉族', '居住地址 清源路1号', '居住类型 自住非常住（空置）', '联系电话 15400000001',
    '文化程度 无', '流动地区 外省开发区', '居住状态 流出', '备注 听力不好', '更新时间 2024-03-05 08:09:10',
  ])
})

test('an identity number that a grid member may not see has no row; staff reads that there is none', () => {
  const hidden = person({ idNumber: '', residentialType: 11, liveDate: '2023-05-01T00:00:00' })
  expect(seenBy('GridMember', 'v3', hidden)).toContain('居住时间 2023-05-01')
  expect(seenBy('GridMember', 'v3', hidden).join()).not.toContain('身份证号')
  expect(seenBy('CommunitySecretary', 'v3', hidden)).toContain('身份证号 无')
})

test.each([
  [[2, 1, 4], [1, 2, 4]],
  [[2, 4], [2, 4]],
  [[1, 2, 1], [1, 1, 2]],
])('of a household noted as %j nobody is missing, and the head comes first', (noted, shown) => {
  const members = noted.map((relationshipToFamilyHead, id) => person({ id, relationshipToFamilyHead }))
  expect(headFirst(members).map(one => one.relationshipToFamilyHead)).toEqual(shown)
  expect(headFirst(members)[0]).toBe(members[noted.lastIndexOf(1)] ?? members[0])
})

test.each([
  [4, '户主的儿子', '儿子'],
  [0, '与户主关系未知', '空'],
  [99, '与户主有其他关系', '其他'],
  [97, '', ''],
])('relation %i reads "%s", and "%s" without identity numbers', (relationshipToFamilyHead, withNumbers, without) => {
  const household = (number: string) => [
    person({ idNumber: number, relationshipToFamilyHead: 1 }), person({ id: 2, relationshipToFamilyHead, logicFamilyId: number }),
  ]
  const relations = (number: string) => household(number).map(one => relationOf(one, household(number), 'v1'))
  expect(relations('990102195607160020')).toEqual(['户主', withNumbers])
  expect(relations('')).toEqual(['户主', without])
})

test.each([
  [undefined, '2024-03-01T00:00:00', true],
  ['2024-03-15T10:00:00', '2024-03-31T23:59:59', false],
  ['2024-03-15T10:00:00', '2024-04-01T00:00:00', true],
  ['2023-12-15T10:00:00', '2024-01-01T00:00:00', true],
  ['unreadable', '2024-01-01T00:00:00', false],
])('data looked at on %s is to be checked on %s: %s', (last, now, isDue) => {
  expect(isCheckDue(last, new Date(now).getTime())).toBe(isDue)
})
