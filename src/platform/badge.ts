import { nativePlugin } from './native'

/** The number on the app's icon; phones without one ignore it. */
export function setAppBadge(count: number) {
  const done = count > 0 ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.()
  done?.catch(() => {})
  nativePlugin('push')?.setBadge?.(count)
}
