import { storage } from '@/platform/storage'
import { showToDoCount } from './badge'

/** Leaves the account: what belongs to the phone and the remembered accounts stay. */
export function leaveAccount() {
  storage.clearAccount()
  showToDoCount(0)
}

/** The server has ended the session: nothing stays. */
export function endSession() {
  storage.clear()
  showToDoCount(0)
}
