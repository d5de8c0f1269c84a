// Keeps the place of whoever works by keyboard or with a screen reader. The browser forgets it when a button goes with its
// row, or is disabled while its page sends.
import { nextTick } from 'vue'

let last: Element | undefined
/** The page or dialog around it. */
let frame: HTMLElement | null | undefined

addEventListener('focusin', ({ target }) => {
  last = target as Element
  frame = last.closest<HTMLElement>('section[tabindex]')
})

addEventListener('focusout', async () => {
  await nextTick()
  if (!last?.isConnected) void keepFocus()
})

/** Once a sending has ended: its button has the focus again, or what is around it. A field would bring up the keyboard. */
export async function keepFocus() {
  await nextTick()
  if (document.activeElement !== document.body) return
  const place = last?.isConnected ? last.closest('button') : frame
  place?.focus({ preventScroll: true })
}
