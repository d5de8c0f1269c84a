import { computed, ref } from 'vue'
import { CurrentCycle, CycleList } from '@/api/organisation'
import type { AppraisalCycle, Id } from '@/api/records'
import { comCycleTime } from '@/units/function'
import { isSameCode, textOf, type Option } from '@/units/options'

const choiceOf = ({ id, startTime, endTime }: AppraisalCycle) => ({ value: id, text: comCycleTime(startTime, endTime) })

/**
 * The appraisal cycles as choices for a picker: the current one first, and chosen. What can't be had is left out.
 * A page that only names the current cycle goes without the others.
 */
export function useCycles({ others = true } = {}) {
  const current = ref<Option<Id>>()
  const listed = ref<Option<Id>[]>([])
  const picked = ref<Id>()

  const cycles = computed(() => current.value
    ? [current.value, ...listed.value.filter(({ value }) => !isSameCode(value, current.value!.value))]
    : listed.value)
  /** Stays as long as it is offered. */
  const chosen = computed<Id | undefined>({
    get: () => (cycles.value.find(({ value }) => isSameCode(value, picked.value)) ?? current.value)?.value,
    set: id => { picked.value = id },
  })
  /** Of the chosen cycle; empty while there is none. */
  const text = computed(() => textOf(cycles.value, chosen.value))

  /** Settles once the current cycle is known, or can't be had: the time to ask for what depends on it. */
  async function reload() {
    if (others) void CycleList().then(all => { listed.value = all.map(choiceOf) }).catch(() => {})
    current.value = await CurrentCycle().then(choiceOf).catch(() => undefined)
    picked.value ??= current.value?.value
  }

  return { cycles, chosen, text, current, ready: reload(), reload }
}
