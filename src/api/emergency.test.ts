import { beforeEach, expect, test } from 'vitest'
import { keepFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import type { CommunityRecord } from './community'
import { addControllog, addControllogFile, getRiskareareturnpersonnel, type ControlLog } from './emergency'
import RequestClient from './request'
import { PatchSecretaryOptions } from './secretary'
import { startServer } from './testServer'

const server = await startServer()
server.reply = () => ({ body: [] })
RequestClient.interceptor.request = options => ({ ...options, url: server.url + options.apiUrl })

const workIn = (prefixes: Partial<CommunityRecord>) =>
  storage.set('shequmessage', { baseUrl: server.url, prefix: '/core', ...prefixes } as CommunityRecord)
const check: ControlLog = { recordate: '2024-05-06', recordType: 1, temperatureDetectionResult: 37 }

beforeEach(() => {
  server.received.length = 0
})

test.each<[string, () => Promise<unknown>]>([
  ['the persons under control', getRiskareareturnpersonnel],
  ['a control record', () => addControllog(3, check)],
  ['a control record with photos', () => addControllogFile(3, {}, check)],
  ['a review', () => PatchSecretaryOptions(9, {})],
])('a community without the service refuses %s and sends nothing', async (_, call) => {
  workIn({})
  await expect(call()).rejects.toThrow(/未开通/)
  expect(server.received).toEqual([])
})

test('each call goes to the service of the community that is current', async () => {
  for (const emergencyPrefix of ['/east', '/west']) {
    workIn({ emergencyPrefix })
    await getRiskareareturnpersonnel()
  }
  expect(server.received.map(({ path }) => path.split('/')[1])).toEqual(['east', 'west'])
})

test('a control record travels with its photos', async () => {
  workIn({ emergencyPrefix: '/emergency' })
  const photos = ['1.jpg', '2.jpg'].map(name => keepFile(new File(['photo'], name)))
  await addControllogFile('a/b', { pictureImagePath: photos }, check, 'pictureImagePath')

  const [sent] = server.received
  expect(sent).toMatchObject({
    path: '/emergency/controllog/a%2Fb/controlresponsibleperson',
    headers: { 'unifile-arr': 'pictureImagePath' },
  })
  expect(sent!.headers).not.toHaveProperty('method-polyfill')
  expect([...sent!.body.matchAll(/ name="(\w+)"/g)].map(part => part[1]))
    .toEqual([...Object.keys(check), 'pictureImagePath0', 'pictureImagePath1'])
})

test.each([
  [{ secretaryOpinions: '同意' }, { isThrough: true, reason: '', secretaryOpinions: '同意' }],
  [{ isThrough: false, reason: '材料不全' }, { isThrough: false, reason: '材料不全', secretaryOpinions: '' }],
])('the review %o is completed before it is sent', async (review, body) => {
  workIn({ huijiPrefix: '/huiji' })
  await PatchSecretaryOptions(9, review)
  const [sent] = server.received
  expect(sent).toMatchObject({
    method: 'POST', path: '/huiji/communityaffairs/secretaryopinions', query: [['id', '9']],
    headers: { 'method-polyfill': 'PATCH' },
  })
  expect(JSON.parse(sent!.body)).toEqual(body)
})
