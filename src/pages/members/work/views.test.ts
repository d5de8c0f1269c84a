import { expect, test } from 'vitest'
import type { OpinionRecord } from '@/api/opinion'
import type { TaskRecord } from '@/api/taskcenter'
import type { DetailView } from '@/domain/task/detail/view'
import { claimedTaskView, reviewedOpinionView } from './views'

/** What the server is asked for, and shown of it. */
const sectionsOf = ({ timeline, people, ratings }: DetailView) => Object.entries({
  steps: timeline && timeline.whose !== 'nobody', claimers: people && people.claimers, handlers: people && people.handlers, ratings,
}).filter(([, isShown]) => isShown).map(([name]) => name).join(' ')

test.each<[type: number, state: number, people: number | undefined, ofOpinion: string, ofTask: string]>([
  [1, 1, 1, '', 'steps'],
  [1, 3, 0, 'steps', 'steps'],
  [1, 20, undefined, 'steps handlers', 'steps handlers'],
  [7, 30, 1, 'steps handlers ratings', 'steps handlers ratings'],
  [6, 30, 1, 'steps', 'steps ratings'],
  [4, 3, 2, 'steps', 'steps claimers'],
  [4, 35, 2, 'steps ratings', 'steps claimers ratings'],
  [1, 40, 1, 'steps handlers ratings', 'steps handlers ratings'],
])('type %d at %d for %j people', (taskType, taskStatus, tasksPeopleNumber, ofOpinion, ofTask) => {
  const record = { id: 1, taskCenterId: 2, taskType, taskStatus, tasksPeopleNumber }
  expect(sectionsOf(reviewedOpinionView(record as OpinionRecord, 7))).toBe(ofOpinion)
  expect(sectionsOf(claimedTaskView(record as unknown as TaskRecord, 7))).toBe(ofTask)
})
