import type { PersonRecord } from '@/api/household'
import {
  DomicileStatus, EducationLevel, EthnicGroup, LiveType, MaritalStatus, PoliticalStatus,
} from './codes'
import type { Check, FormRow } from '@/composables/useForm'
import type { Edition } from '@/units/edition'
import type { Option } from '@/units/options'

// What the forms for a person are made of.

export type PersonRow = FormRow<PersonRecord>
export type PersonCheck = Check<PersonRecord>

/** What `PersonForm.vue` draws. */
export interface PersonFormContent {
  /** As the form finds it. */
  person: PersonRecord
  rows: PersonRow[]
  checks: PersonCheck[]
  /** The row that has the focus at first. */
  startAt?: keyof PersonRecord
}

/** Nothing is known yet; -1: nothing chosen. */
export const newPerson = (edition: Edition): PersonRecord => ({
  name: '', idNumber: '', address: '', national: '', tel: '', placeOfDomicile: '', workUnits: '', position: '',
  residentialType: 1, educationLevel: -1, politicalStatus: -1,
  ...edition === 'v2' ? { newLiveType: -1 } : { temperatureDetection: 0, placeOfDomicileStatus: -1, maritalStatus: -1 },
})

const fields = {
  name: { label: '姓 名', kind: 'text' },
  idNumber: { label: '身份证号', kind: 'idCard' },
  address: { label: '当前生活所在地详细地址', kind: 'text' },
  tel: { label: '联系电话', kind: 'digits' },
  placeOfDomicile: { label: '户籍所在地', kind: 'text' },
  workUnits: { label: '工作单位', kind: 'text' },
  position: { label: '职务', kind: 'text' },
  comment: { label: '备注', kind: 'text' },
  national: { label: '民族', kind: 'choice', options: EthnicGroup },
  placeOfDomicileStatus: { label: '户籍状态', kind: 'choice', options: DomicileStatus },
  educationLevel: { label: '文化程度', kind: 'choice', options: EducationLevel },
  maritalStatus: { label: '婚姻状况', kind: 'choice', options: MaritalStatus },
  politicalStatus: { label: '政治面貌', kind: 'choice', options: PoliticalStatus },
  newLiveType: { label: '居住类型', kind: 'choice', options: LiveType },
} satisfies Partial<Record<keyof PersonRecord, Omit<PersonRow, 'key'>>>

type Field = keyof typeof fields

export const textFields = [
  'name', 'idNumber', 'address', 'tel', 'placeOfDomicile', 'workUnits', 'position', 'comment',
] as const satisfies Field[]

export const personRows = (...keys: Field[]): PersonRow[] => keys.map(key => {
  const field = fields[key]
  return { key, ...field, placeholder: field.kind === 'choice' ? '请选择' : '请填写 >' }
})

/** All that an edition asks about a person, but for the relation to the head. */
export const editionRows = (edition: Edition) => edition === 'v2'
  ? personRows(...textFields, 'national', 'newLiveType', 'educationLevel', 'politicalStatus')
  : personRows(...textFields, 'national', 'placeOfDomicileStatus', 'educationLevel', 'maritalStatus', 'politicalStatus')

/** Chosen on a page of its own, which offers these. */
export const relationRow = (options: readonly Option[]): PersonRow =>
  ({ key: 'relationshipToFamilyHead', label: '与户主的关系', kind: 'go', options })

export const filled = (key: keyof PersonRecord, text: string, duration?: number): PersonCheck =>
  ({ key, fails: person => !person[key], text, duration })
/** "空" (0) is no choice either. */
export const chosen = (key: keyof PersonRecord, text: string, duration?: number): PersonCheck =>
  ({ key, fails: person => !(Number(person[key]) > 0), text, duration })
/** Only the length is looked at. */
export const identified = (text: string, duration?: number): PersonCheck =>
  ({ key: 'idNumber', fails: ({ idNumber }) => idNumber?.length !== 18, text, duration })

/** What must be right about anybody in a household, whatever the edition asks for. */
export const personChecks = [
  filled('name', '请填写姓名！', 800),
  identified('请填写正确的身份证！'),
  filled('address', '请填写地址！', 800),
  filled('placeOfDomicile', '请填写户籍所在地！', 800),
  filled('national', '请选择民族!'),
  chosen('placeOfDomicileStatus', '请选择户籍状态!'),
  chosen('newLiveType', '请用户选择居住类型！', 800),
  chosen('educationLevel', '请选择文化程度!'),
  chosen('maritalStatus', '请选择婚姻状况!'),
  chosen('politicalStatus', '请选择政治面貌!'),
]

/** What a form doesn't ask for, or only shows, can't be wrong. */
export const checksFor = (rows: readonly PersonRow[], checks: PersonCheck[]) =>
  checks.filter(({ key }) => rows.some(row => row.key === key && !row.readonly))
