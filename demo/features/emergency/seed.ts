/*
 * Picks the persons under control from households already seeded, so grids, households and users
 * must exist before it runs. Those from the first grid go first, which puts the ones with a
 * responsible account at the start of the list.
 */
import type { People } from '../../records/people'
import type { DemoCommunity } from '../../seed/communities'
import type { Staff } from '../../seed/staff'
import type { DemoUser } from '../../world'
import type { Emergency } from './emergency'

/** Eight of those who came back from a region at risk. Six live in the first grid and have somebody responsible. */
export function seedEmergency({ grids, households }: Staff & People, community: DemoCommunity, users: DemoUser[]): Emergency {
  const responsible = users.find(one => one.district === community.familyId && one.role.tag === 'ControlResponsiblePerson')
  const returned = (isInFirstGrid: boolean) => households
    .filter(one => (one.gridId === grids[0]!.id) === isInFirstGrid)
    .flatMap(one => one.members).filter(one => one.temperatureDetection === 1)
  const near = returned(true)
  // Five with a phone and one without, as far as the households yield them: `slice` takes fewer
  // without complaint.
  const inCharge = [...near.filter(one => one.tel).slice(0, 5), ...near.filter(one => !one.tel).slice(0, 1)]

  // Positions 2 and 6 get no temperature duty, as 2 % 4 and 6 % 4 are both 2.
  return {
    controlled: [...inCharge, ...returned(false).filter(one => one.tel).slice(0, 2)].map((person, i) => ({
      personId: person.id,
      responsibleId: inCharge.includes(person) ? responsible?.id : undefined,
      hasTemperatureDuty: i % 4 !== 2,
    })),
    controlLogs: [],
  }
}
