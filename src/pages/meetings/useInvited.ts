import { shallowRef } from 'vue'
import { taskResult, type TaskRecord, type TaskResultRecord } from '@/api/taskcenter'
import { useFailure } from '@/composables/useFailure'
import { isArranged } from '@/domain/task/rules'

/** Who was invited to a meeting. The page shows them when they have come; the closing can't do without them. */
export function useInvited(task: TaskRecord) {
  const fail = useFailure()
  const invited = shallowRef<TaskResultRecord[]>()
  let asking: Promise<void> | undefined

  async function ask() {
    try {
      invited.value = await taskResult(task.id)
    } catch (failure) {
      asking = undefined
      fail(failure, '获取处理结果失败!')
    }
  }

  /** Waits for the answer that is on its way, and asks again after a failure. Gives nothing when that fails too. */
  async function findInvited() {
    await (asking ??= ask())
    return invited.value
  }

  if (isArranged(task)) void findInvited()
  return { invited, findInvited }
}
