import { setToken } from '@/api/community'
import { getOnline, getUser, roleTags, type LoginAnswer, type UserRecord } from '@/api/session'
import type { HttpAnswer } from '@/platform/http'
import { switchTab } from '@/platform/pages'
import { storage } from '@/platform/storage'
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
function stateAfter(failure: unknown) {
  const { statusCode = 500 } = failure as Partial<HttpAnswer>
  return statusCode < 500 ? 'ended' : 'unknown'
}

/** Whether the token is logged in. Asked on the off chance, like `tryUser`: a no ends this session, and nothing else. */
export const onlineState = () => getOnline({ isTrial: true }).then(() => 'online' as const, stateAfter)

/** Who the token belongs to. */
export const tryUser = () => getUser({ isTrial: true }).catch(stateAfter)

/** The login that was sent last. Whichever answer went missing after it, it may have let its user in. */
let sent: { token?: string; who?: string } = {}

/**
 * Waits for a token to ask for a code or a picture with, which then count with no other. One that a login has gone out with
 * serves no further: the server may have forgotten it, or bound it to somebody.
 */
export const tokenForCode = () => sent.token === store.getToken() ? prepareToken() : tokenReady()

/**
 * Sends the login of a phone number or an account. A code serves only once: where an answer is missing, now or at the
 * try before, the online state is asked, and the login goes on from there.
 */
export async function sendLogin(who: string, send: () => Promise<LoginAnswer | ''>): Promise<LoginAnswer | ''> {
  const token = store.getToken()
  const state = sent.token === token && sent.who === who ? await onlineState() : 'ended'
  if (state === 'online') return {}
  if (state === 'ended') {
    const earlier = sent.token === token ? sent.who : undefined
    sent = { token, who }
    try {
      return await send()
    } catch (failure) {
      if (!isUnsure(failure)) {
        sent.who = earlier // who may still be logged in
        throw failure
      }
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

/** Who the server takes this phone's user for, at the second try if need be. */
export async function askUser(first = tryUser()) {
  const answer = await first
  const user = typeof answer === 'string' ? await tryUser() : answer
  return typeof user === 'string' || user?.role ? user : 'unknown'
}
