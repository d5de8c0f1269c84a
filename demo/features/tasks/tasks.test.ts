// @vitest-environment node
import { expect, test } from 'vitest'
import type { ListPage } from '../../../src/api/records'
import type { TaskEvaluation, TaskLogEntry, TaskRecord } from '../../../src/api/taskcenter'
import type { Task } from '../../records/work'
import { allRows, login, ownPlace, type Ask } from '../../testClient'

const seeded = (fits: (task: Task) => unknown) => ownPlace().tasks.find(fits)!
const listed = (ask: Ask, query = '') => allRows<TaskRecord>(ask, '/taskcenter/list', query)
/**
 * A task that has been closed no longer fits, so a test has to keep the one it found instead of
 * asking again.
 */
const campaign = () => seeded(task => task.taskCompletionType === 3 && task.taskStatus === 3)
/**
 * The score goes to quality alone; the other two stay at 5, which makes the expected average easy
 * to tell.
 */
const stars = (score: number) => ({ serviceQualityStars: score, serviceEfficiencyStars: 5, serviceAttitudeStars: 5 })

/**
 * Numbers are text here, as a form may send them. Nine people is one below the size that demands a
 * proof, so changing this field to '10' is enough to be refused.
 */
const newTask = {
  partiesName: '服务站', partiesTel: '0555', partiesAddress: '广场', specificContent: '扫雪', tasksPeopleNumber: '9', taskScope: -1,
  taskStartTime: '2024-05-01 09:00', taskDuration: '0.5', gatheredTime: '2024-05-01 08:30', gatheredAddress: '门口', taskCompletionType: 1,
}

test('residents\' troubles are told only to whom they concern', async () => {
  const [grid, party] = [await login('GridMember'), await login('PartyMember')]
  const [own, other] = ownPlace().grids
  // The caller's role decides before ListType is looked at, so a party member gets volunteer tasks
  // whatever the query says.
  expect(new Set((await listed(party, 'ListType=20')).map(task => task.taskType))).toEqual(new Set([4]))
  expect(new Set((await listed(grid, 'ListType=1')).map(task => task.taskScope))).toEqual(new Set([own!.id]))

  const { id } = seeded(task => task.taskSource === 1 && task.taskScope === other!.id)
  for (const ask of [grid, party]) {
    // The answer is 404 and not 403, so the caller doesn't even learn that the task exists.
    await expect(ask(`GET /taskcenter/${id}/results`)).rejects.toThrow('404')
    await expect(ask(`GET /tasklog/list?TaskCenterId=${id}`)).rejects.toThrow('404')
    await expect(ask('GET /taskcenter/list/communityaffairs')).rejects.toThrow('403')
  }
  // A party member may name himself in UserId, but nobody else.
  await expect(listed(party, `UserId=${ownPlace().partyMembers[1]!.userId}`)).rejects.toThrow('403')
})

test('a list is narrowed by task numbers, and tells what the caller has claimed', async () => {
  const party = await login('PartyMember')
  const claimed = (await listed(party)).filter(task => task.partyMemberIsClaim)
  // A repeated parameter widens the filter: a task stays if its number is among those given.
  expect(await listed(party, claimed.map(task => `taskNumbers=${task.taskNumber}`).join('&'))).toEqual(claimed)
  // The claim mark is worked out for the person in UserId, so the administrator gets the very same
  // rows as the member did.
  expect(await listed(await login('AdminMember'), `UserId=${ownPlace().partyMembers[0]!.userId}`)).toEqual(claimed)
  expect(claimed[0]).not.toHaveProperty('participants')
})

test('an urging enters the history, once', async () => {
  const ask = await login('AdminMember')
  const task = seeded(task => task.taskSource === 1 && task.taskStatus === 20 && task.taskType !== 7)
  // Kept as a number because the history is the live list and grows with the call.
  const before = task.history.length
  await ask(`PATCH /taskcenter/${task.id}/urging`)
  await expect(ask(`PATCH /taskcenter/${task.id}/urging`)).rejects.toThrow('刚刚已催办')
  // This task is still open and in nobody's hands, so there is no one to urge.
  await expect(ask(`PATCH /taskcenter/${campaign().id}/urging`)).rejects.toThrow('不能催办')
  expect(task.history).toHaveLength(before + 1)
  expect(task.adminIsUrging).toBe(true)
  const own = await ask<ListPage<TaskLogEntry>>(`GET /tasklog/list?TaskCenterId=${task.id}&TaskLogType=1`)
  // An array must match in length too, so this also shows that the refused second urging left no
  // entry.
  expect(own.data).toMatchObject([{ processingResults: '催办任务' }])
})

