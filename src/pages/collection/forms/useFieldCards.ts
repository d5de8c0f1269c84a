import { computed } from 'vue'
import type { Answer } from '@/composables/useAnswer'
import type { FormRow } from '@/composables/useForm'
import { pickOne } from '@/platform/pickers'
import { hideLoading, showLoading, toast } from '@/platform/toast'
import { byPosition, isSameCode } from '@/units/options'
import type { CodeTables } from './codeTables'
import { isShown, type Field, type Fields } from './fields'

export interface Card<Form> {
  heading?: string
  rows: FormRow<Form>[]
}

/** How a locked record shows its switches. */
const noOrYes = byPosition(['否', '是'])

/** The fields that are shown just now, as cards for `FormRows`. */
export function useFieldCards<Form extends object>(
  fields: Fields<Form>, form: Form, tables: Answer<CodeTables>, isLocked: boolean,
) {
  const held = { ...form }

  function optionsOf({ key, kind, options, table, only }: Field<Form>) {
    if (kind === 'switch') return noOrYes
    if (!table) return options
    return (tables.value?.[table] ?? []).filter(({ text, value }) => !only || text === only || isSameCode(value, held[key]))
  }

  /** Tables that didn't come with the page are asked for again. */
  async function haveTables() {
    if (tables.value) return true
    showLoading()
    await tables.reload()
    hideLoading()
    if (!tables.value) toast('加载失败，请重试！')
    return !!tables.value
  }

  async function choose(field: Field<Form>) {
    const { key, label, table, title = `请选择${label}` } = field
    if ((table && !await haveTables()) || isLocked) return
    const value = await pickOne({ title, options: optionsOf(field) ?? [], value: form[key] })
    if (value !== undefined) Object.assign(form, { [key]: value })
  }

  function rowsOf(field: Field<Form>): FormRow<Form>[] {
    const { key, kind, table, refusal, readonly = isLocked } = field
    if (kind === 'unseen' || !isShown(field, form)) return []
    const row = { ...field, kind, required: !!refusal && !isLocked, readonly, options: optionsOf(field) }
    if (kind !== 'choice') return [row]
    // a code whose name isn't known is a choice all the same; a tap asks for its table, even in a locked record
    const isSet = form[key] !== ''
    const lacksTable = isSet && !!table && !tables.value
    const nameless = isSet && { placeholder: '', missing: '' }
    return [{ ...row, ...nameless, kind: 'go', go: () => choose(field), readonly: readonly && !lacksTable }]
  }

  return computed(() => {
    const cards: Card<Form>[] = []
    for (const field of fields) {
      if (field.heading || !cards.length) cards.push({ heading: field.heading, rows: [] })
      cards[cards.length - 1]!.rows.push(...rowsOf(field))
    }
    return cards
  })
}
