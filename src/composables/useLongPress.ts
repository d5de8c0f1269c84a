import { onScopeDispose } from 'vue'

const LONG = 500 // ms

/** Gives the listeners (for `v-on`) that run `pressed` when a finger rests on an element; scrolling cancels it. */
export function useLongPress() {
  let timer: ReturnType<typeof setTimeout> | undefined
  const letGo = () => clearTimeout(timer)
  onScopeDispose(letGo)

  return (pressed: () => void) => ({
    pointerdown() {
      letGo()
      timer = setTimeout(pressed, LONG)
    },
    pointerup: letGo,
    pointerleave: letGo,
    pointercancel: letGo,
    contextmenu: (event: Event) => event.preventDefault(), // the browser's own answer to a long press
  })
}
