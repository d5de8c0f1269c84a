import { ref, watch } from 'vue'
import { hasOverlay } from '@/platform/overlays'
import { topPage } from '@/platform/pages'

/** A second tap within so many milliseconds was meant for what the first one hit. */
export const DOUBLE_TAP = 400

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
