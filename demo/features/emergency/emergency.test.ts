// @vitest-environment node
import { expect, test } from 'vitest'
import type { EmergencyObject } from '../../../src/api/emergency'
import { login, ownPlace, withPhotos, type Ask } from '../../testClient'

const listed = (ask: Ask) => ask<EmergencyObject[]>('GET /emergency/postandpersonundersupervision/riskareareturnpersonnel')
const logFor = ({ id }: EmergencyObject) => `POST /emergency/controllog/${id}/controlresponsibleperson`

const temperature = { recordate: '2024-03-07', recordType: 1, temperatureDetectionResult: 36.5 }
/**
 * A single space is enough here, since `min(1)` counts characters without trimming.
 */
const situation = { recordate: '2024-03-07', recordType: 2, situationRecord: ' ' }

test('everybody gets the persons in their charge, and records only for them', async () => {
  const responsible = await login('ControlResponsiblePerson')
  const all = await listed(await login('AdminMember'))
  expect(all).toHaveLength(8)
  expect(all.filter(one => !one.tel)).toHaveLength(1)
  // Six of the eight live in the branch's grid, and the list keeps the seeded order, so they come
  // first.
  expect(await listed(await login('PartyBranch'))).toEqual(all.slice(0, 6))

  // Taking the first person away from the account leaves five, and a record for that person then
  // gets a 404, as if there were no such person.
  ownPlace().controlled[0]!.responsibleId = undefined
  expect(await listed(responsible)).toEqual(all.slice(1, 6))
  await expect(responsible(logFor(all[0]!), situation)).rejects.toThrow('404')
  await expect(listed(await login('GridMember'))).rejects.toThrow('403')
})

test('a record is the same with and without photos', async () => {
  const ask = await login('ControlResponsiblePerson')
  const [person] = await listed(ask)
  await ask(logFor(person!), situation)
  await ask(logFor(person!), ...withPhotos(temperature, { pictureImagePath: 4 }))
  // Photos that weren't sent are stored as an empty list, so `pictureImagePath` is there in both
  // records.
  expect(ownPlace().controlLogs).toMatchObject([
    { ...situation, personId: person!.id, pictureImagePath: [] },
    { ...temperature, personId: person!.id, pictureImagePath: { length: 4 } },
  ])
})

// Values just outside 36 to 40 show the limits, and 30 February has the right form but is no date.
// The last column is a part of the expected message.
test.each<[string, boolean, object, string]>([
  ['a temperature without that duty', false, temperature, '无需体温检测'],
  ['too cold', true, { ...temperature, temperatureDetectionResult: 35.9 }, '36至40'],
  ['too hot', true, { ...temperature, temperatureDetectionResult: 40.1 }, '36至40'],
  ['no text', true, { ...situation, situationRecord: '' }, '请填写情况说明'],
  ['no such day', true, { ...situation, recordate: '2024-02-30' }, '请选择走访时间'],
  ['an unknown kind', true, { ...situation, recordType: 3 }, 'recordType'],
])('a record is refused: %s', async (_, hasDuty, log, refusal) => {
  const ask = await login('ControlResponsiblePerson')
  // The seed gives the third person in the list no temperature duty, so both kinds are found among
  // the six.
  const person = (await listed(ask)).find(one => one.isResponsibleForTemperatureMonitoring === hasDuty)!
  await expect(ask(logFor(person), log)).rejects.toThrow(refusal)
  expect(ownPlace().controlLogs).toEqual([])
})
