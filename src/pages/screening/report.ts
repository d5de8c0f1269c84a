import type { InspectionRecord, ResponsibleHouseholdRow } from '@/api/duties'
import type { Id } from '@/api/records'

/** One household with something out of the ordinary, while it is being filled in. */
export interface Entry {
  /** Empty until a household is chosen. */
  residentsId: Id
  visitContent: string
}

export interface ReportForm {
  finding: '全部正常' | '异常填报'
  /** They stay while "全部正常" hides them: the member may change back. */
  entries: Entry[]
}

export const CHOOSE_HOUSEHOLD = '请选择有异常情况的户主姓名'

export const newEntry = (): Entry => ({ residentsId: '', visitContent: '' })

const hasHousehold = (entry: Entry) => entry.residentsId !== ''

const reported = ({ finding, entries }: ReportForm) =>
  finding === '全部正常' ? [] : entries.filter(entry => hasHousehold(entry) || entry.visitContent.trim())

/** A day can be reported only once, so nothing that the member has written may be dropped on the way. */
export function lacksHousehold(form: ReportForm) {
  const entries = reported(form)
  return form.finding === '异常填报' && !(entries.length && entries.every(hasHousehold))
}

export const recordOf = (form: ReportForm, households: ResponsibleHouseholdRow[]): InspectionRecord => ({
  normalAbnormal: form.finding === '全部正常',
  abnormalHouseholdInspectionRecordsAddModels: reported(form).map(entry =>
    ({ ...entry, residentsName: households.find(one => one.id === entry.residentsId)!.name })),
})
