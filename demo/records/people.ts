import type { MetaEntry, PersonRecord, RemoveType, VacantHouseRow } from '../../src/api/household'
import type { Id } from '../../src/api/records'
import { refuse, type Caller } from '../server/frame'

/** The residents of a community, and what is known of their homes. */
export interface People {
  /** The newest first. */
  households: Household[]
  removedMembers: RemovedResident[]
  heldLabels: HeldLabel[]
  vacantHouses: VacantHouseRow[]
  /** By grid member (user id): until when identity numbers may be seen, in milliseconds. */
  accessEnds: Map<Id, number>
}

export interface Household {
  id: number
  gridId: number
  /** The account of the party member who looks after it. */
  partyMemberId?: Id
  isTemperatureNormal: boolean
  /** In the order of their registration. When the last one is removed, the household is gone from all lists. */
  members: Resident[]
}

/** What is stored of a person; age, grid and head are looked up when somebody asks. */
export interface Resident extends PersonRecord {
  id: number
  lastUpdateTime?: string
}

export interface RemovedResident extends Resident {
  /** The household. */
  familyId: number
  removeType: RemoveType
  removeReason: string
  operationName: string
}

export interface HeldLabel extends Pick<MetaEntry, 'comment' | 'param'> {
  memberId: number
  metaId: number
  operator: string
  createDate: string
}

/** The households that are the caller's business. */
export function householdsOf(caller: Caller): Household[] {
  const { user, place } = caller
  const inhabited = place.households.filter(one => one.members.length)
  switch (user.role.tag) {
    case 'GridMember': return inhabited.filter(one => hasGrid(caller, one.gridId))
    case 'PartyMember': return inhabited.filter(one => one.partyMemberId === user.id)
    case 'CommunitySecretary':
    case 'AdminMember': return inhabited
    default: throw refuse('您没有查看居民信息的权限!', 403)
  }
}

/** A household in the caller's care. */
export function householdWith(caller: Caller, id: Id) {
  const household = householdsOf(caller).find(one => one.id === Number(id))
  if (!household) throw refuse('该住户不存在或不在您的管理范围内!', 404)
  return household
}

/** Whether the caller is the grid's own grid member. */
export const hasGrid = ({ user, place }: Caller, gridId: number) =>
  place.gridMembers.some(one => one.userId === user.id && one.gridId === gridId)

/** The grids of which the caller is the grid member. */
export const ownGrids = (caller: Caller) => caller.place.grids.filter(grid => hasGrid(caller, grid.id))

/** A person in the caller's care, and the household; to everybody else, there is no such person. */
export function residentOf(caller: Caller, id: Id | undefined) {
  for (const household of householdsOf(caller)) {
    const resident = household.members.find(one => one.id === Number(id))
    if (resident) return { household, resident }
  }
  throw refuse('该人员不存在或不在您的管理范围内!', 404)
}

/** Grid members see identity numbers for as long as they have been allowed to, party members never. */
export function seesIdNumbers({ user, place }: Caller) {
  const { tag } = user.role
  if (tag === 'GridMember') return (place.accessEnds.get(user.id) ?? 0) > Date.now()
  return tag === 'CommunitySecretary' || tag === 'AdminMember'
}
