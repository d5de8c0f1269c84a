// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ownPlace } from '../testClient'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

test.each(['2026-01-01T00:00:30', '2026-07-01T09:10:00', '2026-07-01T12:00:00', '2026-02-28T08:00:00'])(
  'all work that is seeded at %s lies in the past, and new work above it', now => {
    vi.setSystemTime(now)
    const { visits, keyPersonVisits, tasks, opinions } = ownPlace()
    const visited = [...visits, ...keyPersonVisits].map(one => one.periodOfTime)
    const done = [...tasks, ...opinions].flatMap(one => [one.createDate, one.taskCompletionTime ?? ''])
    const steps = tasks.flatMap(one => one.history.map(step => step.dateTime))
    expect([...done, ...steps].filter(time => time > now)).toEqual([])
    expect(visited.filter(time => time > `${now.slice(0, 16)}:00`)).toEqual([]) // a visit is logged by the minute
  })
