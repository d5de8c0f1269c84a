import { onScopeDispose } from 'vue'
import { isInForeground } from '@/platform/foreground'

/** Repeats a task as long as the calling component lives; the app in the background rests. */
export function usePoll(task: () => void, interval: number) {
  const timer = setInterval(() => { if (isInForeground()) task() }, interval)
  onScopeDispose(() => clearInterval(timer))
}
