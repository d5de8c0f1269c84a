// What the forms of opinions and demands differ in.
import { buzzingRemoval, type PhotoRemoval } from '@/components/photos/photoRemoval'
import type { Check, FormRow } from '@/composables/useForm'
import type { Outcome } from '@/composables/useSubmit'
import { AppealType } from '@/domain/opinion/codes'
import { Gender } from '@/domain/person/codes'
import { emit } from '@/platform/events'
import { contentOf, type Draft } from './draft'
import { sendForCommunity, sendForResident, sendGridMembersDemand, sendPartyMembersDemand, sendPublicDemand } from './sending'

type Row = FormRow<Draft>

/**
 * All that a form needs to show, check and send one kind of opinion. The optional parts are
 * switched on by being present, so a kind derived from another has to unset what it does not want.
 */
export interface FormKind {
  personRows: Row[]
  /** Can be put before the text, to say that the household's record is wrong. */
  remark?: { label: string; sent: string }
  textRow: Row
  photos: { label: string; removal?: PhotoRemoval }
  mayBeAnonymous?: boolean
  /**
   * The order counts: the first check that fails supplies the message.
   */
  checks: Check<Draft>[]
  send: (draft: Draft) => Promise<unknown>
  outcome: Outcome<unknown>
}

const name: Row = { key: 'partiesName', label: '服务对象', kind: 'plain' }
const tel: Row = { key: 'partiesTel', label: '联系电话', kind: 'plain', missing: '暂无' }
const gender: Row = { key: 'gender', label: '性别', kind: 'plain', options: Gender, missing: '' }
const address: Row = { key: 'partiesAddress', label: '居住地址', kind: 'plain' }
const appealType: Row = { key: 'appAppealType', label: '诉求类型', kind: 'radio', options: AppealType, alwaysOne: true }
/**
 * Each form's text lands in the draft's text under whatever label it has. Without a maxlength the
 * key is there but undefined.
 */
const wish = (label: string, maxlength?: number): Row => ({ key: 'text', label, kind: 'area', required: true, maxlength })

/**
 * Fails on any falsy value, so an empty string fails while a space passes.
 */
const filled = (key: keyof Draft, text: string): Check<Draft> => ({ key, text, fails: draft => !draft[key] })
/**
 * The same test with the isGiven mark. It is used where the form shows the person in plain rows;
 * publicDemand, where these fields are typed, uses filled.
 */
const given = (key: keyof Draft, text: string): Check<Draft> => ({ ...filled(key, text), isGiven: true })
/**
 * Tests the joined content and not text alone, so a ticked remark is enough. The failure is still
 * reported at the text field.
 */
const hasContent: Check<Draft> = { key: 'text', text: '请填写任务具体内容！', fails: draft => !contentOf(draft) }

// By a party member

const byPartyMember = {
  checks: [
    given('partiesName', '请填写服务对象姓名！'),
    given('partiesTel', '请修正手机号码！'),
    given('partiesAddress', '请填写居住地址！'),
    hasContent,
  ],
  outcome: {
    adds: true, busy: '提交中', done: '添加成功!', failed: '添加任务失败!', backAfter: 600, changed: () => emit('refresh-minyi'),
  },
}

/**
 * The remark's label and the words sent differ slightly here, so the one cannot be derived from
 * the other.
 */
export const extendedOpinion: FormKind = {
  ...byPartyMember,
  personRows: [name, tel, gender, address, appealType],
  remark: { label: '党建平台上基础信息不准确，需要更新', sent: '党建平台上基础信息不准确，需求更新' },
  textRow: wish('具体内容', 999),
  photos: { label: '民意凭证' },
  mayBeAnonymous: true,
  send: sendPartyMembersDemand,
}

export const simpleOpinion: FormKind = {
  ...byPartyMember,
  personRows: [name, tel, address],
  remark: { label: '基本信息不准确', sent: '基本信息不准确' },
  textRow: wish('具体内容'),
  photos: { label: '描述图片' },
  send: sendForResident,
}

/**
 * The spread would bring the remark along, so it is unset explicitly. Rows, checks and outcome
 * stay those of simpleOpinion, and a change there changes this form too.
 */
export const communityOpinion: FormKind = { ...simpleOpinion, remark: undefined, send: sendForCommunity }

// By a grid member

const proof = { label: '民意凭证', removal: buzzingRemoval }

/**
 * Shows the same rows as extendedOpinion but insists only on content, so a resident without a
 * phone number can still be filed for.
 */
export const residentDemand: FormKind = {
  personRows: extendedOpinion.personRows,
  textRow: wish('民意内容', 999),
  photos: proof,
  mayBeAnonymous: true,
  checks: [hasContent],
  send: sendGridMembersDemand,
  outcome: { adds: true, done: '上传成功', failed: '上传失败', backAfter: 1500 },
}

/**
 * Here the person is typed in, not given. Spreading the shared rows into new objects turns them
 * into inputs and leaves the plain ones of the other forms untouched. All four checks share one
 * text, so the message does not tell which field is blank.
 */
export const publicDemand: FormKind = {
  personRows: [
    { ...name, kind: 'text', required: true, maxlength: 10 },
    { ...tel, kind: 'digits', required: true, maxlength: 11 },
    { ...address, kind: 'text', required: true },
  ],
  textRow: wish('民意内容'),
  photos: proof,
  checks: (['partiesName', 'partiesTel', 'partiesAddress', 'text'] as const).map(key => filled(key, '请填写完整信息后，再提交！')),
  send: sendPublicDemand,
  outcome: { adds: true, done: '提交成功', failed: '提交失败，请重试！', backAfter: 1500 },
}
