import { reactive } from 'vue'

export type ToastIcon = 'none' | 'success'

/** What `components/shell/ToastHost.vue` draws. */
export const notice = reactive({ text: '', icon: 'none' as ToastIcon, count: 0, loading: '', progress: '' })

let timer: ReturnType<typeof setTimeout> | undefined

export function toast(text: string, duration = 1500, icon: ToastIcon = 'none') {
  clearTimeout(timer)
  Object.assign(notice, { text, icon, count: notice.count + 1 })
  timer = setTimeout(hideToast, duration)
}

export const hideToast = () => { notice.text = '' }

/** The app's usual short toast. */
export const $tip = (text: string, duration = 1000, icon: ToastIcon = 'none') => toast(text, duration, icon)

/** Covers the page until `hideLoading`, so that nothing is tapped twice. */
export const showLoading = (text = '加载中') => { notice.loading = text }
export const hideLoading = () => { notice.loading = '' }

/** Counts how often the user has gone elsewhere. */
let departures = 0

/** The user goes elsewhere, and waits no more for what was asked for here. */
export function endWaiting() {
  departures++
  hideLoading()
}

/** Gives the way to ask later, when something has arrived or failed: does the user still wait for it? */
export function beginWaiting() {
  const before = departures
  return () => departures === before
}

/** Answers a tap that has to wait for the server, unless the cover says so already. */
export function askToWait() {
  if (!notice.loading) toast('正在提交，请稍候')
}

/** For an upload, which may take minutes: covers the page, unless it is covered, and says how much has left. */
export async function withProgress<T>(send: (onSent: (share: number) => void) => Promise<T>) {
  const isCovered = !!notice.loading
  if (!isCovered) {
    hideToast()
    showLoading('提交中')
  }
  try {
    // the last per cent is the answer
    return await send(share => { notice.progress = `${Math.floor(share * 99)}%` })
  } finally {
    notice.progress = ''
    if (!isCovered) hideLoading()
  }
}

const PATIENCE = 400 // ms

/**
 * For what is mostly there at once. On a weak signal it takes a while: then the user sees that the tap has counted, unless
 * it is no longer wanted.
 */
export async function withPatience<T>(coming: Promise<T>, isWanted = () => true) {
  const isWaiting = beginWaiting()
  let isSaid = false
  const timer = setTimeout(() => {
    isSaid = isWaiting() && isWanted() && !notice.loading
    if (isSaid) showLoading()
  }, PATIENCE)
  try {
    return await coming
  } finally {
    clearTimeout(timer)
    if (isSaid && isWaiting()) hideLoading()
  }
}
