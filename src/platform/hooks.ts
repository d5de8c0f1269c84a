/** The moments of a page's life, and the gestures made on it. */
interface Moments {
  show: void
  hide: void
  /** The user goes back (not the page itself). */
  userBack: void
  pullDown: void
  reachBottom: void
  scroll: { scrollTop: number }
}

export type Moment = keyof Moments
export type Listener<M extends Moment> = (value: Moments[M]) => void

export interface Hooks {
  on<M extends Moment>(moment: M, listener: Listener<M>): () => void
  fire<M extends Moment>(moment: M, ...value: Moments[M] extends void ? [] : [Moments[M]]): void
}

export function createHooks(): Hooks {
  const listeners: { [M in Moment]: Set<Listener<M>> } = {
    show: new Set(), hide: new Set(), userBack: new Set(), pullDown: new Set(), reachBottom: new Set(), scroll: new Set(),
  }
  return {
    on(moment, listener) {
      listeners[moment].add(listener)
      return () => listeners[moment].delete(listener)
    },
    fire(moment, ...value) {
      for (const listener of [...listeners[moment]]) {
        try {
          listener(value[0] as never)
        } catch (error) {
          console.error(error) // the fault of one page stops neither another nor the way to it
        }
      }
    },
  }
}
