import { getList, post, upload, type UploadFiles } from './request'
import { inEmergency } from './path'
import type { Id } from './records'

/** A person under emergency control. */
export interface EmergencyObject {
  id: Id
  name?: string
  tel?: string
  address?: string
  isResponsibleForTemperatureMonitoring?: boolean
}

/** One visit on the day `recordate`. */
export type ControlLog = { recordate: string } & (
  | { recordType: 1; temperatureDetectionResult: number }
  | { recordType: 2; situationRecord: string }
)
/** 1 a temperature check, 2 a record of the situation. */
export type ControlRecordType = ControlLog['recordType']

// Not every community has emergency control. These functions are async so that a call without it is a rejected promise.

export const getRiskareareturnpersonnel = async () =>
  getList<EmergencyObject>(inEmergency`/postandpersonundersupervision/riskareareturnpersonnel`)
export const addControllog = async (personId: Id, log: ControlLog) =>
  post(inEmergency`/controllog/${personId}/controlresponsibleperson`, log)
export const addControllogFile = async (
  personId: Id, files: UploadFiles, log: ControlLog, unifileArr?: string | null,
) => upload(inEmergency`/controllog/${personId}/controlresponsibleperson`, files, log, false, null, unifileArr)
