import { thisMonth } from '../../server/time'
import type { Place } from '../../world'
import type { Reports } from './reports'
import type { Statistics } from './statistics'

/** The current cycle has reports, the one before only in the archive, the oldest none. */
export const seedStatistics = ({ cycles: [current, before] }: Pick<Place, 'cycles'>): Statistics & Reports => ({
  archivedScores: [84, 86.5, 82, 88, 89.5, 87, 91, 90, 92.5, 89, 93, 94],
  reportedCycles: new Map([[Number(current!.id), 'listed'], [Number(before!.id), 'archived']]),
  firstReportedMonth: before!.startTime.slice(0, 7),
  reportPaths: new Map(),
})

/** Makes a community one with troubles: this month's work is rated badly, and that of its last grid by nobody. */
export function spoilRatings({ tasks, grids }: Pick<Place, 'tasks' | 'grids'>) {
  const poor = { serviceQualityStars: 3, serviceEfficiencyStars: 2, serviceAttitudeStars: 4 }
  for (const task of tasks) {
    if (task.taskScope === grids.at(-1)!.id) task.ratings = []
    if (task.taskCompletionTime?.startsWith(thisMonth())) task.ratings = task.ratings.map(one => ({ ...one, ...poor }))
  }
}
