// The filter `mytodo`, which narrows the party member's list of tasks to what is still to do. The second tab drops it
// whenever it is hidden.
import { storage } from '@/platform/storage'
import { getOwn } from '@/store/own'

/**
 * Takes the open tasks as they were last counted.
 *
 * @param status the name of the state on which a new list opens
 */
export function narrowToOpenTasks(status = '') {
  storage.set('mytodo', { status, taskNumbers: getOwn('untodoNumber')?.taskNumbers ?? [] })
}

/** From its next load on, the list goes by its chips alone. */
export const endNarrowing = () => storage.remove('mytodo')

/** A filter without numbers is none: it would ask for every task there is. */
export function openFilter() {
  const filter = storage.get('mytodo')
  return filter?.taskNumbers.length ? filter : undefined
}
