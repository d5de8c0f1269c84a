// What the forms of a visit to a household, of a community activity and of a visit to a key person have in common.
import dayjs from 'dayjs'
import { AddLogsFile, addLogs, type PartyMemberVisit, type VisitWay as Way } from '@/api/logs'
import { sendWithPhotos } from '@/composables/sendWithPhotos'
import type { Check, FormRow } from '@/composables/useForm'
import { VisitWay } from '@/domain/visit/codes'

export interface Visit {
  /** Of whom it was paid to; only shown. */
  name: string
  visitWay?: Way
  periodOfTime: string
  visitImagePath: string[]
}

export const newVisit = (name = ''): Visit => ({ name, visitWay: undefined, periodOfTime: '', visitImagePath: [] })

export const whomRow: FormRow<Visit> = { key: 'name', label: '走访对象', kind: 'plain' }

export const wayRow = (...offered: Way[]): FormRow<Visit> => ({
  key: 'visitWay', label: '走访方式', kind: 'choice', required: true, options: VisitWay.filter(way => offered.includes(way.value)),
})

export const whenRow = (): FormRow<Visit> => ({
  key: 'periodOfTime', label: '走访日期', timeLabel: '走访时间', kind: 'dateTime', required: true, max: dayjs().format('YYYY-MM-DD'),
})

// Each form has its own words for these.

/** "空", code 0, is offered and is no way. */
export const wayCheck = (text: string): Check<Visit> => ({ key: 'visitWay', text, fails: ({ visitWay }) => !visitWay })

export const whenCheck = (text: string): Check<Visit> =>
  ({ key: 'periodOfTime', text, fails: ({ periodOfTime }) => periodOfTime.length < 'YYYY-MM-DDTHH:mm'.length })

export const photoCheck = (text: string): Check<Visit> =>
  ({ key: 'visitImagePath', text, fails: ({ visitImagePath }) => !visitImagePath.length })

export const added = { adds: true, done: '添加成功!', failed: '添加日志失败!', backAfter: 800 }

export const sendPartyVisit = ({ visitImagePath, ...fields }: PartyMemberVisit) => sendWithPhotos(
  { visitImagePath },
  () => addLogs({ ...fields, visitImagePath }),
  (files, several) => AddLogsFile(files, fields, several),
)
