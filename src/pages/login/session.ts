import { getUser, imagecaptch, roleTags, type UserRecord } from '@/api/session'
import { switchTab } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/toast'
import { store } from '@/store'
import { setUserList } from '@/store/remembered'

/**
 * Takes a fresh token for a new login. The current one may keep a remembered account logged in: the login would bind it
 * to somebody else.
 */
export async function prepareToken() {
  store.set_token('')
  try {
    await store.setToken()
  } catch (failure) {
    if (!store.getToken()) throw failure // else only this answer came too late
  }
}

/** A picture whose text only people can read. It belongs to the token, which therefore comes first. */
export async function newCaptcha() {
  if (!store.getToken()) await prepareToken()
  return imagecaptch()
}

export const mayLogIn = ({ role }: UserRecord) => (roleTags as readonly string[]).includes(role.tag)

/** Where every login ends. */
export function goHome() {
  setUserList()
  return switchTab('/pages/index/homeLayout')
}

/** Who the server takes this phone's user for; says so itself when that can't be learned. */
export async function askUser(): Promise<UserRecord | undefined> {
  const user = await getUser().catch(() => undefined)
  if (user?.role) return user
  toast('身份信息异常!')
  return undefined
}

/** What follows once the server takes the token for logged in: who is it, and what stands between them and the home tab? */
export async function enter(): Promise<'home' | 'consent' | 'refused' | 'unknown'> {
  const user = await askUser()
  if (!user) return 'unknown'
  storage.set('user', user)
  if (!storage.get('yinsiCommit')) return 'consent'
  if (!mayLogIn(user)) return 'refused'
  await goHome()
  return 'home'
}
