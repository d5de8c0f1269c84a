/*
 * Lists the scopes that a task can have and lets the user pick one. The grids come through
 * `useAnswer`; until they are there, `scopes` holds the whole community alone. `pickScope` waits
 * for missing grids before it opens the picker.
 */
import { computed } from 'vue'
import type { Id } from '@/api/records'
import { gridList } from '@/api/taskcenter'
import { useAnswer } from '@/composables/useAnswer'
import { WHOLE_COMMUNITY } from '@/domain/task/codes'
import { pickOne } from '@/platform/pickers'
import { beginWaiting, hideLoading, showLoading } from '@/platform/toast'
import type { Option } from '@/units/options'

const PATIENCE = 3000 // ms

/** Who may take a task: the whole community, which can always be chosen, or one of its grids. */
export function useScopes() {
  const grids = useAnswer(() => gridList({}))
  const scopes = computed((): Option<Id>[] =>
    [WHOLE_COMMUNITY, ...(grids.value?.data ?? []).map(({ id, name }) => ({ text: name, value: id }))])

  async function pickScope(value: Id) {
    if (!grids.value?.data) {
      const isWaiting = beginWaiting()
      showLoading()
      // Whichever ends first ends the wait: after 3000 ms without grids the picker opens all the
      // same, with the whole community as its only choice.
      await Promise.race([grids.reload(), new Promise(resolve => setTimeout(resolve, PATIENCE))])
      if (!isWaiting()) return undefined
      hideLoading()
    }
    return pickOne({ title: '征集范围', options: scopes.value, value })
  }

  return { scopes, pickScope }
}
