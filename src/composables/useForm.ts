import { inject, onScopeDispose, provide, reactive, shallowRef, toValue, type InjectionKey, type MaybeRefOrGetter } from 'vue'
import { toast } from '@/platform/toast'
import type { Option } from '@/units/options'

/** One line of a form, as `components/form/FormRows.vue` draws it. */
export interface FormRow<Form> {
  key: keyof Form & string
  /** The key by which the form checks it, if that is not its own: of a record within the form. */
  checkedAs?: string
  label: string
  /**
   * text, digits, decimal, phone, idCard (any number of 18 signs), area: typed. choice: one of the options, from a wheel.
   * radio, ticks: options that all stand in the row; ticks keeps the values of the ticked ones, joined by ",".
   * date: YYYY-MM-DD. dateTime: see `DateTimeField`. plain: only shown. go: chosen on another page, which `go` opens.
   * switch: yes or no, held as 1 or 0.
   */
  kind: 'text' | 'digits' | 'decimal' | 'phone' | 'idCard' | 'area'
    | 'choice' | 'radio' | 'ticks' | 'date' | 'dateTime' | 'plain' | 'go' | 'switch'
  placeholder?: string
  required?: boolean
  /** Of plain and go rows too, when the form holds a code. */
  options?: readonly Option[]
  /** Shown like a plain row. */
  readonly?: boolean
  /** What a plain row shows while it is empty: "无" unless given. */
  missing?: string
  /** Of phone and digits: of the number, without what only groups its digits. */
  maxlength?: number
  /** Leaves out the blanks around a text. */
  trim?: boolean
  /** Can be emptied again with one tap. */
  clearable?: boolean
  /** Of an area: may wrap, but holds no line break. */
  oneLine?: boolean
  /** Of an area for a long text: stands below its name, as wide as the card. */
  wide?: boolean
  /** Of a radio row: its answer can be changed, but not taken back. */
  alwaysOne?: boolean
  /** The first and the last day offered. */
  min?: string
  max?: string
  /** What separates date and time in a dateTime: "T" unless given. */
  between?: 'T' | ' '
  /** The second line of a dateTime. */
  timeLabel?: string
  timePlaceholder?: string
  /** Said when the time of a dateTime is tapped before it has a day. */
  dayFirst?: string
  go?: () => void
  /** What a go row says, when the form holds more than a text or a code. */
  shows?: () => string
}

/** What a form must fulfil, and what is said when it doesn't. */
export interface Check<Form> {
  /** The row that takes the focus. */
  key: keyof Form & string
  fails: (form: Form) => boolean
  text: string
  duration?: number
  /** Only looks at what was filled in: the row may stay empty. */
  isOptional?: boolean
  /** Of a value that can't be changed in this form: said when it opens too, before any work goes into it. */
  isGiven?: boolean
}

/** Checks run in order; the first that fails speaks for all. */
export const firstFailure = <Form>(form: Form, checks: readonly Check<Form>[]) => checks.find(check => check.fails(form))

type Focus = (key: string) => void

interface Rows {
  focuses: Set<Focus>
  refusalOf: (key?: string) => string | undefined
}
const rowsKey: InjectionKey<Rows> = Symbol('form rows')

/**
 * For what draws rows of a form: lets the form put the focus on one of them. Gives what was said when a row was refused,
 * for as long as it would be refused again.
 */
export function useFormRows(focus: Focus): Rows['refusalOf'] {
  const rows = inject(rowsKey, undefined)
  rows?.focuses.add(focus)
  onScopeDispose(() => rows?.focuses.delete(focus))
  return key => rows?.refusalOf(key)
}

/**
 * The state of a form: one plain record, a copy of the one it starts from.
 * `check` tells whether it can be sent, and if not, says why and leads to the row.
 */
export function useForm<Form extends object>(initial: Form, checks: MaybeRefOrGetter<readonly Check<Form>[]> = []) {
  const form = reactive({ ...initial }) as Form
  const refusal = shallowRef(firstFailure(form, toValue(checks).filter(one => one.isGiven)))
  if (refusal.value) toast(refusal.value.text, 3000)

  const refusalOf = (key?: string) =>
    key === refusal.value?.key ? firstFailure(form, toValue(checks).filter(one => one.key === key))?.text : undefined

  const focuses = new Set<Focus>()
  provide(rowsKey, { focuses, refusalOf })
  const focus = (key: keyof Form & string) => focuses.forEach(take => take(key))

  function check() {
    const failure = refusal.value = firstFailure(form, toValue(checks))
    if (!failure) return true
    toast(failure.text, failure.duration)
    focus(failure.key)
    return false
  }

  return { form, check, focus, refusalOf }
}
