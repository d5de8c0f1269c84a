import type { PartyTaskBody } from '@/api/taskcenter'
import type { Check } from '@/composables/useForm'

/** What somebody hands in for a task; `ResultFields` asks for it. */
export type ResultForm = PartyTaskBody

export const emptyResult = (): ResultForm => ({ processingResults: '', comment: '', voucherPicturesImagePath: [] })

export const needsResult: Check<ResultForm> = {
  key: 'processingResults', fails: form => !form.processingResults, text: '请输入处理结果', duration: 1000,
}
