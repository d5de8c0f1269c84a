// @vitest-environment node
import { expect, test } from 'vitest'
import type { WorkLog } from '../../../src/api/duties'
import type { ListPage } from '../../../src/api/records'
import type { RoleTag } from '../../../src/api/session'
import { phoneOf } from '../../seed/users'
import { daysAgo } from '../../server/time'
import { login, ownPlace, ownWorld } from '../../testClient'

const SECRETARY = 'CommunitySecretary'
/**
 * Looks into the world directly instead of asking the server, so the tests don't depend on the
 * routes they examine.
 */
const idOf = (role: RoleTag) => ownWorld().users.find(one => one.phone === phoneOf(role))!.id

/** A user's id, an open and a filled log, and a colleague to score. */
function recordsOf(role: RoleTag) {
  // A log without `modifyDate` is still open. The `find` calls take the first match, which in the
  // seed is the newest log of its kind.
  const userId = idOf(role)
  const logs = ownPlace().workLogs.filter(one => one.userId === userId)
  const task = ownPlace().scoringTasks.find(one => one.userId === userId)!.id
  return { userId, open: logs.find(one => !one.modifyDate)!.id, filled: logs.find(one => one.modifyDate)!.id, task }
}
type Records = ReturnType<typeof recordsOf>

/**
 * Valid as it stands, so that each refused case below fails for the one thing it changes.
 */
const entry = { position: '书记', jobName: '第一书记', businessTitle: '入户走访', check: true, content: '走访三户' }

test('logs are found by age, by day and by id, but never those of another', async () => {
  const ask = await login(SECRETARY)
  const { userId, filled } = recordsOf(SECRETARY)
  const days = async (query: string) =>
    (await ask<ListPage<WorkLog>>(`GET /worklog/list?${query}`)).data.map(one => one.createDate)

  // `addTime=7` means today and the six days before it. The seed gives the secretary one log a day
  // for fourteen days, so seven remain.
  expect(await days(`userId=${userId}&addTime=7`)).toEqual([0, 1, 2, 3, 4, 5, 6].map(daysAgo))
  expect(await days(`userId=${userId}&time=${daysAgo(9).slice(0, 10)}`)).toEqual([daysAgo(9)])
  // The two newest logs are open, so the first filled one is two days old.
  expect(await days(`id=${filled}`)).toEqual([daysAgo(2)])
  // Another's id isn't refused but finds nothing, because the list is narrowed to the caller's own
  // rows first.
  expect(await days(`id=${recordsOf('AdminMember').filled}`)).toEqual([])
})

// Each row holds a function, since the ids exist only once the test has its world. The last column
// is a part of the error message, either the status or some words of the refusal. In the last case
// the first score is valid and only the second belongs to someone else, which shows that nothing
// is written before all are checked.
test.each<[string, (own: Records, other: Records) => [call: string, body?: object], string]>([
  ['another\'s logs', (_, other) => [`GET /worklog/list?userId=${other.userId}`], '403'],
  ['another\'s binding', (_, other) => [`GET /jobandbusiness/userlog/list?userId=${other.userId}`], '403'],
  ['another\'s scores', (_, other) => [`GET /worklog/evalutiontask/list?userId=${other.userId}`], '403'],
  ['binding another', (_, { userId }) => ['POST /jobandbusiness/postuserlog', { userId, positionId: 1, jobId: 1 }], '403'],
  ['an unknown job', ({ userId }) => ['POST /jobandbusiness/postuserlog', { userId, positionId: 1, jobId: 99 }], '不存在'],
  ['filling in another\'s log', (_, other) => [`PUT /worklog/${other.open}`, entry], '404'],
  ['filling in twice', own => [`PUT /worklog/${own.filled}`, entry], '已填报'],
  ['a day at work without work', own => [`PUT /worklog/${own.open}`, { ...entry, content: ' ' }], '工作内容'],
  ['a score of 101', own => ['POST /worklog/score', { models: [{ id: own.task, score: 101 }] }], '0至100'],
  ['a score of null', own => ['POST /worklog/score', { models: [{ id: own.task, score: null }] }], '0至100'],
  ['scoring for another', (own, other) => ['POST /worklog/score', { models: [own, other].map(one => ({ id: one.task, score: 1 })) }], '404'],
])('refused, and nothing changes: %s', async (_, call, refusal) => {
  const ask = await login(SECRETARY)
  const records = () => JSON.stringify([ownPlace().bindings, ownPlace().workLogs, ownPlace().scoringTasks])
  // The three lists are compared as text, so even a single changed field in a record would show.
  const before = records()
  await expect(ask(...call(recordsOf(SECRETARY), recordsOf('AdminMember')))).rejects.toThrow(refusal)
  expect(records()).toBe(before)
})
