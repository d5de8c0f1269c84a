// @vitest-environment node
import { expect, test } from 'vitest'
import type { MemberScreeningRow, ResponsibleHouseholdRow, ScreeningTotals } from '../../../src/api/duties'
import type { ListPage } from '../../../src/api/records'
import { today } from '../../server/time'
import { login, ownPlace, send, type Ask } from '../../testClient'

const REPORT = 'POST /householdinspectionrecords'
/**
 * Sends a false name with every household, so that a test can tell whether the server looked up
 * the real one.
 */
const reportOf = (normalAbnormal: boolean, ...ids: unknown[]) => ({
  normalAbnormal,
  abnormalHouseholdInspectionRecordsAddModels: ids.map(residentsId => ({ residentsId, residentsName: '冒名', visitContent: '发烧' })),
})

const branchId = (position: number) => ownPlace().partyBranches[position]!.id
/**
 * The huge page size brings all households at once. `member` is a position among the party
 * members; 0 is the one who logs in.
 */
const householdsOf = (ask: Ask, member = 0) =>
  ask<ListPage<ResponsibleHouseholdRow>>(`GET /residents/list?partyMemberId=${ownPlace().partyMembers[member]!.id}&pageSize=100000`)
const totalsOf = (ask: Ask, branch = 0) => ask<[ScreeningTotals]>(
  `GET /householdinspectionrecords?createDate=${today()}&partyBranchId=${branchId(branch)}`)
const tableOf = <T = ListPage<MemberScreeningRow>>(ask: Ask, more: string, branch = 0) =>
  ask<T>(`GET /householdinspectionrecords/partybranch?dateTime=${today()}&partyBranchId=${branchId(branch)}&${more}`)

test('a report counts once, and names the households as the server knows them', async () => {
  const [member, branch] = [await login('PartyMember'), await login('PartyBranch')]
  const { data: [first, second], count } = await householdsOf(member)
  // Taken before the report, so that the test checks differences and doesn't depend on the seeded
  // numbers.
  const [before] = await totalsOf(branch)

  // Second before first: the order of the entries must survive as well.
  await member(REPORT, reportOf(false, second!.id, first!.id))
  // Differs from the first report in content and is still refused, since what counts is the member
  // and the day.
  await expect(member(REPORT, reportOf(true))).rejects.toThrow('不能重复提交')

  expect(ownPlace().screenings.at(-1)!.abnormalHouseholdInspectionRecordsAddModels.map(one => one.residentsName))
    .toEqual([second!.name, first!.name])
  // One report completes all `count` households of the member, though only two were named. What
  // `...before` supplies must not change.
  expect(await totalsOf(branch)).toEqual([{
    ...before,
    completeVisitPartyMembersNumber: before.completeVisitPartyMembersNumber + 1,
    notCompleteVisitPartyMembersNumber: before.notCompleteVisitPartyMembersNumber - 1,
    completeVisitHouseholdNumber: before.completeVisitHouseholdNumber + count!,
    exceptionalCaseHouseholdNumber: before.exceptionalCaseHouseholdNumber + 2,
  }])
  // An empty `isComplete` means no filter, so the three counts are all members, those who have
  // reported and those who haven't.
  const counts = await Promise.all(['', 'true', 'false'].map(async it => (await tableOf(branch, `isComplete=${it}`)).count))
  expect(counts).toEqual([
    before.partyMembersNumber, before.completeVisitPartyMembersNumber + 1, before.notCompleteVisitPartyMembersNumber - 1,
  ])
})

test.each<[string, (own: unknown, other: unknown) => object, string]>([
  ['all is well, and yet a household', own => reportOf(true, own), '全部正常'],
  ['something is wrong, but nowhere', () => reportOf(false), '请选择'],
  ['a household twice', own => reportOf(false, own, own), '同一住户'],
  ['somebody else\'s household', (own, other) => reportOf(false, own, other), '404'],
  ['no list', () => ({ normalAbnormal: true }), '不能为空'],
])('a report is refused: %s', async (_, report, refusal) => {
  const member = await login('PartyMember')
  const { data: [own] } = await householdsOf(member)
  // A household without any party member is surely not the caller's own.
  const other = ownPlace().households.find(one => !one.partyMemberId)!
  await expect(member(REPORT, report(own!.id, other.id))).rejects.toThrow(refusal)
  // A refused report must leave no trace, even if one of its households was in order.
  expect(await member('GET /householdinspectionrecords/isinspection')).toBe(false)
})

test('members and branches keep to what is theirs', async () => {
  const [member, branch] = [await login('PartyMember'), await login('PartyBranch')]
  // Position 1 is another member or branch than the one logged in; the remaining calls use a role
  // that the route doesn't admit.
  for (const call of [
    () => householdsOf(member, 1), () => totalsOf(member), () => tableOf(member, ''), () => branch(REPORT, reportOf(true)),
    () => totalsOf(branch, 1), () => tableOf(branch, 'isExportFilePath=true', 1),
  ]) await expect(call()).rejects.toThrow('403')
})

test('an export holds every row, no formula, and has a name that can\'t be guessed', async () => {
  const branch = await login('PartyBranch')
  // The first five begin with characters that a spreadsheet may read as a formula. The last has
  // its quote and equals sign further in, so it needs only a doubled quote and no apostrophe.
  const names = ['=1+1', '+1', '-1', '@A1', '\t=1', 'a",=1']
  names.forEach((name, i) => { ownPlace().partyMembers[i]!.name = name })
  const exported = async () => (await tableOf<{ filePath: string }>(branch, 'isExportFilePath=true')).filePath

  const path = await exported()
  expect(await exported()).not.toBe(path)
  // The last part of the path is enough to fetch the file. The header line is skipped.
  const [, ...lines] = (await (await send(`GET /image/x/${path.split('/').pop()}`)).text()).trim().split('\r\n')
  expect(lines).toHaveLength((await totalsOf(branch))[0].partyMembersNumber)
  // Cuts off both numbers and the state, where the dot stands for the one character in which done
  // and not done differ, and leaves the quoted name.
  expect(lines.slice(0, names.length).map(line => line.replace(/,\d+,\d+,".完成"$/, '')))
    .toEqual([`"'=1+1"`, `"'+1"`, `"'-1"`, `"'@A1"`, `"'\t=1"`, `"a"",=1"`])
})
