import type { FormControl, InputType } from '@/api/household'
import type { Check, FormRow } from '@/composables/useForm'

// Forms whose fields the server describes: what `FormRows` and `useForm` need to show and to check them.

/** Every field's value by its `columnName`, in the very form in which it is sent: some servers have numbers for choices. */
export type ControlValues = Record<string, string>

const optionsOf = ({ listItems }: FormControl) => listItems?.map(item => ({ ...item, value: String(item.value ?? '') }))

const inputs: Record<InputType, Omit<FormRow<ControlValues>, 'key' | 'label'>> = {
  Text: { kind: 'text', trim: true, clearable: true },
  TextArea: { kind: 'area', trim: true, clearable: true },
  SelectOne: { kind: 'choice', clearable: true },
  Radio: { kind: 'radio' },
  CheckBox: { kind: 'ticks' },
  Date: { kind: 'date', placeholder: '请选择日期', clearable: true },
  DateTime: {
    kind: 'dateTime', between: ' ', placeholder: '请选择日期', timeLabel: '时间', timePlaceholder: '请选择时间', clearable: true,
  },
}

/** A field of a kind that is not known here is not shown; what it holds is kept. */
export const controlRows = (controls: readonly FormControl[]) =>
  controls.filter(({ inputType }) => inputType in inputs).map((control): FormRow<ControlValues> => {
    const input = inputs[control.inputType]
    const hint = input.kind !== 'dateTime' && control.helpText
    return {
      ...input,
      key: control.columnName,
      label: control.displayName,
      required: control.isRequired,
      placeholder: hint || input.placeholder,
      options: optionsOf(control),
    }
  })

const DAY = 'YYYY-MM-DD'.length

export const controlChecks = (controls: readonly FormControl[]) =>
  controls.flatMap(({ columnName: key, displayName, inputType, isRequired }): Check<ControlValues>[] => [
    { key, fails: values => isRequired && !values[key], text: `${displayName}为必填项` },
    {
      key,
      fails: values => inputType === 'DateTime' && values[key]?.length === DAY,
      text: `请选择${displayName}的时间`,
    },
  ])

/** What the server ticks beforehand. */
function preselected(control: FormControl) {
  const values = (optionsOf(control) ?? []).filter(({ selected }) => selected).map(({ value }) => value)
  return control.inputType === 'CheckBox' ? values.join() : values[0] ?? ''
}

const valuesOf = (controls: readonly FormControl[], valueOf: (control: FormControl) => string): ControlValues =>
  Object.fromEntries(controls.map(control => [control.columnName, valueOf(control)]))

export const newValues = (controls: readonly FormControl[]) => valuesOf(controls, preselected)
/** What is held counts, also where it is nothing: a choice that was taken back stays so. */
export const heldValues = (controls: readonly FormControl[]) =>
  controls.some(({ value }) => value != null) ? valuesOf(controls, ({ value }) => String(value ?? '')) : newValues(controls)
