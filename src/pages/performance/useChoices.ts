import { getBusinessList, getJobList, getPositionList } from '@/api/duties'
import type { Id, ListPage } from '@/api/records'
import { useFailure } from '@/composables/useFailure'
import type { FormRow } from '@/composables/useForm'
import { useLatest } from '@/composables/useLatest'
import { pickOne } from '@/platform/pickers'
import { withPatience } from '@/platform/toast'
import { byText } from '@/units/options'

/** One of the server's lists, picked from by name. A tap waits for the list, and asks again if it has failed. */
function useChoice<Name extends string>(
  label: string, ask: () => Promise<ListPage<Record<Name, string> & { id: Id }>>, name: Name, failed: string,
) {
  const fail = useFailure()
  const latest = useLatest()
  let rows: Awaited<ReturnType<typeof ask>>['data'] | undefined
  let coming: Promise<void> | undefined

  const load = () => coming ??= ask().then(({ data }) => { rows = data ?? [] }).catch((failure: unknown) => {
    coming = undefined
    fail(failure, failed)
  })
  void load()

  async function pick(value: string) {
    await latest(withPatience(load()))
    return rows && pickOne({ title: label, options: byText(rows.map(row => row[name])), value })
  }

  return {
    idOf: (chosen: string) => rows!.find(row => row[name] === chosen)!.id,
    /** The row of a form that holds the chosen name under this key. */
    rowFor: <Key extends string>(form: Record<Key, string>, key: Key): FormRow<Record<Key, string>> => ({
      key, label, kind: 'go', required: true, go: async () => { form[key] = await pick(form[key]) ?? form[key] },
    }),
  }
}

export const useChoices = () => ({
  positions: useChoice('岗位', getPositionList, 'positionName', '获取岗位信息失败'),
  jobs: useChoice('职务', getJobList, 'jobName', '获取职位信息失败'),
  workItems: useChoice('工作事项', getBusinessList, 'title', '获取工作事项信息失败'),
})

export type Choices = ReturnType<typeof useChoices>
