import { ref } from 'vue'
import { back, topPage } from '@/platform/pages'
import { hideLoading, showLoading, toast } from '@/platform/toast'
import { failureText } from '@/units/failure'

interface Outcome<T> {
  /** Said when the failure brings no message. */
  failed: string
  /** Covers the page with these words until the answer is there. */
  busy?: string
  /** Said on success. */
  done?: string
  /** Runs on success, for example to tell other pages. */
  after?: (answer: T) => void
  /** Goes back so many milliseconds after success; without it the page stays and can send again. */
  backAfter?: number
  /** How many pages to go back. */
  backBy?: number
}

/** Sends a form once, however often its button is tapped: from the tap until the page has left or the call has failed. */
export function useSubmit() {
  const isSending = ref(false)

  async function submit<T>(send: () => Promise<T>, { failed, busy, done, after, backAfter, backBy }: Outcome<T>) {
    if (isSending.value) return
    isSending.value = true
    const page = topPage.value

    let answer: T
    if (busy) showLoading(busy)
    try {
      answer = await send()
    } catch (failure) {
      isSending.value = false
      toast(failureText(failure, failed), 3000)
      return
    } finally {
      if (busy) hideLoading()
    }

    if (backAfter === undefined) isSending.value = false
    else setTimeout(() => { if (topPage.value === page) back(backBy) }, backAfter)
    if (done) toast(done, backAfter, 'success')
    after?.(answer)
  }

  return { isSending, submit }
}
