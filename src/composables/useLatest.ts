/**
 * Of several answers to one question only the last asked one counts: `await latest(ask())` goes on with its answer or
 * failure, and never goes on once a newer question was asked.
 */
export function useLatest() {
  let last = 0

  return function latest<T>(answer: Promise<T>): Promise<T> {
    const mine = ++last
    return new Promise((resolve, reject) => {
      answer.then(
        value => { if (mine === last) resolve(value) },
        failure => { if (mine === last) reject(failure) },
      )
    })
  }
}
