// How the community stands, for its staff.
import { Hono } from 'hono'
import { z } from 'zod'
import type { Id, StatisticsTuple } from '../../../src/api/records'
import type { CommunityCounters, MonthNeed } from '../../../src/api/statistics'
import { pointsOf, workOf } from '../../records/points'
import { DONE, keyPersonsOf, roundOf, tasksOfGrid, type Rating, type Task } from '../../records/work'
import type { Env } from '../../server/frame'
import { code, month, query, text, whole } from '../../server/input'
import { leadersOnly } from '../../server/roles'
import { sum } from '../../server/sum'
import { thisMonth } from '../../server/time'
import type { Place } from '../../world'

export interface Statistics {
  /** The service score from January to December, for the months whose ratings are no longer kept. */
  archivedScores: number[]
}

/**
 * Demands with this status are left out of finished and unfinished counts alike. They have to be
 * removed explicitly, because 40 would pass a test for at least DONE.
 */
const IGNORED = 40

/**
 * 3 of 4 gives 0.75. With nothing to do the length 0 is returned itself, which avoids dividing 0
 * by 0.
 */
const shareOf = (part: unknown[], all: unknown[]) => all.length && part.length / all.length
const tuple = (item1: string, item2: number, item3 = 0, item4 = 0): StatisticsTuple => ({ item1, item2, item3, item4 })

type Aspect = Exclude<keyof Rating, 'taskInitiationType'>

/**
 * The order is fixed: the quality table reads its columns from it by position.
 */
const aspects: Aspect[] = ['serviceQualityStars', 'serviceAttitudeStars', 'serviceEfficiencyStars']

/** Five stars are 100; without any rating it is 0. */
function scoreOf(tasks: Task[], of: Aspect[]) {
  // One flat list of stars, so each rating weighs the same, however many its task has.
  const stars = tasks.flatMap(task => task.ratings).flatMap(rating => of.map(aspect => rating[aspect]))
  // The factor 200 is 20 points a star times 10, and the division after rounding leaves one
  // decimal: 5, 4 and 4 stars give 2600 / 3, rounded 867, so 86.7.
  return stars.length && Math.round(200 * sum(stars) / stars.length) / 10
}

const demandsOf = ({ opinions }: Place) => opinions.filter(one => one.taskStatus !== IGNORED)

/** Name, the share of their households that they have visited, points. Without a branch, of all members. */
const partyMemberRows = (place: Place, branchId: string, cycleId: Id) => place.partyMembers
  .filter(member => !branchId || String(member.partyBranchId) === branchId)
  .map(member => {
    const { due } = roundOf(place, member.userId)
    // A set, so several visits to one household count once in the share; the points are worked out
    // separately by pointsOf.
    const visited = new Set(workOf(place, member, cycleId).visits.map(visit => visit.residentsId))
    // Only households that are due enter the share, so it cannot exceed 1 even if others were
    // visited as well.
    return tuple(member.name, shareOf(due.filter(one => visited.has(one.id)), due), pointsOf(place, member, cycleId))
  })
  .sort((a, b) => a.item3 - b.item3)

/** Name, the share of their key persons that they have visited, and a point for each visit. */
const gridMemberRows = (place: Place, yearsMonth: string) =>
  [...new Map(place.gridMembers.map(({ userId, name }) => [userId, name]))].map(([userId, name]) => {
    // A person can appear in gridMembers once for each grid. The map above makes one row of them,
    // and here the key persons of all their grids are gathered.
    const due = place.gridMembers.filter(one => one.userId === userId).flatMap(one => keyPersonsOf(place, one.gridId))
    const visits = place.keyPersonVisits.filter(one => one.userId === userId && one.periodOfTime.startsWith(yearsMonth))
    const visited = new Set(visits.map(visit => visit.familyMemberId))
    // The share counts different persons, the last figure every visit: two visits to one of four
    // key persons give 0.25 and 2. Rows with the lowest share come first.
    return tuple(name, shareOf(due.filter(one => visited.has(one.id)), due), visits.length)
  }).sort((a, b) => a.item2 - b.item2)

