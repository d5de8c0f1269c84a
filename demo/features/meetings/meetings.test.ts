// @vitest-environment node
import { expect, test } from 'vitest'
import type { ListPage } from '../../../src/api/records'
import type { CallForResults, TaskLogEntry, TaskRecord, TaskResultRecord } from '../../../src/api/taskcenter'
import { allRows, login, ownPlace, withPhotos, type Ask } from '../../testClient'

/**
 * Looks at the tasks as they are when called. Once a meeting has been arranged or closed its
 * status differs, and the same call no longer finds it.
 */
const meetingAt = (taskStatus: number, nthBranch = 0) => ownPlace().tasks
  .find(task => task.partyBranchId === ownPlace().partyBranches[nthBranch]!.id && task.taskStatus === taskStatus)!
const membersOf = (nthBranch: number) =>
  ownPlace().partyMembers.filter(one => one.partyBranchId === ownPlace().partyBranches[nthBranch]!.id).map(one => one.userId)
const listed = (ask: Ask, list: string, query = '') => allRows<TaskRecord>(ask, `/taskcenter/list/${list}`, query)

/**
 * Built anew on each call, because the ids come from the place. It invites the first three members
 * of the first branch.
 */
const arrangement = () =>
  ({ taskCenterId: meetingAt(1).id, time: '2024-05-01T19:30', address: '活动室', content: '停车', personnel: membersOf(0).slice(0, 3) })
/**
 * Two of the three invited came, and the second of them is the executor, so the results can show
 * all three cases: present, present and executing, absent.
 */
const closing = () =>
  ({ results: '同意', personnel: membersOf(0).slice(0, 2), executive: membersOf(0).slice(1, 2), processingResults: '已办' })

test.each([0, 1, 2])('a meeting is arranged once, and closed once with %d photos', async count => {
  const ask = await login('PartyBranch')
  // The form is kept for the whole test: after the first POST the meeting no longer has status 1,
  // so a second arrangement() would not name it.
  const form = arrangement()
  const id = form.taskCenterId
  const row = async () => (await listed(ask, 'discussion')).find(task => task.id === id)!
  expect((await row()).meetingDetailsId).toBeUndefined()

  // The first person is sent twice, once as a string. Three result rows further down show that
  // both forms count as one invitation.
  await ask('POST /taskcenter/discussion', { ...form, personnel: [...form.personnel, String(form.personnel[0])] })
  await expect(ask('POST /taskcenter/discussion', form)).rejects.toThrow('已安排')
  expect(await row()).toMatchObject({ taskStatus: 20, time: '2024-05-01T19:30:00', address: '活动室', content: '停车' })

  // The path can be built only now, since the meeting gets its meetingDetailsId when it is
  // arranged.
  const path = `/taskcenter/${(await row()).meetingDetailsId}/discussion`
  await expect(ask(`PATCH /taskcenter/${id}/discussion`, closing()), 'by the id of the task').rejects.toThrow('404')
  await (count ? ask(`PATCH ${path}`, ...withPhotos(closing(), { pictureImagePath: count })) : ask(`PATCH ${path}`, closing()))
  await expect(ask(`PATCH ${path}`, closing())).rejects.toThrow('已办结')

  expect(await row()).toMatchObject({ taskStatus: 30, results: '同意', processingResults: '已办', taskCompletionTime: expect.any(String) as string })
  // The rows keep the order of the invitations. Only the executor has a comment, and the third
  // person, who stayed away, is not complete.
  expect((await ask<TaskResultRecord[]>(`GET /taskcenter/${id}/results`)).map(one => [one.isComplete, one.comment]))
    .toEqual([[true, undefined], [true, '执行人员'], [false, undefined]])
  expect((await ask<{ resultsPictureImagePath: string[] }>(`GET ${path}`)).resultsPictureImagePath).toHaveLength(count)
  // The log lists the newest step first, so the closing stands before the arranging.
  expect((await ask<ListPage<TaskLogEntry>>(`GET /tasklog/list?TaskCenterId=${id}`)).data.map(one => one.processingResults))
    .toEqual(['完成任务', '接受任务'])
})

