// What a party member has done in a cycle (the current one unless said), and what that is worth.
import type { Id } from '../../src/api/records'
import type { MemberPoints } from '../../src/api/statistics'
import type { PartyMember } from '../seed/staff'
import { sum } from '../server/sum'
import type { Place } from '../world'
import { participantOf } from './tasks'
import type { Unit } from './units'
import { VOLUNTEER_TASK, cycleOf, isIn } from './work'

export const POINTS = { visit: 1, opinion: 2, completedTask: 5 }

export function workOf(place: Place, { userId }: PartyMember, cycleId?: Id) {
  const cycle = cycleOf(place, cycleId)
  const claimed = place.tasks
    .filter(task => task.taskType === VOLUNTEER_TASK && isIn(cycle, task.createDate) && participantOf(task, userId))
  return {
    visits: place.visits.filter(one => one.userId === userId && isIn(cycle, one.periodOfTime)),
    opinions: place.opinions.filter(one => one.userId === userId && isIn(cycle, one.createDate)),
    claimed,
    completed: claimed.filter(task => participantOf(task, userId)!.isComplete),
  }
}

export function pointsOf(place: Place, member: PartyMember, cycleId?: Id) {
  const { visits, opinions, completed } = workOf(place, member, cycleId)
  return POINTS.visit * visits.length + POINTS.opinion * opinions.length + POINTS.completedTask * completed.length
}

/** How many records of one kind these members have in this cycle. */
export const countOf = (place: Place, members: PartyMember[], kind: keyof ReturnType<typeof workOf>) =>
  sum(members.map(member => workOf(place, member)[kind].length))

/** Those who have made a visit in this cycle. */
export const activeAmong = (place: Place, members: PartyMember[]) => members.filter(one => workOf(place, one).visits.length)

/** Equal figures share a place. */
export const rankAmong = (figures: number[], own: number) => figures.filter(figure => figure > own).length + 1

/** The members of these units, the best first. */
export const memberPoints = (place: Place, units: Unit[], cycleId?: Id) => units
  .flatMap(({ name, members }) => members.map((member): MemberPoints =>
    ({ item1: member.name, item2: name, item3: pointsOf(place, member, cycleId), item4: member.id })))
  .sort((a, b) => b.item3 - a.item3)
