/*
 * Builds all records of one community by running the seeds in the order in which they need each
 * other: staff, people, work, rare opinions, logs. Each stage spreads its result over the one
 * before, so a later seed can read, add to or replace what earlier ones made. The seeds of the
 * other features then get the stage that holds what they need.
 */
import { seedAppraisal } from '../features/appraisal/seed'
import { seedEmergency } from '../features/emergency/seed'
import { seedAbnormal } from '../features/keyPersons/seed'
import { seedLogs } from '../features/logs/seed'
import { seedMembers } from '../features/members/seed'
import { seedRegisters } from '../features/registers/seed'
import { seedScreenings } from '../features/screening/seed'
import { seedSnapshots } from '../features/snapshots/seed'
import { seedStatistics, spoilRatings } from '../features/statistics/seed'
import type { DemoUser, Place } from '../world'
import type { DemoCommunity } from './communities'
import { seedRareOpinions } from './opinions'
import { seedPeople } from './people'
import { seedStaff } from './staff'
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
  // These `opinions` and `tasks` replace the ones from `seedWork`, which they already include.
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
  // Comes last because it changes the finished place itself.
  if (community.name === '临湖社区') spoilRatings(place)
  return place
}