test('a task is published once, with its times as the server writes them', async () => {
  const ask = await login('CommunitySecretary')
  const grid = ownPlace().grids[1]!
  await ask('POST /taskcenter/add', { ...newTask, taskScope: grid.id })
  await expect(ask('POST /taskcenter/add', { ...newTask, taskScope: grid.id })).rejects.toThrow('请勿重复发布')
  // The first row is the newest task. The number has lost its quotes, and the times have gained
  // the T and the seconds.
  expect((await listed(ask))[0]).toMatchObject({
    taskType: 4, taskStatus: 3, gridName: grid.name, tasksPeopleNumber: 9, taskStartTime: '2024-05-01T09:00:00',
  })
})

// Each row spoils one field of a good form. Scope 5 and ten people without proof pass the schema
// and are refused by the handler; the others fail in the schema, such as '2024-05-01 ', which has
// no time left, or month 13.
test.each([
  { taskScope: 5 }, { tasksPeopleNumber: '0' }, { tasksPeopleNumber: '两人' }, { tasksPeopleNumber: '10' },
  { taskStartTime: '2024-05-01 ' }, { gatheredTime: '2024-13-01 08:00' }, { partiesName: null }, { taskCompletionType: 0 },
])('a task with %j is refused', async change => {
  await expect((await login('AdminMember'))('POST /taskcenter/add', { ...newTask, ...change })).rejects.toThrow('400')
})

test('a close-out credits those named and nobody else; their ratings finish the task', async () => {
  const ask = await login('AdminMember')
  const task = campaign()
  // The seeded task needs three participants or more: two are credited, and the third is never
  // named in a successful call.
  const [first, second, absent] = task.participants.map(one => one.userId)
  const close = (userId: unknown[], id = task.id) => ask(`PATCH /taskcenter/${id}/administrator`, { userId, comment: '清扫' })
  const rate = (userId: unknown, score = 4) => ask('POST /taskevaluation/evaluation', { taskCenterId: task.id, userId: [userId], ...stars(score) })

  // One unknown id refuses the whole call. The rating of the first participant, refused two lines
  // on, shows that he wasn't credited either.
  await expect(close([first, 'stranger'])).rejects.toThrow('没有认领')
  await expect(close([], seeded(one => one.taskType === 4 && one.tasksPeopleNumber === 1).id)).rejects.toThrow('多人')
  await expect(rate(first)).rejects.toThrow('未完成')
  await close([first, second])
  await expect(close([absent])).rejects.toThrow('已办结')
  // The shared comment reaches the two who were named, while the third keeps his empty one.
  expect(task.participants.map(one => [one.isComplete, one.comment])).toEqual([[true, '清扫'], [true, '清扫'], [false, '']])

  await expect(rate(absent)).rejects.toThrow('未完成')
  // Too few, too many and not whole: the schema refuses these before the task is looked at, so the
  // first participant can still be rated.
  for (const score of [0, 6, 2.5]) await expect(rate(first, score)).rejects.toThrow('400')
  await rate(first)
  await expect(rate(first)).rejects.toThrow('已被评价')
  // The second completer hasn't been rated, so the task isn't finished yet.
  expect(task.taskStatus).toBe(30)
  await rate(second, 5)
  expect(task.taskStatus).toBe(35)
  // Quality was 4 and then 5, which averages 4.5 over two ratings; the other scores were 5 both
  // times.
  expect(await ask<TaskEvaluation[]>(`GET /taskevaluation/${task.id}/administrators`))
    .toEqual([{ taskInitiationType: 3, commentatorsNumber: 2, ...stars(4.5) }])
})

test('a task that nobody completed has nobody to wait for', async () => {
  const task = campaign()
  await (await login('CommunitySecretary'))(`PATCH /taskcenter/${task.id}/administrator`, { userId: [] })
  expect(task.taskStatus).toBe(35)
})

test.each([[true, 20], [false, 9]])('an affair that passes (%j) goes to state %d, for good', async (isThrough, state) => {
  const task = seeded(task => task.taskStatus === 15)
  const call = `PATCH /sync/communityaffairs/secretaryopinions?id=${task.id}`
  // Administrators share most of the secretary's routes, but not this one.
  await expect((await login('AdminMember'))(call, { isThrough })).rejects.toThrow('403')
  const ask = await login('CommunitySecretary')
  await ask(call, { isThrough })
  // The opposite decision is sent, to show that the first can't be overturned.
  await expect(ask(call, { isThrough: !isThrough })).rejects.toThrow('已审核')
  expect(task.taskStatus).toBe(state)
})

test('grid and party members neither publish, close nor rate', async () => {
  for (const ask of [await login('GridMember'), await login('PartyMember')]) {
    for (const call of ['POST /taskcenter/add', `PATCH /taskcenter/${campaign().id}/administrator`, 'POST /taskevaluation/evaluation']) {
      // The empty body would fail validation, so a 403 also proves that the role is checked before
      // the body.
      await expect(ask(call, {})).rejects.toThrow('403')
    }
  }
})
