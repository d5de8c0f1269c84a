import { onScopeDispose } from 'vue'

/** Tells whether the calling component has gone: answers may come after that. */
export function useIsGone() {
  let isGone = false
  onScopeDispose(() => { isGone = true }, true)
  return () => isGone
}
