import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'

const TRIGGER = 56 // px the list comes down before letting go refreshes it
const SHOWN_FOR = 800 // ms

/** On iOS 15, Safari reloads the app where a page is drawn down at its top and nothing holds it back. */
const mayReload = () => !CSS.supports('overscroll-behavior', 'contain')
/** The page, or something on it that scrolls by itself, such as a long text in its field. Not the window: a keyboard moves it. */
const isScrolled = (touched: Element | null, page: Element): boolean =>
  !!touched && (touched.scrollTop > 0 || (touched !== page && isScrolled(touched.parentElement, page)))

/** Pulling an element down at its top: `pulled` px so far, what a `hint` says to it, `isBusy` while the refresh shows. */
export function usePullDown(element: Ref<HTMLElement | null>, isOn: () => boolean, refresh: () => void) {
  const pulled = ref(0)
  const isBusy = ref(false)
  const hint = computed(() => {
    if (isBusy.value) return '正在刷新...'
    return pulled.value < TRIGGER ? '继续下拉刷新' : '松开立即刷新'
  })
  let startX = 0
  let startY = 0
  let isPulling = false
  let gesture: AbortController | undefined

  function start({ touches, target }: TouchEvent) {
    if (isPulling) pulled.value = 0 // a second finger ends it
    isPulling = (isOn() || mayReload()) && !isBusy.value && touches.length === 1 && !isScrolled(target as Element, element.value!)
    startX = touches[0]!.clientX
    startY = touches[0]!.clientY
    if (isPulling) follow(target!)
  }

  /** A touch stays with what it began on, and no longer bubbles once that is gone: an outline, when the rows come. */
  function follow(touched: EventTarget) {
    gesture?.abort()
    gesture = new AbortController()
    const { signal } = gesture
    touched.addEventListener('touchmove', move as EventListener, { passive: false, signal })
    touched.addEventListener('touchend', end, { signal })
    touched.addEventListener('touchcancel', end, { signal })
  }

  function move(event: TouchEvent) {
    if (!isPulling) return
    const down = event.touches[0]!.clientY - startY
    const aside = Math.abs(event.touches[0]!.clientX - startX)
    if (pulled.value === 0 && (down <= 0 || aside > down)) {
      isPulling = false // an ordinary scroll, or a swipe
      return
    }
    if (event.cancelable) event.preventDefault()
    if (isOn()) pulled.value = Math.max(0, down) ** 0.85
  }

  function end() {
    gesture?.abort()
    if (!isPulling) return
    isPulling = false
    if (pulled.value < TRIGGER) {
      pulled.value = 0
      return
    }
    pulled.value = TRIGGER
    isBusy.value = true
    setTimeout(() => {
      pulled.value = 0
      isBusy.value = false
    }, SHOWN_FOR)
    refresh()
  }

  const listen = (target: HTMLElement | null, how: 'addEventListener' | 'removeEventListener') => {
    target?.[how]('touchstart', start as EventListener, { passive: true })
    // only a listener that is there before the touch may hold the browser's own scrolling back
    target?.[how]('touchmove', move as EventListener, { passive: false } as AddEventListenerOptions)
  }
  watch(element, (now, before) => {
    listen(before ?? null, 'removeEventListener')
    listen(now, 'addEventListener')
  })
  onScopeDispose(() => listen(element.value, 'removeEventListener'))

  return { pulled, hint, isBusy }
}
