import { setToken } from '@/api/community'
import { getOnline, getUser, roleTags, type LoginAnswer, type UserRecord } from '@/api/session'
import { NO_CONNECTION, type HttpAnswer } from '@/platform/http'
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

/** With `code` 50001 the phone number has several accounts, and nobody is logged in yet. */
export const SEVERAL_ACCOUNTS = 50001

/** The token that logins went out with last, and who may be logged in with it: their login was taken, or got no answer. */
let sent = { token: undefined as string | undefined, logins: new Set<string>() }

/**
 * Waits for a token to ask for a code or a picture with, which then count with no other. One that a login has gone out with
 * serves no further: the server may have forgotten it, or bound it to somebody.
 */
export const tokenForCode = () => sent.token === store.getToken() ? prepareToken() : tokenReady()

/**
 * Sends the login of a phone number or an account. A code serves only once: where an answer is missing, now or at the
 * try before, the online state is asked, and the login goes on from there. That doesn't tell who is logged in, so it
 * counts only where nobody else can be.
 */
export async function sendLogin(who: string, send: () => Promise<LoginAnswer | ''>): Promise<LoginAnswer | ''> {
  const token = store.getToken()
  if (sent.token !== token) sent = { token, logins: new Set() }
  const { logins } = sent
  const isKnown = logins.has(who)
  const state = isKnown && logins.size === 1 ? await onlineState() : 'ended'
  if (state === 'online') return {}
  if (state === 'ended') {
    logins.add(who)
    try {
      const answer = await send()
      logins.clear()
      if (!answer || answer.code !== SEVERAL_ACCOUNTS) logins.add(who)
      return answer
    } catch (failure) {
      if (!isUnsure(failure)) {
        if (!isKnown) logins.delete(who)
        throw failure
      }
      if (logins.size === 1 && await onlineState() === 'online') return {}
    }
  }
  throw new Error(NO_CONNECTION)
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
