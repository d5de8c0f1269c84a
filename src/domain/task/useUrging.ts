import { reactive } from 'vue'
import type { Id } from '@/api/records'
import { PressTask } from '@/api/taskcenter'
import { useSubmit } from '@/composables/useSubmit'

/**
 * Urges the tasks of a list; `UrgeButton` draws it. Each urging counts against the grid member, and an answer can be
 * faster than a second tap: a task is urged once, until `allowAgain`.
 */
export function useUrging(changed: () => void) {
  const { isSendingFor, submit } = useSubmit()
  const urged = reactive(new Set<Id>())

  return {
    isSendingFor,
    isUrged: (id: Id) => urged.has(id),
    allowAgain: () => urged.clear(),
    urge: (id: Id) => submit(() => PressTask(id), {
      of: id, adds: true, done: '催办成功!', failed: '催办失败,请重试!', changed, after: () => urged.add(id),
    }),
  }
}

export type Urging = ReturnType<typeof useUrging>
