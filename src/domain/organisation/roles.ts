import type { RoleTag } from '@/api/session'
import { roleTag } from '@/store/own'
import { editionFor, type Edition } from '@/units/edition'

interface Role {
  /** Under which the role's own pages lie. */
  folder: string
  /** How the role names itself to a member's detail. */
  tiaozhuan: string
  /** The field of a member that names their unit. */
  unit: 'partyGroup' | 'partyBranchName'
}

const roles: Partial<Record<RoleTag, Role>> = {
  PartyBranch: { folder: 'partybranch', tiaozhuan: 'partybranch', unit: 'partyGroup' },
  PartyCommittee: { folder: 'committee', tiaozhuan: 'committee', unit: 'partyBranchName' },
  GeneralPartyBranch: { folder: 'generalPartyBranch', tiaozhuan: 'partygeneralbranch', unit: 'partyBranchName' },
}

export const isPartyBranch = () => roleTag() === 'PartyBranch'

/** Of a user who logs in for a party organisation. */
export const ownRole = () => roles[roleTag()!]!

/** The path of a page that the three organisations share, as seen from a page of this edition. */
export const sharedPath = (edition: Edition, route: string) => `/${editionFor(roleTag()!, edition)}/${route}`

/** The same for a page that each has in its own folder. */
export const rolePath = (edition: Edition, route: string) => sharedPath(edition, `${ownRole().folder}/${route}`)
