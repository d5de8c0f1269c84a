import type { ListPage, Paging } from '@/api/records'
import { useSubmit } from '@/composables/useSubmit'
import { emit, useEvent } from '@/platform/events'
import { usePage } from '@/platform/page'
import { useRecordList } from '../useRecordList'

/** The people or the units of a house. They follow every change, whether made in the list or in a form over it. */
export function useStepList<Row>(ask: (paging: Paging) => Promise<ListPage<Row>>, askAlong?: () => unknown) {
  const list = useRecordList(ask, askAlong)
  usePage().onPullDown(list.reload)
  useEvent('refreshPopulationlist', list.renew)

  const { submit } = useSubmit()
  const change = (name: string, call: () => Promise<unknown>) =>
    submit(call, { busy: '提交中', done: `${name}成功`, failed: `${name}失败`, changed: () => emit('refreshPopulationlist') })

  return { list, change }
}
