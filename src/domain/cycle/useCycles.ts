import { computed, ref } from 'vue'
import { CurrentCycle, CycleList } from '@/api/organisation'
import type { AppraisalCycle, Id } from '@/api/records'
import { useFailure } from '@/composables/useFailure'
import { comCycleTime } from '@/units/function'
import { isSameCode, textOf, type Option } from '@/units/options'

const choiceOf = ({ id, startTime, endTime }: AppraisalCycle) => ({ value: id, text: comCycleTime(startTime, endTime) })

/** 'none': the server has no cycles; 'failed': it couldn't tell any. */
export type CyclesState = 'loading' | 'offered' | 'none' | 'failed'

/**
 * The appraisal cycles as choices for a picker: the current one first, and chosen. What can't be had is left out.
 * A page that only names the current cycle goes without the others.
 *
 * @param failed said when the others can't be had; without it, failures stay unsaid
 */
export function useCycles({ others = true, failed = '' } = {}) {
  const fail = useFailure()
  const asking = ref(0)
  const current = ref<Option<Id>>()
  const answered = ref(0) // the latest question for it that was answered, also with "none"
  const listed = ref<Option<Id>[]>()
  const picked = ref<Id>() // by the user

  const cycles = computed(() => [
    ...current.value ? [current.value] : [],
    ...listed.value?.filter(({ value }) => !isSameCode(value, current.value?.value)) ?? [],
  ])
  /** The user's choice stays as long as it is offered; without one it is the current cycle, also when a new one begins. */
  const chosen = computed<Id | undefined>({
    get: () => (cycles.value.find(({ value }) => isSameCode(value, picked.value)) ?? current.value)?.value,
    set: id => { picked.value = id },
  })
  /** Of the chosen cycle; empty while there is none. */
  const text = computed(() => textOf(cycles.value, chosen.value))
  const state = computed((): CyclesState => {
    if (asking.value) return 'loading'
    if (cycles.value.length) return 'offered'
    return listed.value ? 'none' : 'failed'
  })
  /** The current cycle or the others could not be had, or both. */
  const isLacking = computed(() => !asking.value && (!answered.value || (others && !listed.value)))
  /** Nothing can be chosen until the others are there: the current one would seem to be all. */
  const areComing = computed(() => !!asking.value && !listed.value)

  async function loadOthers() {
    asking.value++
    try {
      listed.value = (await CycleList()).map(choiceOf)
    } catch (failure) {
      if (failed) fail(failure, failed)
    }
    asking.value--
  }

  let questions = 0

  /** Settles once the current cycle is known, or can't be had: the time to ask for what depends on it. */
  async function reload() {
    if (others) void loadOthers()
    asking.value++
    const question = ++questions
    await CurrentCycle().then(cycle => {
      if (question < answered.value) return // a newer answer was faster
      answered.value = question
      current.value = cycle?.id == null ? undefined : choiceOf(cycle)
    }, () => {}) // what was known stays
    asking.value--
  }

  let asked = reload()

  /** Settles like `reload`, but asks only while something is missing that is not on its way. */
  function ready() {
    const isMissing = !current.value || (others && !listed.value)
    if (isMissing && !asking.value) asked = reload()
    return asked
  }

  return { cycles, chosen, text, current, state, isLacking, areComing, ready, reload }
}
