import { ref, watch } from 'vue'
import { hasOverlay, overlays } from '@/platform/overlays'
import { topPage } from '@/platform/pages'

/** A second tap within so many milliseconds was meant for what the first one hit. */
export const DOUBLE_TAP = 400

/** Two taps of a finger on one spot lie so many pixels apart at most. */
const SPOT = 25

/** One double tap is one step: what has come to lie under the finger since the first tap doesn't take the second one. */
export function ignoreSecondTaps() {
  const shownNow = () => [topPage.value, ...overlays].map(one => one?.id).join()
  let last = { x: 0, y: 0, time: -DOUBLE_TAP, shown: '', button: null as Element | null }

  addEventListener('touchend', event => {
    const { clientX: x, clientY: y } = event.changedTouches[0]!
    const time = event.timeStamp
    const button = (event.target as Element).closest('button')
    const isSecond = time - last.time < DOUBLE_TAP && Math.hypot(x - last.x, y - last.y) < SPOT
    const hasChanged = last.shown !== shownNow() || last.button?.isConnected === false
    if (isSecond && hasChanged && !button?.matches('.goesBack')) { // the arrow's own shield lets one go back fast
      if (event.cancelable) event.preventDefault() // then no click follows
      last = { ...last, x, y, time } // a third tap is no more meant than the second
    } else {
      last = { x, y, time, shown: shownNow(), button }
    }
  }, { capture: true, passive: false })
}

/**
 * Tells a button to take no tap for a moment, since something else has just lain in its place: a page or a dialog that
 * has closed, or whatever `shield` is called for.
 */
export function useShield() {
  const isShielded = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  function shield() {
    isShielded.value = true
    clearTimeout(timer)
    timer = setTimeout(() => { isShielded.value = false }, DOUBLE_TAP)
  }
  watch([topPage, hasOverlay], shield)

  return { isShielded, shield }
}
