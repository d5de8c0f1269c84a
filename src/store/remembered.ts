import type { RememberedAccount, UserRecord } from '@/api/session'
import { storage } from '@/platform/storage'
import { store } from '@/store'

/** The accounts that logged in on this phone, one entry a user, whatever the community. */
export const userList = (): RememberedAccount[] => storage.get('userList') ?? []

/** The same user may come with a number or with its text. */
export const isUser = (id: UserRecord['id']) => ({ user }: RememberedAccount) => String(user.id) === String(id)

/** The user has to log in again on this phone. */
export const forget = (id: UserRecord['id']) =>
  storage.set('userList', userList().filter(account => !isUser(id)(account)))

/** Remembers who is logged in now: at the old place in the list, if there is one. */
export function setUserList() {
  const shequmessage = storage.get('shequmessage')
  const user = storage.get('user')
  if (!shequmessage || !user) return
  const list = userList()
  const known = list.findIndex(isUser(user.id))
  list.splice(known < 0 ? list.length : known, 1, { shequmessage, user, token: store.getToken() })
  storage.set('userList', list)
}