/**
 * Worker decides which other parameters are required, and in the handler it tells TypeScript which
 * of them exist.
 */
const peopleQuery = z.union([
  z.object({ Worker: code([1]), PartyBranchId: text, PerformanceAppraisalCycleId: whole }),
  z.object({ Worker: code([2]), YearsMonth: month }),
])

export const statistics = new Hono<Env>()
  .get('/personnel/total', leadersOnly, c => {
    // Households without members are not counted, and a grid member with several grids counts
    // once, hence the set of user ids.
    const { households, villagers, grids, stores, gridMembers, partyMembers, partyBranches } = c.var.place
    return c.json<CommunityCounters>({
      permanentResident: sum(households.map(one => one.members.length)),
      villager: villagers.length,
      keypersonnel: grids.flatMap(grid => keyPersonsOf(c.var.place, grid.id)).length,
      household: households.filter(one => one.members.length).length,
      store: stores.length,
      gridMember: new Set(gridMembers.map(one => one.userId)).size,
      partyMember: partyMembers.length,
      partyBranch: partyBranches.length,
    })
  })

  .get('/currentmonth/publicopiniondemands', leadersOnly, c => {
    const demands = demandsOf(c.var.place).filter(one => one.createDate.startsWith(thisMonth()))
    const finished = demands.filter(one => one.taskStatus >= DONE)
    // Counts finished demands only, so the people's, the party's and the other tasks add up to
    // finishedTask, not to all demands.
    const raisedBy = (type: number) => finished.filter(one => one.taskInitiationType === type).length
    return c.json<MonthNeed>({
      finishedTask: finished.length,
      notFinishedTask: demands.length - finished.length,
      peopleTask: raisedBy(1),
      partyTask: raisedBy(2),
      otherTask: finished.length - raisedBy(1) - raisedBy(2),
    })
  })

  .get('/integratedservice/score', leadersOnly, c => {
    const { tasks, archivedScores } = c.var.place
    const [year, months] = thisMonth().split('-')
    // Stops at the current month: "03" gives the first three entries, and i + 1, padded to two
    // digits, is the month that each stands for.
    return c.json(archivedScores.slice(0, Number(months)).map((archived, i) => {
      const yearsMonth = `${year}-${String(i + 1).padStart(2, '0')}`
      // A month without ratings scores 0, which is falsy, so the archived score takes its place.
      // As soon as there are ratings, they win.
      return { score: scoreOf(tasks.filter(task => task.taskCompletionTime?.startsWith(yearsMonth)), aspects) || archived }
    }))
  })

  .get('/qualityevaluation', leadersOnly, c => c.json(c.var.place.grids.map(({ id, name }) => {
    // Each aspect is scored by itself over all tasks of the grid, whatever their month.
    const [quality, attitude, efficiency] = aspects.map(aspect => scoreOf(tasksOfGrid(c.var.place, id), [aspect]))
    return tuple(name, quality!, attitude, efficiency)
  })))

  .get('/people/count', leadersOnly, query(peopleQuery), c => {
    const { place } = c.var
    const asked = c.req.valid('query')
    // Both kinds of worker give rows of the same shape, name, share and a figure, so the summary
    // below treats them alike.
    const rows = asked.Worker === 1
      ? partyMemberRows(place, asked.PartyBranchId, asked.PerformanceAppraisalCycleId)
      : gridMemberRows(place, asked.YearsMonth)
    const demands = demandsOf(place)
    // Two summary rows close the list, and a reader must not take them for people. The first is
    // the plain average of the shares, so 0.5 and 1 give 0.75 however many visits were due to
    // each; without rows it is 0. The second covers the demands of the whole community, whichever
    // workers were asked for.
    return c.json([
      ...rows,
      tuple('总完成率', rows.length && sum(rows.map(row => row.item2)) / rows.length),
      tuple('总办结率', shareOf(demands.filter(one => one.taskStatus >= DONE), demands)),
    ])
  })
