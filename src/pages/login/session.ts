import { basicsUrl, setToken } from '@/api/community'
import { getOnline, getUser, roleTags, type LoginAnswer } from '@/api/session'
import { NO_CONNECTION, type HttpAnswer } from '@/platform/http'
import { switchTab } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/toast'
import { store } from '@/store'
import { setUserList } from '@/store/remembered'
import { isUnsure } from '@/units/failure'

/* ---- the token that a login needs, and that its code and picture belong to ---- */

const CODE_LIFE = 5 * 60_000 // ms

let coming: Promise<void> | undefined // the token that was asked for last
let used: string | undefined // the token that the last login has left with
let sent = 0 // logins, from all pages

/**
 * Takes a fresh token for a new login. The current one may keep a remembered account logged in: the login would bind it
 * to somebody else. Only where an SMS code is still waited for, its token stays: a phone short of memory drops the page
 * while its user reads the message.
 */
export function prepareToken() {
  storage.remove('user') // the next one is nobody's
  const code = storage.get('codeToken')
  const isWaiting = code?.server === basicsUrl() && code.token !== used && Math.abs(Date.now() - code.time) < CODE_LIFE
  store.set_token(isWaiting ? code.token : '')
  const mine: Promise<void> = (isWaiting ? Promise.resolve() : setToken())
    .catch((failure: unknown) => { if (!store.getToken()) throw failure }) // else only this answer came too late
    .finally(() => { if (coming === mine) coming = undefined })
  return coming = mine
}

/** Waits for the token, which is asked for unless it is there or on its way. */
export async function tokenReady() {
  if (!store.getToken()) await (coming ?? prepareToken())
}

/**
 * Waits for a token to ask for a code or a picture with, which then count with no other. One that a login was tried with
 * serves no further: the server may have forgotten it, or bound it to somebody.
 */
export const tokenForCode = () => used === store.getToken() ? prepareToken() : tokenReady()

/** From now on an SMS code is waited for. Not where somebody may be logged in with its token. */
export function noteCode() {
  if (used !== store.getToken()) storage.set('codeToken', { token: store.getToken(), server: basicsUrl(), time: Date.now() })
}

/** Before anything leaves that may use the code up, or bind its token to somebody. */
export const forgetCode = () => storage.remove('codeToken')

/* ---- who is logged in with it ---- */

/** Only the server can end a session: without its answer nobody knows. */
function stateAfter(failure: unknown) {
  const { statusCode = 500 } = failure as Partial<HttpAnswer>
  return statusCode < 500 ? 'ended' : 'unknown'
}

/** Whom the token belongs to. Asked on the off chance: a no ends this session, and nothing else. */
const tryUser = () => getUser({ isTrial: true }).then(user => user?.role ? user : 'unknown', stateAfter)

/** What a login names its user by. Not the same: an account may be named like the phone number of another. */
type Who = { phone: string } | { account: string }

async function isLoggedIn(who: Who) {
  const user = await tryUser()
  if (typeof user === 'string') return false
  return 'phone' in who ? String(user.phone) === who.phone : String(user.account) === who.account
}

/** With `code` 50001 the phone number has several accounts, and nobody is logged in yet. */
export const SEVERAL_ACCOUNTS = 50001

/**
 * Sends a login. A code serves only once: where an answer got lost, now or at the try before, the server is asked
 * whether it has let them in.
 */
export async function sendLogin(who: Who, send: () => Promise<LoginAnswer | ''>): Promise<LoginAnswer | ''> {
  const token = store.getToken()
  if (used === token && await isLoggedIn(who)) return {}
  if (token !== store.getToken()) return '' // another community was chosen meanwhile
  const code = storage.get('codeToken')
  forgetCode()
  used = token
  const mine = ++sent
  try {
    const answer = await send()
    if (answer && answer.code === SEVERAL_ACCOUNTS) used = undefined // nobody is logged in yet
    return answer
  } catch (failure) {
    if (mine !== sent) return '' // another page has sent one since, which may have logged its user in with this token
    if (!isUnsure(failure)) {
      // nobody is logged in: whoever has mistyped the code looks at the message again, and may find the page dropped
      if (code && token === store.getToken()) storage.set('codeToken', code)
      throw failure
    }
    if (await isLoggedIn(who)) return {}
    throw new Error(NO_CONNECTION)
  }
}

/** Whom the server has let in, at the second try if need be. */
export async function askUser(first = tryUser()) {
  const answer = await first
  return typeof answer === 'string' ? tryUser() : answer
}

/** Where every login ends: at the home tab, or at what stands between it and this user. */
export async function enter(user: Awaited<ReturnType<typeof askUser>>) {
  if (typeof user === 'string') {
    toast('身份信息异常!')
    return user
  }
  if (!storage.get('yinsiCommit')) return 'noConsent'
  if (!(roleTags as readonly string[]).includes(user.role.tag)) {
    toast('您没有登录权限!')
    return 'noRight'
  }
  storage.set('user', user)
  forgetCode() // another page or tab may have asked for one meanwhile
  setUserList()
  await switchTab('/pages/index/homeLayout')
  return 'home'
}

/** Goes on with the session that the phone still holds. Both questions go out at once: each start waits for them. */
export async function resume() {
  const [asked, user] = [getOnline({ isTrial: true }).then(() => 'online' as const, stateAfter), tryUser()]
  const state = await asked
  return state === 'online' ? enter(await askUser(user)) : state
}
