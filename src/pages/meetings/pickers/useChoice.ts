import { computed, shallowReactive } from 'vue'
import type { ChosenPerson } from '@/api/taskcenter'

const keyOf = (person: ChosenPerson) => String(person.userId)

/**
 * Who is chosen: each once, in the order of their ticks. It knows nothing of the rows on the screen, so that a search
 * can't drop anybody; and a row that asks `has` is drawn anew for its own tick only.
 */
export function useChoice(start: readonly ChosenPerson[]) {
  const people = shallowReactive(new Map(start.map(person => [keyOf(person), person])))

  return {
    chosen: computed(() => [...people.values()]),
    has: (person: ChosenPerson) => people.has(keyOf(person)),
    toggle(person: ChosenPerson) {
      if (!people.delete(keyOf(person))) people.set(keyOf(person), person)
    },
  }
}
