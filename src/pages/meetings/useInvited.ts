import { taskResult, type TaskRecord, type TaskResultRecord } from '@/api/taskcenter'
import { useAnswer } from '@/composables/useAnswer'
import { isArranged } from '@/domain/task/rules'

/** Who was invited to a meeting. The page shows them when they have come; the closing can't do without them. */
export function useInvited(task: TaskRecord) {
  let asked: Promise<TaskResultRecord[]> | undefined

  /** Once; after a failure, again. */
  function ask() {
    asked ??= taskResult(task.id).catch((failure: unknown) => {
      asked = undefined
      throw failure
    })
    return asked
  }

  const invited = useAnswer(ask, '获取处理结果失败!', { immediate: isArranged(task) })

  /** Waits for the answer that is on its way, and asks again after a failure. Gives nothing when that fails too. */
  function findInvited() {
    void invited.reload() // shows the answer, or says the failure
    return ask().catch(() => undefined)
  }

  return { invited, findInvited }
}
