// Party groups, branches and general branches: who is in them, and which of them are the caller's business.
import type { Id } from '../../src/api/records'
import type { PartyBranch, PartyMember } from '../seed/staff'
import { refuse, type Caller } from '../server/frame'
import type { Place } from '../world'

export interface Unit {
  id: Id
  name: string
  members: PartyMember[]
}

const organisationTags = ['PartyBranch', 'GeneralPartyBranch', 'PartyCommittee'] as const

export const isOrganisation = ({ user }: Caller) => organisationTags.some(tag => tag === user.role.tag)

export const branchesUnder = (place: Place, generalBranchId: Id) =>
  place.partyBranches.filter(one => one.generalBranchId === generalBranchId)

export const membersIn = (place: Place, branches: PartyBranch[]) =>
  place.partyMembers.filter(member => branches.some(branch => branch.id === member.partyBranchId))

export const groupUnits = (place: Place, branch: PartyBranch) => place.partyGroups
  .filter(group => group.partyBranchId === branch.id)
  .map(group => ({ ...group, name: group.partyGroups, members: place.partyMembers.filter(one => one.partyGroupId === group.id) }))

export const branchUnits = (place: Place, branches: PartyBranch[]) =>
  branches.map(branch => ({ ...branch, name: branch.partyBranchName, members: membersIn(place, [branch]) }))

export const generalBranchUnits = (place: Place) =>
  place.generalBranches.map(general => ({ ...general, members: membersIn(place, branchesUnder(place, general.id)) }))

// What the caller may read: a branch itself, a general branch its branches, the committee all.

const notYours = (what: string) => refuse(`该${what}不存在或不在您的管理范围内!`, 403)

const generalBranchesOf = ({ user, place }: Caller) =>
  place.generalBranches.filter(one => user.role.tag === 'PartyCommittee' || one.userId === user.id)

export function branchesOf(caller: Caller) {
  const { user, place } = caller
  const generalBranches = generalBranchesOf(caller)
  return place.partyBranches.filter(branch => user.role.tag === 'PartyCommittee' || branch.userId === user.id
    || generalBranches.some(one => one.id === branch.generalBranchId))
}

export function branchOf(caller: Caller, id: Id | undefined) {
  const branch = branchesOf(caller).find(one => one.id === Number(id))
  if (!branch) throw notYours('支部')
  return branch
}

export function generalBranchOf(caller: Caller, id: Id | undefined) {
  const generalBranch = generalBranchesOf(caller).find(one => one.id === Number(id))
  if (!generalBranch) throw notYours('党总支')
  return generalBranch
}

export function groupOf(caller: Caller, branchId: Id, id: Id) {
  const group = groupUnits(caller.place, branchOf(caller, branchId)).find(one => one.id === Number(id))
  if (!group) throw notYours('党小组')
  return group
}

/** Found by the member id, or by that of the member's account; another organisation's member is refused. */
export function memberOf(caller: Caller, key: 'id' | 'userId', id: Id | undefined) {
  const member = membersIn(caller.place, branchesOf(caller)).find(one => String(one[key]) === String(id))
  if (!member) throw notYours('党员')
  return member
}

/** The branch that is calling, if one is. */
export const ownBranch = ({ user, place }: Caller) => place.partyBranches.find(one => one.userId === user.id)

/** The party member who is calling. */
export function ownMember({ user, place }: Caller) {
  const member = place.partyMembers.find(one => one.userId === user.id)
  if (!member) throw refuse('您没有此操作的权限!', 403)
  return member
}
