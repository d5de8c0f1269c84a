import { generalPartyBranch, generalPartyBranchList, PartyBranch } from '@/api/organisation'
import type { Id } from '@/api/records'
import type { RoleTag } from '@/api/session'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/toast'
import { isLoggedIn, setOwn } from '@/store/own'
import { failureText } from '@/units/failure'
import { isSameCode } from '@/units/options'

interface Organisation {
  /** Finds and keeps what the organisation's pages work with. */
  keep(userId: Id): Promise<void>
  failed: string
}

const ownRow = <Row extends { userId: Id }>(rows: Row[], userId: Id) => rows.findLast(row => isSameCode(row.userId, userId))

const organisations: Partial<Record<RoleTag, Organisation>> = {
  PartyBranch: {
    async keep(userId) {
      const branch = ownRow((await PartyBranch({ Page: 1, PageSize: 100000 })).data, userId)
      if (branch) setOwn('partybranch', userId, branch)
    },
    failed: '未找到支部信息!',
  },
  GeneralPartyBranch: {
    async keep(userId) {
      const branch = ownRow((await generalPartyBranch()).data, userId)
      if (branch) setOwn('generalpartybranch', userId, branch)
    },
    failed: '未找到支部信息!',
  },
  PartyCommittee: {
    keep: async userId =>
      setOwn('generalbranchlist', userId, (await generalPartyBranchList()).partyGeneralBranchesList),
    failed: '未获取到总支部信息!',
  },
}

/** Brings the record of the organisation that the user logs in for, if it is one. False when it couldn't be had. */
export async function findOrganisation() {
  const user = storage.get('user')
  const organisation = user && organisations[user.role.tag]
  try {
    await organisation?.keep(user!.id)
    return true
  } catch (failure) {
    if (isLoggedIn(user!.id)) toast(failureText(failure, organisation!.failed))
    return false
  }
}
