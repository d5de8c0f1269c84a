import { ref } from 'vue'
import { setAppBadge } from '@/platform/badge'
import { tabBar } from '@/platform/tabbar'

const WORKBENCH = 2

/** The user's open work, as the badges show it; `store/todo` counts it. */
export const toDoCount = ref(0)

/** Shows a count on the third tab, unless it is 0, and on the app's icon. */
export function showToDoCount(count: number) {
  toDoCount.value = count
  tabBar.setBadge(WORKBENCH, count ? String(count) : '')
  setAppBadge(count)
}