/**
 * The change is a function because test.each needs its table before any test runs, while the ids
 * in it should be read during the attempt.
 */
const arranging = (change: () => object) => (ask: Ask) => ask('POST /taskcenter/discussion', { ...arrangement(), ...change() })
const closingOf = (change: () => object, nthBranch = 0) => (ask: Ask) =>
  ask(`PATCH /taskcenter/${meetingAt(20, nthBranch).meetingDetailsId}/discussion`, { ...closing(), ...change() })

// Each row spoils one thing in an otherwise acceptable request, so the reason in the third column
// can come only from the rule that the row names.
test.each([
  ['another branch\'s meeting, to arrange', arranging(() => ({ taskCenterId: meetingAt(1, 1).id })), '404'],
  ['a task that is no meeting', arranging(() => ({ taskCenterId: ownPlace().tasks.find(task => task.taskType === 4)!.id })), '不是支部议事'],
  ['a guest from another grid', arranging(() => ({ personnel: [membersOf(0)[0], membersOf(1)[0]] })), '本网格'],
  ['nobody invited', arranging(() => ({ personnel: [] })), '请选择议事人员'],
  ['a day without a time', arranging(() => ({ time: '2024-05-01T' })), '日期时间'],
  ['another branch\'s meeting, to close', closingOf(() => ({}), 1), '404'],
  ['nobody present', closingOf(() => ({ personnel: [], executive: [] })), '请确认议事人员'],
  ['somebody present who was not invited', closingOf(() => ({ personnel: membersOf(0) })), '受邀'],
  ['an executor who did not come', closingOf(() => ({ executive: [membersOf(0)[2]] })), '执行人员须是与会人员'],
  ['blank minutes', closingOf(() => ({ results: ' ' })), '请填写会议纪要'],
  ['another branch\'s list', (ask: Ask) => listed(ask, 'discussion', `TaskScope=${ownPlace().partyBranches[1]!.id}`), '403'],
])('%s is refused, and changes nothing', async (_, attempt, reason) => {
  const ask = await login('PartyBranch')
  // The handlers change task objects in place, so a deep copy is needed; a mere reference would be
  // compared with itself and would match whatever had happened.
  const before = structuredClone(ownPlace().tasks)
  await expect(attempt(ask)).rejects.toThrow(reason)
  expect(ownPlace().tasks).toEqual(before)
})

test('meetings are held by branches, and call-for tasks followed by organisations', async () => {
  await expect(arranging(() => ({}))(await login('PartyCommittee'))).rejects.toThrow('403')
  await expect(closingOf(() => ({}))(await login('PartyCommittee'))).rejects.toThrow('403')
  await expect(listed(await login('PartyMember'), 'callfor')).rejects.toThrow('403')
})

test('call-for tasks and their people are narrowed to a grid', async () => {
  const ask = await login('PartyCommittee')
  const [first, second] = ownPlace().grids
  // A set of scopes is enough to show the narrowing: -1, the whole community, stays beside the
  // chosen grid, while the other grid's own tasks are gone.
  const scopesFor = async (query: string) => new Set((await listed(ask, 'callfor', query)).map(task => task.taskScope))
  expect(await scopesFor(`TaskScope=${first!.id}`)).toEqual(new Set([first!.id, -1]))
  expect(await scopesFor(`TaskScope=${second!.id}`)).not.toContain(first!.id)

  const { id } = (await listed(ask, 'callfor')).find(task => task.tasksPeopleNumber === 7)!
  // The values come in the order of the answer's fields, first those who claimed, then those who
  // completed. Of three people two belong to the first grid and one to the second, and all have
  // completed, hence [3, 3], [2, 2] and [1, 1].
  const counts = async (gid: number) =>
    Object.values<string[]>({ ...await ask<CallForResults>(`GET /taskcenter/call/${id}/results?gid=${gid}`) }).map(names => names.length)
  expect([await counts(0), await counts(first!.id), await counts(second!.id)]).toEqual([[3, 3], [2, 2], [1, 1]])
})
