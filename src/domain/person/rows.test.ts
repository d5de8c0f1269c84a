/*
 * Pins the labels, values and order of the rows that `rowsOf` gives for a sample person, by role
 * and edition, and those of `removedRowsOf` for a removed one. The records are built on `person`,
 * and the rows are flattened to strings before they are compared.
 */
import { expect, test } from 'vitest'
import type { FamilyMemberRecord } from '@/api/household'
import type { RoleTag } from '@/api/session'
import type { Edition } from '@/units/edition'
import { removedRowsOf, rowsOf } from './rows'

const person = (more: Partial<FamilyMemberRecord> = {}): FamilyMemberRecord => ({ id: 1, name: '王秀兰', ...more })

/**
 * The codes are picked for their edge cases: `educationLevel` 0 brings out the edition's word for
 * unset, `residentialType` 10 the row for the flow region, and the empty `workUnits` and
 * `position` fall back to 无.
 */
const known = person({
  idNumber: '990102195607160020', age: 70, gender: 2, birthday: '1956-07-16T00:00:00', national: '汉族', address: '清源路1号',
  tel: '15400000001', placeOfDomicile: '清源路1号', placeOfDomicileStatus: 1, residentialType: 10, newLiveType: 11,
  educationLevel: 0, maritalStatus: 3, politicalStatus: 2, workUnits: '', position: '', province: '外省', flowRegion: '开发区',
  comment: '听力不好', temperatureDetection: 0, lastUpdateTime: '2024-03-05T08:09:10.123',
})

/**
 * Only label and value are compared; `isPhone` is dropped here.
 */
const seenBy = (role: RoleTag, edition: Edition, member = known) =>
  rowsOf(member, { role, edition, community: '桃园小区' }).map(({ label, value }) => `${label} ${value}`)

test('staff sees all of a person, a party member what a visit needs', () => {
  expect(seenBy('GridMember', 'v4')).toEqual([
    '身份证号 990102195607160020', '年龄 70', '生日 1956-07-16', '民族 汉族', '当前生活所在地址 清源路1号', '居住类型 流出',
    '联系电话 15400000001', '户籍所在地 清源路1号', '户籍状态 本社区', '文化程度 空', '婚姻状况 丧偶', '政治面貌 党员',
    '工作单位 无', '职务 无', '流动地区 开发区', '备注 听力不好', '中高地区返回 不明确',
  ])
  // In v2 居住类型 is read from `newLiveType` (11), while `residentialType` 10 moves to 居住状态. The
  // missing city adds nothing when the region is joined, which gives 外省开发区.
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
  // `residentialType` 11 swaps the flow region for 居住时间, cut to the ten characters of the date.
  const hidden = person({ idNumber: '', residentialType: 11, liveDate: '2023-05-01T00:00:00' })
  expect(seenBy('GridMember', 'v3', hidden)).toContain('居住时间 2023-05-01')
  expect(seenBy('GridMember', 'v3', hidden).join()).not.toContain('身份证号')
  expect(seenBy('CommunitySecretary', 'v3', hidden)).toContain('身份证号 无')
})

test('a removed person is told in the register\'s own words, and an unknown gender is not guessed', () => {
  // An empty number keeps its row, as only undefined drops it. Age 0 is falsy and reads 无, while
  // education 0 and the unlisted marital code 9 both end as 暂无.
  const rows = removedRowsOf({ ...known, idNumber: '', gender: 0, age: 0, placeOfDomicileStatus: 4, maritalStatus: 9 }, 'v1')
  expect(rows.map(({ label, value }) => `${label} ${value}`)).toEqual([
    '姓名 王秀兰', '身份证号 无', '性别 无', '年龄 无', '生日 1956-07-16', '民族 汉族', '当前生活所在地址 清源路1号', '居住类型 流出',
    '联系电话 15400000001', '户籍所在地 清源路1号', '户籍状态 其他省', '文化程度 暂无', '婚姻状况 暂无', '政治面貌 党员',
    '工作单位 无', '职务 无', '流动地区 开发区', '备注 听力不好',
  ])
})
