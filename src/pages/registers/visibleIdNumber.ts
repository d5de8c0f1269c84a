import { wholeList } from '@/api/records'
import { getRemoveMemberList, type RemovedPersonRecord } from '@/api/registers'
import type { UserRecord } from '@/api/session'
import { hasGrant } from '@/domain/person/access'

/** A row that was loaded before the access began came without its number. */
async function askAgain({ id, name }: RemovedPersonRecord) {
  const namesakes = await wholeList(({ Page, PageSize }) => getRemoveMemberList({ page: Page, pageSize: PageSize, name }))
  const person = namesakes.find(one => one.id === id)
  return person && (person.idNumber ?? '')
}

/** A removed person's identity number: empty when there is none, missing when the user may not see it. */
export async function visibleIdNumber(person: RemovedPersonRecord, user?: UserRecord) {
  const role = user?.role.tag
  if (role === 'AdminMember' || role === 'CommunitySecretary') return person.idNumber ?? ''
  const isAllowed = user && role === 'GridMember' && await hasGrant(user)
  return isAllowed ? person.idNumber || askAgain(person) : undefined
}
