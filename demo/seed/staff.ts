import type {
  GeneralBranchRecord, GridMemberRecord, OrganisationMemberRow, PartyBranchRecord, PartyGroupRow, PartyMemberRecord,
} from '../../src/api/organisation'
import { idsAfter } from '../server/ids'
import type { DemoUser } from '../world'
import type { DemoCommunity } from './communities'
import { nameOf, telOf } from './names'

/** Who looks after a community, and how the party is organised there. */
export interface Staff {
  grids: Grid[]
  /** A grid has one member; a member may have several grids. */
  gridMembers: GridMember[]
  /** Empty where the committee leads its branches directly. */
  generalBranches: GeneralBranch[]
  partyBranches: PartyBranch[]
  partyGroups: PartyGroup[]
  partyMembers: PartyMember[]
}

export interface Grid {
  id: number
  name: string
}

export type GridMember = GridMemberRecord & { gridId: number }

export interface GeneralBranch extends GeneralBranchRecord {
  name: string
  secretary: string
}

export interface PartyBranch extends PartyBranchRecord {
  id: number
  gridId: number
  generalBranchId?: GeneralBranch['id']
  secretary: string
}

export type PartyGroup = Omit<PartyGroupRow, 'count'> & { id: number; partyBranchId: number }

export interface PartyMember extends PartyMemberRecord, OrganisationMemberRow {
  id: number
  name: string
  gridId: number
  partyBranchId: number
  partyGroupId: number
}

const counted = ['第一', '第二', '第三', '第四']
const groupsOfBranch = ['第一党小组', '第二党小组']
const membersOfGroup = 3
/** They give the first branch's lists a second page, and stand last among all members. Two have the same name. */
const furtherMembers: [name: string, gender: number][] = [
  ['李伟', 1], ['李伟', 1], ['韩雪', 2], ['欧阳文博', 1], ['方静', 2], ['石磊', 1], ['白露', 2], ['江涛', 1], ['夏敏', 2], ['孟凡', 1], ['秦芳', 2],
]
const workplaces = ['市第三中学', '区税务局', '市人民医院', '区水务局', '市公交公司', '退休', '区图书馆', '街道便民服务中心']
const positions = ['科员', '教师', '主任', '工程师', '副科长', '干事']

/**
 * Four grids, each with its party branch. The district's users take the first places; nobody logs in for the others.
 *
 * @param number the community's own, from 1; the ids of its records begin with it
 */
export function seedStaff(community: DemoCommunity, number: number, users: DemoUser[]): Staff {
  const nextId = idsAfter(number * 1000)
  const place = community.name.replace('社区', '')
  const usersOf = (tag: DemoUser['role']['tag']) =>
    users.filter(user => user.district === community.familyId && user.role.tag === tag)
  /** This user, or somebody without an account. */
  const person = (user: DemoUser | undefined) => {
    const id = nextId()
    return user
      ? { userId: user.id, name: user.nickname, tel: user.phone }
      : { userId: id, name: nameOf(id % 650), tel: telOf(id) }
  }

  const grids = counted.map((count): Grid => ({ id: nextId(), name: `${place}${count}网格` }))

  const gridUsers = usersOf('GridMember')
  const gridMembers = grids.map((grid, i): GridMember => ({
    // the second user has the third grid too
    ...person(gridUsers[i === 2 ? 1 : i]),
    gridId: grid.id,
    gridName: grid.name,
  }))

  const hasGeneralBranches = community.prefix !== '/backend_core'
  const generalBranches = (hasGeneralBranches ? ['第一', '第二'] : []).map((count, i): GeneralBranch => {
    const id = nextId()
    const userId = usersOf('GeneralPartyBranch')[i]?.id ?? nextId()
    return { id, userId, name: `${place}${count}党总支`, secretary: nameOf(id % 650) }
  })

  const partyBranches = grids.map((grid, i): PartyBranch => {
    const id = nextId()
    return {
      id,
      userId: usersOf('PartyBranch')[i]?.id ?? nextId(),
      gridId: grid.id,
      partyBranchName: `${place}${counted[i]}支部`,
      generalBranchId: generalBranches[i >> 1]?.id,
      secretary: nameOf(id % 650),
    }
  })

  function memberOf(group: Omit<PartyGroup, 'partyMember' | 'userId'>, user?: DemoUser): PartyMember {
    const id = nextId()
    const branch = partyBranches.find(one => one.id === group.partyBranchId)!
    const gridMember = gridMembers.find(one => one.gridId === branch.gridId)!
    return {
      id,
      ...person(user),
      gridId: branch.gridId,
      gridName: gridMember.gridName,
      gridMemberName: gridMember.name,
      gridMemberTel: gridMember.tel,
      partyBranchId: branch.id,
      partyBranchName: branch.partyBranchName,
      partyGroupId: group.id,
      partyGroup: group.partyGroups,
      leader: false,
      gender: id % 2 + 1,
      birthdayOrAge: `${1962 + id * 7 % 36}-0${1 + id % 9}-1${id % 10}`,
      joinpartyTime: `${1990 + id * 7 % 30}-07-01`,
      workUnits: workplaces[id % workplaces.length],
      position: positions[id % positions.length],
    }
  }

  const partyUsers = usersOf('PartyMember')
  const partyMembers: PartyMember[] = []
  const partyGroups = partyBranches.flatMap(branch => groupsOfBranch.map((name): PartyGroup => {
    const group = { id: nextId(), partyBranchId: branch.id, partyGroups: name }
    const members = Array.from({ length: membersOfGroup }, (_, m) =>
      ({ ...memberOf(group, partyUsers[partyMembers.length + m]), leader: m === 0 }))
    partyMembers.push(...members)
    return { ...group, partyMember: members[0]!.name, userId: members[0]!.userId }
  }))
  partyMembers.push(...furtherMembers.map(([name, gender], i) =>
    ({ ...memberOf(partyGroups[i % groupsOfBranch.length]!), name, gender })))

  return { grids, gridMembers, generalBranches, partyBranches, partyGroups, partyMembers }
}

/** The members who look after households. */
export const carersAmong = (partyMembers: PartyMember[]) => partyMembers.slice(0, -furtherMembers.length)
