import { storage } from '@/platform/storage'
import { GetCurrentSheqv } from '@/units/tree'
import { requestPermissions } from './permissions'

const server = () => GetCurrentSheqv()?.baseUrl ?? ''

/** What the whole app shares beside the records in `storage`: the session token and its rules. */
export const store = {
  /** The session token; an empty text for a server that did not issue it. */
  getToken: () => storage.get('tokenServer') === server() ? (storage.get('token') ?? '') : '',

  /** Takes over a token of the current community's server. */
  set_token(token: string) {
    storage.set('token', token)
    storage.set('tokenServer', server())
  },

  requestPermissions,
}
