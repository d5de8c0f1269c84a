import { onScopeDispose, watch } from 'vue'
import { isInForeground } from '@/platform/foreground'
import { usePage } from '@/platform/page'
import { useFailure } from './useFailure'

/**
 * Repeats a task, one at a time, as long as its page is seen; a page that was covered catches up when it shows again.
 * A task that rejects is heard of once, and again only after it has worked in between.
 *
 * @param failed said when the failure brings no message
 * @param isSeenElsewhere while true, what the task brings is seen outside its page; a failure is not said there
 */
export function usePoll(task: () => unknown, interval: number, failed = '加载失败，请重试！', isSeenElsewhere = () => false) {
  const page = usePage()
  const fail = useFailure()
  const isSeen = () => (page.isOnTop() || isSeenElsewhere()) && isInForeground()
  let isDue = false
  let isRunning = false
  let isSaid = false

  async function run() {
    if (!isDue || isRunning || !isSeen()) return
    isDue = false
    isRunning = true
    try {
      await task()
      isSaid = false
    } catch (failure) {
      if (isSaid || !page.isOnTop() || !isInForeground()) return
      fail(failure, failed)
      isSaid = true
    } finally {
      isRunning = false
    }
  }

  const timer = setInterval(() => {
    isDue = true
    void run()
  }, interval)
  page.onShow(run)
  watch(isSeenElsewhere, run)
  onScopeDispose(() => clearInterval(timer))
}
