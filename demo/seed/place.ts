import type { DemoUser, Place } from '../world'
import { seedAbnormal } from './abnormal'
import { seedAppraisal } from './appraisal'
import type { DemoCommunity } from './communities'
import { seedEmergency } from './emergency'
import { seedLogs } from './logs'
import { seedMembers } from './members'
import { seedRareOpinions } from './opinions'
import { seedPeople } from './people'
import { seedRegisters } from './registers'
import { seedScreenings } from './screening'
import { seedSnapshots } from './snapshots'
import { seedStaff } from './staff'
import { seedStatistics, spoilRatings } from './statistics'
import { seedWork } from './work'

/**
 * A community with its people, and what its staff has done so far.
 *
 * @param number the community's own, from 1; the ids of its records begin with it
 */
export function seedPlace(community: DemoCommunity, number: number, users: DemoUser[]): Place {
  const staff = seedStaff(community, number, users)
  const inhabited = { ...staff, ...seedPeople(staff) }
  const usual = { ...inhabited, ...seedWork(inhabited) }
  const worked = { ...usual, ...seedRareOpinions(usual) }
  const logged = { ...worked, ...seedLogs(worked) }
  const place = {
    community,
    ...logged,
    ...seedAbnormal(inhabited),
    ...seedAppraisal(staff, community, users),
    ...seedScreenings(inhabited),
    ...seedEmergency(inhabited, community, users),
    ...seedMembers(logged),
    ...seedStatistics(worked),
    ...seedRegisters(community, inhabited),
    ...seedSnapshots(inhabited),
  }
  if (community.name === '临湖社区') spoilRatings(place)
  return place
}
