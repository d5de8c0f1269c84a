/*
 * Checks each kind of form from its draft to the request it ends in, and the complaint it makes
 * about an incomplete draft. The faked request layer sends nothing and returns its own arguments,
 * so a test can compare method, path and body directly. One table covers the sending, with no
 * photo, one and two; the other covers the checks.
 */
import { expect, test, vi } from 'vitest'
import { firstFailure } from '@/composables/useForm'
import { storage } from '@/platform/storage'
import { newDraft, type Draft } from './draft'
import * as kinds from './kinds'

vi.mock('@/api/request', () => {
  const json = (method: string) => async (path: string, body: object) => ({ method, path, body })
  return {
    post: json('POST'),
    patch: json('PATCH'),
    // Folds the isPatch flag into the same method field that the JSON fakes fill, so one
    // expectation fits both ways of sending.
    upload: async (path: string, files: object, body: object, isPatch: boolean, _: unknown, several: string | null) =>
      ({ method: isPatch ? 'PATCH' : 'POST', path, body, files, several }),
  }
})

type Kind = keyof typeof kinds

/**
 * The phone goes in as the number 138 and is expected as the text '138' below, which covers the
 * conversion in newDraft.
 */
const draft: Draft = {
  ...newDraft({ name: '王', tel: 138, address: '3栋', gender: 2, residentsId: 5 }), text: '修灯', occurrenceTime: '2024-03-05 09:07:03',
}
const opinion = { partiesName: '王', partiesTel: '138', partiesAddress: '3栋', specificContent: '修灯' }
/**
 * Neither residentsId nor the raw isAnonymous belongs in the body: the id is part of the path, and
 * 0 has become false.
 */
const demand = {
  ...opinion, gender: 2, appAppealType: '1', anonymousOrNot: false, needFollowUp: false, occurrenceTime: '2024-03-05 09:07:03',
}
/**
 * Some JSON bodies carry an empty list of photos, while an upload never has the key in its body.
 * The table's last column holds this difference.
 */
const noPhotos = { pictureImagePath: [] }

test.each<[Kind, method: string, path: string, body: object, onlyInJson: object]>([
  ['residentDemand', 'PATCH', '/gridmemberlog/gridmember/5', demand, noPhotos],
  ['extendedOpinion', 'PATCH', '/gridmemberlog/partymember/5', demand, noPhotos],
  ['simpleOpinion', 'POST', '/publicopiniondemands?UserId=9', opinion, noPhotos],
  [
    'communityOpinion', 'POST', '/public/publicopiniondemands/resident?UserId=9',
    { name: '王', tel: '138', address: '3栋', specificContent: '修灯' }, {},
  ],
  ['publicDemand', 'POST', '/publicopiniondemands/gridtaskcenter', { ...opinion, gridMemberUserId: 9 }, {}],
])('%s goes by %s to %s', async (kind, method, path, body, onlyInJson) => {
  // The sender reads the user at the moment of sending, so it has to be stored before send is
  // called.
  storage.set('user', { id: 9 } as never)
  const send = (...pictureImagePath: string[]) => kinds[kind].send({ ...draft, pictureImagePath })
  expect(await send()).toEqual({ method, path, body: { ...body, ...onlyInJson } })
  expect(await send('a')).toEqual({ method, path, body, files: { pictureImagePath: ['a'] }, several: null })
  // From the second photo on, the last argument names the field that holds several files; for a
  // single one it is null.
  expect(await send('a', 'b')).toEqual({ method, path, body, files: { pictureImagePath: ['a', 'b'] }, several: 'pictureImagePath' })
})

// Where several fields are blank, the expected text is that of the earliest check, so these cases
// also fix the order of the checks. A ticked remark alone is enough content for simpleOpinion.
test.each<[Kind, Partial<Draft>, string?]>([
  ['extendedOpinion', { partiesName: '', partiesTel: '' }, '请填写服务对象姓名！'],
  ['extendedOpinion', { partiesTel: '', partiesAddress: '' }, '请修正手机号码！'],
  ['simpleOpinion', { partiesAddress: '', text: '' }, '请填写居住地址！'],
  ['simpleOpinion', { text: '' }, '请填写任务具体内容！'],
  ['simpleOpinion', { text: '', remark: '基本信息不准确' }, undefined],
  ['residentDemand', { partiesTel: '', text: ' ' }, undefined],
  ['residentDemand', { text: '' }, '请填写任务具体内容！'],
  ['publicDemand', { partiesTel: '' }, '请填写完整信息后，再提交！'],
])('%s with %o says %s', (kind, changes, text) => {
  expect(firstFailure({ ...draft, ...changes }, kinds[kind].checks)?.text).toBe(text)
})
