import { WHOLE_LIST } from '@/api/records'
import { getGridmemberPermissions, getRemoveMemberList, type RemovedPersonRecord } from '@/api/registers'
import type { UserRecord } from '@/api/session'
import { isRunning } from '@/domain/person/access'
import { isSameCode } from '@/units/options'

const ALL = { page: 1, pageSize: WHOLE_LIST }

/** A grant that can't be looked up counts as none. */
const hasAccess = ({ id }: UserRecord) => getGridmemberPermissions(ALL)
  .then(({ data }) => data.some(grant => isSameCode(grant.gridMemberId, id) && isRunning(grant)))
  .catch(() => false)

/** A row that was loaded before the access began came without its number. */
async function askAgain({ id, name }: RemovedPersonRecord) {
  const { data } = await getRemoveMemberList({ ...ALL, name })
  const person = data.find(one => one.id === id)
  return person && (person.idNumber ?? '')
}

/** A removed person's identity number: empty when there is none, missing when the user may not see it. */
export async function visibleIdNumber(person: RemovedPersonRecord, user?: UserRecord) {
  const role = user?.role.tag
  if (role === 'AdminMember' || role === 'CommunitySecretary') return person.idNumber ?? ''
  const isAllowed = user && role === 'GridMember' && await hasAccess(user)
  return isAllowed ? person.idNumber || askAgain(person) : undefined
}
