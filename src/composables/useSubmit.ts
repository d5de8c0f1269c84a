import { computed, reactive } from 'vue'
import { keepFocus } from '@/platform/focus'
import { back, stayFor, topPage, whenOnTop } from '@/platform/pages'
import { askToWait, hideLoading, hideToast, showLoading, toast } from '@/platform/toast'
import { failureText, isUnsure, UNSURE, UNSURE_IF_ADDED } from '@/units/failure'

export interface Outcome<T> {
  /** Said when the failure brings no message. */
  failed: string
  /** Makes a new record: sent again when nobody knows whether it was saved, it may be there twice. */
  adds?: boolean
  /** What is acted on, where a page offers the same for many things: one of them doesn't hold up another. */
  of?: string | number
  /** Covers the page with these words until the answer is there. */
  busy?: string
  /** Said on success. */
  done?: string
  /** Has the records read anew: runs on success, and also when nobody knows, so that the user can look. */
  changed?: () => void
  /** Runs on success only. */
  after?: (answer: T) => void
  /** Leaves so many milliseconds after success. Without this and `leave` the page stays and can send again. */
  backAfter?: number
  /** How many pages to go back. */
  backBy?: number
  /** Another way to leave than going back: to a tab, to another page, through a dialog. */
  leave?: (answer: T) => unknown
}

/**
 * Sends a form once, however often its button is tapped: from the tap until the page has left or the call has failed.
 * The page can't be left while the answer is on its way. Its fields stand in a `<fieldset :disabled="isSending">`: what
 * was typed meanwhile would be lost.
 */
export function useSubmit() {
  const underWay = reactive(new Map<Outcome<unknown>['of'], 'sending' | 'leaving'>())

  async function submit<T>(send: () => Promise<T>, outcome: Outcome<T>) {
    const { failed, adds, of, busy, done, changed, after, backAfter, backBy, leave } = outcome
    if (underWay.get(of) === 'sending') askToWait()
    if (underWay.has(of)) return
    underWay.set(of, 'sending')
    const page = topPage.value

    let answer: T
    if (busy) {
      hideToast() // what was said of the last try would lie over these words
      showLoading(busy)
    }
    try {
      answer = await stayFor(send)
    } catch (failure) {
      if (isUnsure(failure)) {
        toast(adds ? UNSURE_IF_ADDED : UNSURE, 6000)
        changed?.()
      } else {
        toast(failureText(failure, failed), 3000)
      }
      return
    } finally {
      underWay.delete(of)
      if (busy) hideLoading()
      void keepFocus()
    }

    if (leave || backAfter !== undefined) {
      underWay.set(of, 'leaving')
      setTimeout(() => whenOnTop(page, () => leave ? leave(answer) : back(backBy)), backAfter)
    }
    if (done) toast(done, backAfter || undefined, 'success')
    changed?.()
    after?.(answer)
  }

  return { isSending: computed(() => underWay.size > 0), isSendingFor: (of: Outcome<unknown>['of']) => underWay.has(of), submit }
}
