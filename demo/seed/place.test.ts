// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ToDoCounts } from '../../src/api/organisation'
import type { AppraisalCycle } from '../../src/api/records'
import { roundOf } from '../records/work'
import { login, ownPlace, withPhotos } from '../testClient'

// Only `Date` is faked; timers stay real, so that awaited requests can still finish.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

// The moments right after a half-year begins matter most: at 00:00:30 on 1 January hardly any of
// the month has passed that seeded work could fall into.
test.each(['2026-01-01T00:00:30', '2026-07-01T10:10:00', '2026-07-01T12:00:00', '2026-02-28T08:00:00'])(
  'all work that is seeded at %s lies in the past, and new work above it', now => {
    // Has to come before `ownPlace`, since the seeds reckon back from the current time.
    vi.setSystemTime(now)
    const { visits, keyPersonVisits, tasks, opinions } = ownPlace()
    const visited = [...visits, ...keyPersonVisits].map(one => one.periodOfTime)
    // Work that is not finished has no completion time; the empty string sorts before any date and
    // so passes.
    const done = [...tasks, ...opinions].flatMap(one => [one.createDate, one.taskCompletionTime ?? ''])
    const steps = tasks.flatMap(one => one.history.map(step => step.dateTime))
    // Times of one format compare correctly as text. Comparing with an empty list makes a failure
    // show the offending times.
    expect([...done, ...steps].filter(time => time > now)).toEqual([])
    expect(visited.filter(time => time > `${now.slice(0, 16)}:00`)).toEqual([]) // a visit is logged by the minute
  })

test('a server that runs past the end of a cycle begins the next one, in which every household waits for a visit', async () => {
  vi.setSystemTime('2025-12-31T23:50:00')
  const ask = await login('PartyMember')
  const place = ownPlace()
  const member = place.partyMembers[0]!
  const open = async () => (await ask<ToDoCounts>(`GET /partymemberscore/${member.id}/incompletestatistics`)).notVisitNumber
  const { due, done } = roundOf(place, member.userId)
  expect(await open()).toBe(due.length - done.length)

  // Only the clock moves on, the place stays: visits of the old cycle no longer count, so all
  // households are open again.
  vi.setSystemTime('2026-01-01T08:00:00')
  expect(await open()).toBe(due.length)
  const visit = { residentsId: due[0]!.id, visitWay: 1, periodOfTime: '2026-01-01T08:00', visitContent: '看望' }
  await ask('POST /partymemberworklog', ...withPhotos(visit, { visitImagePath: 1 }))
  expect(await open()).toBe(due.length - 1)

  // Nothing is asked for a whole year, yet the cycle from July 2026 must be in the list as well.
  // The newest comes first, with ids from 6 down to 1.
  vi.setSystemTime('2027-01-01T08:00:00')
  expect(await ask<AppraisalCycle[]>('GET /performanceappraisalcycle/list')).toMatchObject([
    ['2027-01', '2027-06-30T23:59:59'], ['2026-07', '2026-12-31T23:59:59'], ['2026-01', '2026-06-30T23:59:59'],
    ['2025-07', '2025-12-31T23:59:59'], ['2025-01', '2025-06-30T23:59:59'], ['2024-07', '2024-12-31T23:59:59'],
  ].map(([month, endTime], i) => ({ id: 6 - i, startTime: `${month}-01T00:00:00`, endTime })))
})
