/** The moments of a page's life, and the gestures made on it. 'userBack': the user goes back, not the page itself. */
export type Moment = 'show' | 'hide' | 'userBack' | 'pullDown' | 'reachBottom'
export type Listener = () => void

type Moments = Record<Moment, unknown>

/** Tells whoever listens. `Told` has the name of all that is told, and what travels along. */
export function createHooks<Told extends object = Moments>() {
  const listeners: { [Name in keyof Told]?: Set<(data: Told[Name]) => void> } = {}
  return {
    /** Listens until the function that this gives is called. */
    on<Name extends keyof Told>(name: Name, listener: (data: Told[Name]) => void) {
      const all = listeners[name] ??= new Set()
      all.add(listener)
      return () => void all.delete(listener)
    },
    fire<Name extends keyof Told>(name: Name, data = {} as Told[Name]) {
      for (const listener of [...listeners[name] ?? []]) {
        try {
          listener(data)
        } catch (error) {
          console.error(error) // the fault of one page stops neither another nor whoever has told
        }
      }
    },
  }
}

export type Hooks = ReturnType<typeof createHooks<Moments>>
