import { basicsUrl } from '@/api/community'
import { getToken as askToken } from '@/api/session'
import { storage } from '@/platform/storage'
import { requestPermissions } from './permissions'

/** Anything else, such as a login page of the local network, would make every later request fail. */
export const isToken = (body: unknown): body is string => typeof body === 'string' && /^[!-~]+$/.test(body)

/** What the whole app shares beside the records in `storage`: the session token and its rules. */
export const store = {
  /** The session token; an empty text for a server that did not issue it. */
  getToken: () => storage.get('tokenServer') === basicsUrl() ? (storage.get('token') ?? '') : '',

  /** Takes over a token of the current community's server. */
  set_token(token: string) {
    storage.set('token', token)
    storage.set('tokenServer', basicsUrl())
  },

  /**
   * Asks the current server for a token: it gives the same one back while that is logged in, else a new anonymous one.
   * Rejects when the community has changed meanwhile; a token that was taken over meanwhile stays.
   */
  async setToken() {
    const server = basicsUrl()
    const sent = store.getToken()
    const token = await askToken()
    if (server !== basicsUrl()) throw new Error('a token of another server')
    if (!isToken(token)) throw new Error('no token')
    if (sent === store.getToken()) store.set_token(token)
  },

  requestPermissions,
}
