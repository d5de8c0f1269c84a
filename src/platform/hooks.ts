/** The moments of a page's life, and the gestures made on it. 'userBack': the user goes back, not the page itself. */
export type Moment = 'show' | 'hide' | 'userBack' | 'pullDown' | 'reachBottom'
export type Listener = () => void

export interface Hooks {
  on(moment: Moment, listener: Listener): () => void
  fire(moment: Moment): void
}

export function createHooks(): Hooks {
  const listeners: Record<Moment, Set<Listener>> = {
    show: new Set(), hide: new Set(), userBack: new Set(), pullDown: new Set(), reachBottom: new Set(),
  }
  return {
    on(moment, listener) {
      listeners[moment].add(listener)
      return () => listeners[moment].delete(listener)
    },
    fire(moment) {
      for (const listener of [...listeners[moment]]) {
        try {
          listener()
        } catch (error) {
          console.error(error) // the fault of one page stops neither another nor the way to it
        }
      }
    },
  }
}
