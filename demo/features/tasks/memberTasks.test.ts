// @vitest-environment node
import { expect, test } from 'vitest'
import { openTasksOf, tasksOfGrid, type Task } from '../../records/work'
import { login, ownPlace, withPhotos } from '../../testClient'

/**
 * A function, not a constant, so that ownPlace() is read when a test runs and not while the module
 * loads.
 */
const self = () => ownPlace().partyMembers[0]!
const isClaimed = (task: Task) => task.participants.some(one => one.userId === self().userId)
/**
 * A scope of -1 is open to every grid; any other scope has to be the member's own grid.
 */
const isInReach = (task: Task) => [-1, self().gridId].includes(Number(task.taskScope))
const placesOf = (task: Task) => task.tasksPeopleNumber! - task.participants.length
/**
 * Returns the record that the server itself holds, not a copy, so a test can watch it change after
 * each call.
 */
const volunteerTask = (taskStatus: number, fits: (task: Task) => unknown) =>
  ownPlace().tasks.find(task => task.taskType === 4 && task.taskStatus === taskStatus && fits(task))!

/** A task made of an opinion, in the hands of this grid's member. */
function inHandOf(nthGrid: number) {
  // Object.assign alters the found record and returns it, so a task that stood at 7 is at 20 for
  // the server too, and the grid member's step is accepted.
  const task = tasksOfGrid(ownPlace(), ownPlace().grids[nthGrid]!.id).find(one => one.taskSource === 1 && one.taskStatus < 30)!
  return Object.assign(task, { taskStatus: 20 })
}

const result = { processingResults: '已修好', comment: '上门' }

// The claim handler stops at the first rule broken, so a row must get past the rules before its
// own: the task at 20 isn't claimed by the member, and the full one is within reach.
test.each<[reason: string, state: number, fits: (task: Task) => unknown]>([
  ['已认领过', 3, isClaimed],
  ['当前不能认领', 20, task => !isClaimed(task)],
  ['本网格或全社区', 3, task => !isInReach(task)],
  ['人数已满', 3, task => isInReach(task) && !placesOf(task)],
])('a claim is refused: %s', async (reason, state, fits) => {
  const task = volunteerTask(state, fits)
  // The task is the live record; without a clone it would be compared with itself and always
  // match.
  const before = structuredClone(task)
  await expect((await login('PartyMember'))(`POST /taskcenter/claim/${task.id}`)).rejects.toThrow(reason)
  expect(task).toEqual(before)
})

test('a task for one person is claimed, and ends with its claimer\'s result', async () => {
  const party = await login('PartyMember')
  const task = volunteerTask(3, task => task.tasksPeopleNumber === 1 && isInReach(task))
  const handIn = (form: object) => party(`PATCH /taskcenter/${task.id}/partymember`, form)
  await expect((await login('GridMember'))(`POST /taskcenter/claim/${task.id}`)).rejects.toThrow('403')
  await expect(handIn(result)).rejects.toThrow('没有认领')

  await party(`POST /taskcenter/claim/${task.id}`)
  // With one person wanted, the claim itself moves the task from 3 to 20, which closes it to
  // further claims.
  expect(task).toMatchObject({ taskStatus: 20, tasksClaimNumber: 1 })
  await expect(handIn({})).rejects.toThrow('请输入处理结果')
  await handIn(result)
  expect(task).toMatchObject({ taskStatus: 30, participants: [{ ...result, isComplete: true }] })
  // The newest entry comes first.
  expect(task.history.map(one => one.processingResults)).toEqual(['完成任务', '认领任务'])
  await expect(handIn(result)).rejects.toThrow('当前不能提交')
})

test('a proof needs a photo, is taken once, and leaves the task open for the others', async () => {
  const party = await login('PartyMember')
  // More than one free place is needed, so that the task is still open to others after this claim.
  const task = volunteerTask(3, task => task.taskCompletionType === 2 && placesOf(task) > 1
    && isInReach(task) && !isClaimed(task))
  const prove = (count: number) =>
    party(`PATCH /taskcenter/${task.id}/partymember`, ...withPhotos({}, { voucherPicturesImagePath: count }))
  await party(`POST /taskcenter/claim/${task.id}`)
  expect(openTasksOf(ownPlace(), self().userId)).toContain(task)

  await expect(prove(0)).rejects.toThrow('请上传凭证图片')
  await prove(2)
  expect(task.taskStatus).toBe(3)
  expect(task.participants.at(-1)).toMatchObject({ isComplete: false, voucherPicturesImagePath: { length: 2 } })
  expect(openTasksOf(ownPlace(), self().userId)).not.toContain(task)
  // An earlier proof is what refuses this call, as a photo is enclosed this time.
  await expect(prove(1)).rejects.toThrow('已上传过')
})

test.each([
  [1, '请输入驳回原因', 7, '提交驳回理由', 20], [2, '请输入推送原因', 8, '提交推送理由', 20], [3, '请输入处理结果', 30, '完成任务', 30],
])('the grid member\'s step %d', async (processingType, missing, state, event, opinionState) => {
  const grid = await login('GridMember')
  const task = inHandOf(0)
  // processingType is spread in last, and the id can be taken from another task to try the same
  // step there.
  const step = (form: object, { id } = task) => grid(`PATCH /taskcenter/${id}/gridmember`, { ...form, processingType })
  const form = { ...result, reason: '非本网格' }
  await expect(step({})).rejects.toThrow(missing)
  // The task of another grid is hidden from this member, hence 404; the volunteer task of the own
  // grid is visible but not the grid member's to handle, hence 403.
  await expect(step(form, inHandOf(1))).rejects.toThrow('404')
  await expect(step(form, volunteerTask(20, task => task.taskScope === self().gridId))).rejects.toThrow('403')

  await step(form)
  expect([task.taskStatus, task.history[0]!.processingResults]).toEqual([state, event])
  // Handing a task over leaves its opinion at 20 without a result; completing it carries both the
  // state and the result across.
  expect(ownPlace().opinions.find(one => one.taskCenterId === task.id))
    .toMatchObject({ taskStatus: opinionState, result: state === 30 ? '已修好' : null })
  await expect(step(form)).rejects.toThrow('已处理')
})
