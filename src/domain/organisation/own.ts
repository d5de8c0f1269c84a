// The party organisation that the user logs in for. Its record is kept once it was found, and asked for by whoever needs
// it sooner: a quick tap can come before the home has it.
import { generalPartyBranch, generalPartyBranchList, PartyBranch } from '@/api/organisation'
import { wholeList, type Id } from '@/api/records'
import type { RoleTag } from '@/api/session'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/toast'
import { getOwn, isLoggedIn, roleTag, setOwn, type Own, type OwnKey } from '@/store/own'
import { failureText } from '@/units/failure'
import { isSameCode } from '@/units/options'

export const NOT_FOUND = '未找到支部信息!'

/** Both ways to a record reject with the words for their failure. */
function ownRecord<Key extends OwnKey>(key: Key, ask: (userId: Id) => Promise<Own<Key> | undefined>, failed = NOT_FOUND) {
  async function find() {
    const { id } = storage.get('user')!
    const found = await ask(id).catch((failure: unknown) => { throw { message: failureText(failure, failed) } })
    if (found) setOwn(key, id, found)
    return found
  }

  async function get() {
    const record = getOwn(key) ?? await find()
    if (!record) throw { message: failed }
    return record
  }

  return { find, get }
}

const ownRow = <Row extends { userId: Id }>(rows: Row[], userId: Id) =>
  rows.filter(row => isSameCode(row.userId, userId)).pop()

const branch = ownRecord('partybranch', async userId => ownRow(await wholeList(PartyBranch, 100_000), userId))
const generalBranch = ownRecord('generalpartybranch', async userId => ownRow((await generalPartyBranch()).data, userId))
const committee = ownRecord(
  'generalbranchlist', async () => (await generalPartyBranchList()).partyGeneralBranchesList ?? [], '未获取到总支部信息!')

/** The whole record of a party branch. */
export const ownBranch = branch.get

/** A committee leads general branches or, where there are none, the branches themselves. */
export type OrganisationKind = 'branch' | 'generalBranch' | 'committeeOfGeneralBranches' | 'committeeOfBranches'

export interface Organisation {
  kind: OrganisationKind
  /** Empty for a committee: a community has only one. */
  id: Id
}

/** For screens that all three organisations have: what differs stands in a table by `kind`. */
export async function ownOrganisation(): Promise<Organisation> {
  switch (roleTag()) {
    case 'PartyBranch': return { kind: 'branch', id: (await branch.get()).id }
    case 'GeneralPartyBranch': return { kind: 'generalBranch', id: (await generalBranch.get()).id }
    default: return { kind: (await committee.get()).length ? 'committeeOfGeneralBranches' : 'committeeOfBranches', id: '' }
  }
}

const records: Partial<Record<RoleTag, { find(): Promise<unknown> }>> = {
  PartyBranch: branch, GeneralPartyBranch: generalBranch, PartyCommittee: committee,
}

/** Brings the record anew, if the user logs in for an organisation. False when it couldn't be had. */
export async function findOrganisation() {
  const user = storage.get('user')
  try {
    if (user) await records[user.role.tag]?.find()
    return true
  } catch (failure) {
    if (isLoggedIn(user!.id)) toast(failureText(failure, NOT_FOUND))
    return false
  }
}
