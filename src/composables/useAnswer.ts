import { shallowReactive } from 'vue'
import { useFailure } from './useFailure'
import { useLatest } from './useLatest'

export interface Answer<T> {
  /** Missing until it has come: "not known" is never mistaken for "none". */
  value?: T
  isFailed: boolean
  /** What has come stays until the new answer is there. */
  reload(): Promise<void>
  /** Asks again only if the last question has failed. */
  retry(): Promise<void>
  /** For another question: the old answer goes at once. */
  restart(): Promise<void>
}

interface Options {
  /** False: the screen calls `reload` itself, also the first time. */
  immediate?: boolean
  /** How long a failure is said. */
  duration?: number
}

/**
 * One thing that a screen reads from the server, asked for at once.
 *
 * @param failed said when a failure brings no message; without it, failures stay unsaid
 */
export function useAnswer<T>(ask: () => Promise<T>, failed?: string, { immediate = true, duration }: Options = {}): Answer<T> {
  const latest = useLatest()
  const fail = useFailure()

  const answer = shallowReactive<Answer<T>>({
    value: undefined,
    isFailed: false,
    async reload() {
      answer.isFailed = false
      try {
        answer.value = await latest(ask())
      } catch (failure) {
        answer.isFailed = true
        if (failed) fail(failure, failed, duration)
      }
    },
    async retry() {
      if (answer.isFailed) await answer.reload()
    },
    async restart() {
      answer.value = undefined
      await answer.reload()
    },
  })

  if (immediate) void answer.reload()
  return answer
}
