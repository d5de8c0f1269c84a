import type { CodeTable } from '@/api/collection'
import type { Check, FormRow } from '@/composables/useForm'
import type { CodeTables } from './codeTables'

// Every form of data collection is one table of fields. What it starts with, shows, checks and sends follows from that.

export interface Field<Form> extends Omit<FormRow<Form>, 'kind'> {
  /** unseen: sent without a row of its own. A plain row is shown and not sent. */
  kind: FormRow<Form>['kind'] | 'unseen'
  /** Begins a new card, under these words. */
  heading?: string
  /** Said when the field is left empty; without it the field is optional. */
  refusal?: string
  /** What is wrong with a filled field. */
  malformed?: { fails: (form: Form, tables: CodeTables) => boolean; text: string }
  /** While hidden, a field isn't checked and counts as empty; the form keeps what it holds. */
  shownIf?: (form: Form) => boolean
  /** Where a choice takes its options from. */
  table?: CodeTable
  /** The one row of the table that is offered, besides what the record holds. */
  only?: string
  /** Over the wheel of a choice, unless that is "请选择" and the label. */
  title?: string
  /** The server wants this code back as a text, even where it gave a number. */
  asText?: boolean
}

export type Fields<Form> = readonly Field<Form>[]
type More<Form> = Partial<Field<Form>>
type Key<Form> = keyof Form & string

/** A text that must be there. */
export const typed = <Form>(key: Key<Form>, label: string, more: NoInfer<More<Form>> = {}): Field<Form> =>
  ({ key, label, kind: 'text', placeholder: `请输入${label}`, refusal: `请输入${label}`, ...more })

/** A code or a day that must be there. */
export const chosen = <Form>(key: Key<Form>, label: string, more: NoInfer<More<Form>>): Field<Form> =>
  ({ key, label, kind: 'choice', placeholder: `请选择${label}`, refusal: `请选择${label}`, ...more })

/** May be longer than a line, but holds no line break. */
export const address = { kind: 'area', oneLine: true } as const
/** Another such text, which is compared to its last word. */
export const long = { ...address, trim: true } as const

export const optional = { refusal: undefined }

/** The code 0 is a value like any other. */
const isEmpty = (value: unknown) => value == null || value === ''

export const isShown = <Form>({ shownIf }: Field<Form>, form: Form) => shownIf?.(form) ?? true

const recordOf = <Form>(fields: Fields<Form>, valueOf: (field: Field<Form>) => unknown) =>
  Object.fromEntries(fields.map(field => [field.key, valueOf(field)])) as Form

/** A stored record as its form holds it. */
export const valuesOf = <Form>(fields: Fields<Form>, record: Partial<Form>) => recordOf(fields, ({ key, kind, asText }) => {
  const value = record[key]
  if (kind === 'unseen') return value
  if (kind === 'switch') return String(value) === '1' ? 1 : 0
  return asText ? String(value ?? '') : value ?? ''
})

export const checksOf = <Form>(fields: Fields<Form>, tables: () => CodeTables) => fields.flatMap((field): Check<Form>[] => {
  const { key, refusal, malformed } = field
  const checks: Check<Form>[] = []
  if (refusal) checks.push({ key, text: refusal, fails: form => isShown(field, form) && isEmpty(form[key]) })
  if (malformed) checks.push({ key, text: malformed.text, fails: form => !isEmpty(form[key]) && malformed.fails(form, tables()) })
  return checks
})

/** The fields that the server gets. */
export const sentIn = <Form>(fields: Fields<Form>) => fields.filter(({ kind }) => kind !== 'plain')

/** What the user has filled in. */
export const sentOf = <Form>(fields: Fields<Form>, form: Form) =>
  recordOf(sentIn(fields), field => isShown(field, form) ? form[field.key] : '')
