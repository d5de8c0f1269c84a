/*
 * Lists the persons under emergency control and takes in records of visits to them. Both routes go
 * through `listOf`, which joins the controlled entries with the households and keeps those in the
 * caller's charge, so a record can only be added for a person the caller can list. It passes the
 * role check, its form, the lookup and the temperature duty before it is pushed to the place's
 * `controlLogs`.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { ControlLog, EmergencyObject } from '../../../src/api/emergency'
import type { Id } from '../../../src/api/records'
import { ownBranch } from '../../records/units'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, code, numeric, photos } from '../../server/input'
import { allow } from '../../server/roles'

/** Who is under emergency control, and what was noted of them. */
export interface Emergency {
  controlled: Controlled[]
  controlLogs: (ControlLog & { personId: Id; userId: Id; pictureImagePath: string[] })[]
}

interface Controlled {
  personId: number
  /** The account of whoever is responsible for the person. */
  responsibleId?: Id
  hasTemperatureDuty: boolean
}

/**
 * The branch goes by grid, and a caller without one matches nothing. In the last case
 * `responsibleId` may be undefined, which equals no account's id, so such a person is left to the
 * other two roles.
 */
function isInCharge(caller: Caller, { responsibleId }: Controlled, gridId: number) {
  const { user } = caller
  switch (user.role.tag) {
    case 'AdminMember': return true
    case 'PartyBranch': return ownBranch(caller)?.gridId === gridId
    default: return responsibleId === user.id
  }
}

/** Whoever was removed from the household is no longer listed. */
const listOf = (caller: Caller) => caller.place.controlled.flatMap((entry): EmergencyObject[] => {
  const household = caller.place.households.find(one => one.members.some(({ id }) => id === entry.personId))
  if (!household || !isInCharge(caller, entry, household.gridId)) return []
  // Can't miss, because the household was picked for having this member.
  const { id, name, tel, address } = household.members.find(one => one.id === entry.personId)!
  return [{ id, name, tel, address, isResponsibleForTemperatureMonitoring: entry.hasTemperatureDuty }]
})

const visit = z.object({
  recordate: z.iso.date('请选择走访时间'),
  pictureImagePath: photos.refine(paths => paths.length <= 4, '最多上传4张图片!'),
})

/**
 * The loose object settles `recordType` first and keeps the other fields for the union, which a
 * plain object would strip.
 */
const controlLog = z.looseObject({ recordType: code([1, 2]) }).pipe(z.discriminatedUnion('recordType', [
  visit.extend({
    recordType: z.literal(1),
    temperatureDetectionResult: numeric(z.number('体温应在36至40度之间!').min(36).max(40)),
  }),
  visit.extend({ recordType: z.literal(2), situationRecord: z.string('请填写情况说明').min(1) }),
]))

const inControl = allow('AdminMember', 'PartyBranch', 'ControlResponsiblePerson')

/** Lies under the community's `emergencyPrefix`. */
export const emergency = new Hono<Env>()
  .get('/postandpersonundersupervision/riskareareturnpersonnel', inControl, c => c.json(listOf(c.var)))

  .post('/controllog/:id/controlresponsibleperson', inControl, body(controlLog), c => {
    const log = c.req.valid('json')
    const person = listOf(c.var).find(one => one.id === Number(c.req.param('id')))
    if (!person) throw refuse('该人员不存在或不在您的管理范围内!', 404)
    if (log.recordType === 1 && !person.isResponsibleForTemperatureMonitoring) throw refuse('该人员无需体温检测!')
    // The ids follow the spread, so they come from the lookup and the signed-in user, not from the
    // body.
    c.var.place.controlLogs.push({ ...log, personId: person.id, userId: c.var.user.id })
    return c.json({})
  })
