// Keeps the place of whoever works by keyboard or with a screen reader. The browser forgets it when a button goes with its
// row, or is disabled while its page sends.
import { nextTick } from 'vue'

/** What had the focus last: on a page, and in a dialog over it. */
let onPage: Element | undefined
let inDialog: Element | undefined

addEventListener('focusin', event => {
  const target = event.target as Element
  if (target.closest('[role=dialog]')) inDialog = target
  else onPage = target
})

addEventListener('focusout', async ({ target }) => {
  await nextTick()
  if (!(target as Element).isConnected) void keepFocus()
})

/** Once a sending or a dialog has ended: gives the focus, if it is lost, back to its button, or to what lies on top. */
export async function keepFocus() {
  await nextTick()
  const place = [inDialog, onPage].find(one => one?.isConnected)
  if (place?.matches('input, textarea')) return // would bring up the keyboard
  for (const one of [place?.closest('button'), ...document.querySelectorAll<HTMLElement>('section[tabindex]')]) {
    if (document.activeElement !== document.body) return
    one?.focus({ preventScroll: true }) // what is disabled or covered doesn't take it
  }
}
