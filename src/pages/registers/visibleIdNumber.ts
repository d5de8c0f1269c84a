import { getGridmemberPermissions, getRemoveMemberList, type RemovedPersonRecord } from '@/api/registers'
import type { UserRecord } from '@/api/session'
import { isRunning } from '@/domain/person/access'
import { isSameCode } from '@/units/options'

const ALL = { page: 1, pageSize: 10_000 }

async function hasAccess({ id }: UserRecord) {
  const { data } = await getGridmemberPermissions(ALL)
  return data.some(grant => isSameCode(grant.gridMemberId, id) && isRunning(grant))
}

/** A row that was loaded before the access began came without its number. */
async function askAgain({ id, name }: RemovedPersonRecord) {
  const { data } = await getRemoveMemberList({ ...ALL, name })
  const person = data.find(one => one.id === id)
  return person && (person.idNumber ?? '')
}

/** A removed person's identity number: empty when there is none, missing when the user may not see it or it can't be had. */
export async function visibleIdNumber(person: RemovedPersonRecord, user?: UserRecord) {
  const role = user?.role.tag
  if (role === 'AdminMember' || role === 'CommunitySecretary') return person.idNumber ?? ''
  if (!user || role !== 'GridMember') return undefined
  try {
    return await hasAccess(user) ? person.idNumber || await askAgain(person) : undefined
  } catch (failure) {
    console.error('the identity number can\'t be had', failure)
    return undefined
  }
}
