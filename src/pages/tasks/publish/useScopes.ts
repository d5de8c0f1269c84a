import { computed } from 'vue'
import type { Id } from '@/api/records'
import { gridList } from '@/api/taskcenter'
import { useAnswer } from '@/composables/useAnswer'
import { WHOLE_COMMUNITY } from '@/domain/task/codes'
import { topPage } from '@/platform/pages'
import { pickOne } from '@/platform/pickers'
import { hideLoading, showLoading } from '@/platform/toast'
import type { Option } from '@/units/options'

const PATIENCE = 3000 // ms

/** Who may take a task: the whole community, which can always be chosen, or one of its grids. */
export function useScopes() {
  const grids = useAnswer(() => gridList({}))
  const scopes = computed((): Option<Id>[] =>
    [WHOLE_COMMUNITY, ...(grids.value?.data ?? []).map(({ id, name }) => ({ text: name, value: id }))])

  async function askAgain() {
    showLoading()
    await Promise.race([grids.reload(), new Promise(resolve => setTimeout(resolve, PATIENCE))])
    hideLoading()
  }

  async function pickScope(value: Id) {
    const page = topPage.value
    if (!grids.value?.data) await askAgain()
    return topPage.value === page ? pickOne({ title: '征集范围', options: scopes.value, value }) : undefined
  }

  return { scopes, pickScope }
}
