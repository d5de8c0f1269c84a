import { computed, ref } from 'vue'
import { CurrentCycle, CycleList } from '@/api/organisation'
import type { AppraisalCycle, Id } from '@/api/records'
import { comCycleTime } from '@/units/function'

const choiceOf = ({ id, startTime, endTime }: AppraisalCycle) => ({ value: id, text: comCycleTime(startTime, endTime) })

/**
 * The appraisal cycles as choices for a picker: the current one first, and chosen. What can't be had is left out.
 * A page that only names the current cycle goes without the others.
 */
export function useCycles({ others = true } = {}) {
  const cycles = ref<ReturnType<typeof choiceOf>[]>([])
  const chosen = ref<Id>()
  /** Of the chosen cycle; empty while there is none. */
  const text = computed(() => cycles.value.find(({ value }) => value === chosen.value)?.text ?? '')

  async function loadCurrent() {
    const current = await CurrentCycle().catch(() => null)
    if (!current) return
    cycles.value = [choiceOf(current)]
    chosen.value = current.id
  }

  async function loadOthers() {
    const all = await CycleList().catch(() => null) ?? []
    await ready
    cycles.value.push(...all.map(choiceOf).filter(({ value }) => value !== cycles.value[0]?.value))
  }

  /** Settles once the current cycle is chosen, or can't be had: the time to ask for what depends on it. */
  const ready = loadCurrent()
  if (others) void loadOthers()

  return { cycles, chosen, text, ready }
}
