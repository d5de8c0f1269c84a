import { useIsGone } from './useIsGone'

/**
 * Of several answers to one question only the last asked one counts: `await latest(ask())` goes on with its answer or
 * failure, and never goes on once a newer question was asked, or the component that asked is gone.
 */
export function useLatest() {
  const isGone = useIsGone()
  let last = 0

  return function latest<T>(answer: Promise<T>): Promise<T> {
    const mine = ++last
    const counts = () => mine === last && !isGone()
    return new Promise((resolve, reject) => {
      answer.then(
        value => { if (counts()) resolve(value) },
        failure => { if (counts()) reject(failure) },
      )
    })
  }
}
