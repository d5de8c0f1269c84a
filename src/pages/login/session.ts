import { setToken } from '@/api/community'
import { getOnline, getUser, roleTags, type LoginAnswer, type UserRecord } from '@/api/session'
import type { HttpAnswer } from '@/platform/http'
import { switchTab } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/toast'
import { store } from '@/store'
import { setUserList } from '@/store/remembered'
import { isUnsure } from '@/units/failure'

let coming: Promise<void> | undefined // the token that was asked for last

/**
 * Takes a fresh token for a new login. The current one may keep a remembered account logged in: the login would bind it
 * to somebody else.
 */
export function prepareToken() {
  storage.remove('user') // the fresh one is nobody's
  store.set_token('')
  const mine: Promise<void> = setToken()
    .catch((failure: unknown) => { if (!store.getToken()) throw failure }) // else only this answer came too late
    .finally(() => { if (coming === mine) coming = undefined })
  return coming = mine
}

/** Waits for the token, which is asked for unless it is there or on its way. */
export async function tokenReady() {
  if (!store.getToken()) await (coming ?? prepareToken())
}

/** Only the server can end a session: without its answer nobody knows. */
export async function onlineState(): Promise<'online' | 'ended' | 'unknown'> {
  try {
    await getOnline({ isTrial: !storage.get('user') })
    return 'online'
  } catch (failure) {
    const { statusCode = 500 } = failure as Partial<HttpAnswer>
    return statusCode < 500 ? 'ended' : 'unknown'
  }
}

/** The login that was sent last. Whichever answer went missing after it, it may have let its user in. */
let sent = { token: '', who: '' }

/**
 * Sends the login of a phone number or an account. A code serves only once: where an answer is missing, now or at the
 * try before, the online state is asked, and the login goes on from there.
 */
export async function sendLogin(who: string, send: () => Promise<LoginAnswer | ''>): Promise<LoginAnswer | ''> {
  const token = store.getToken()
  const state = sent.token === token && sent.who === who ? await onlineState() : 'ended'
  if (state === 'online') return {}
  if (state === 'ended') {
    sent = { token, who }
    try {
      return await send()
    } catch (failure) {
      if (!isUnsure(failure)) throw failure
      if (await onlineState() === 'online') return {}
    }
  }
  throw new Error('网络连接失败，请重试！')
}

export const mayLogIn = ({ role }: UserRecord) => (roleTags as readonly string[]).includes(role.tag)

/** Where every login ends. */
export function goHome() {
  setUserList()
  return switchTab('/pages/index/homeLayout')
}

/** Who the token belongs to. May be asked before it is known to be logged in: a refusal has no consequences. */
export const tryUser = () => getUser({ isTrial: true }).catch(() => undefined)

/** Who the server takes this phone's user for, at the second try if need be; says so itself when that can't be learned. */
export async function askUser(first = tryUser()): Promise<UserRecord | undefined> {
  const user = await first ?? await getUser().catch(() => undefined)
  if (user?.role) return user
  toast('身份信息异常!')
  return undefined
}

/** What follows once the server takes the token for logged in: who is it, and what stands between them and the home tab? */
export async function enter(asked = tryUser()): Promise<'home' | 'consent' | 'refused' | 'unknown'> {
  const user = await askUser(asked)
  if (!user) return 'unknown'
  storage.set('user', user)
  if (!storage.get('yinsiCommit')) return 'consent'
  if (!mayLogIn(user)) return 'refused'
  await goHome()
  return 'home'
}
