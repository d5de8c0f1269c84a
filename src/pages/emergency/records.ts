/*
 * Describes the two kinds of control record, a temperature check and a situation report, so that
 * one form can serve both. Each kind brings its rows, its checks and a function that turns the
 * filled form into the log to be sent. Both keep their answer in the same `finding` text, which
 * gets its own name and type only in `logOf`.
 */
import type { ControlLog, ControlRecordType } from '@/api/emergency'
import type { Check, FormRow } from '@/composables/useForm'
import { byText } from '@/units/options'

/** What is filled in for a control record of either kind. */
export interface ControlForm {
  recordate: string
  /** The temperature as it was picked, or the situation as it was typed. */
  finding: string
}

export interface RecordKind<Type extends ControlRecordType> {
  rows: FormRow<ControlForm>[]
  checks: Check<ControlForm>[]
  logOf: (form: ControlForm) => ControlLog & { recordType: Type }
}

const day: FormRow<ControlForm> = { key: 'recordate', label: '走访时间', kind: 'date', placeholder: '请选择', required: true }

/**
 * The order matters, as the first check that fails gives the message. The one for both missing
 * must lead, or an empty form would only be told about the day.
 */
const checksSaying = (bothMissing: string, findingMissing: string): Check<ControlForm>[] => [
  { key: 'recordate', fails: ({ recordate, finding }) => !recordate && !finding, text: bothMissing },
  { key: 'recordate', fails: ({ recordate }) => !recordate, text: '请选择走访时间' },
  { key: 'finding', fails: ({ finding }) => !finding, text: findingMissing },
]

/** 36.0 to 40.0, in tenths. */
const temperatures = byText(Array.from({ length: 41 }, (_, tenths) => (36 + tenths / 10).toFixed(1)))

export const temperatureCheck: RecordKind<1> = {
  rows: [{ key: 'finding', label: '体温检测', kind: 'choice', options: temperatures, placeholder: '请选择', required: true }, day],
  checks: checksSaying('请选择体温检测和走访时间', '请选择体温检测'),
  // The picked text becomes a number here, "36.5" turning into 36.5. The checks have to run before
  // this, since an empty finding would become 0.
  logOf: ({ recordate, finding }) => ({ recordate, recordType: 1, temperatureDetectionResult: Number(finding) }),
}

export const situationRecord: RecordKind<2> = {
  rows: [day, { key: 'finding', label: '情况说明', kind: 'area', placeholder: '请填写', required: true }],
  checks: checksSaying('请选择走访时间并填写情况说明', '请填写情况说明'),
  // Unlike the temperature, the situation goes out as the text that was typed.
  logOf: ({ recordate, finding }) => ({ recordate, recordType: 2, situationRecord: finding }),
}
