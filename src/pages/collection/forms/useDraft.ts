import { reactive } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { useForm } from '@/composables/useForm'
import { useSubmit } from '@/composables/useSubmit'
import { trackChanges } from '@/units/changes'
import { askCodeTables } from './codeTables'
import { checksOf, sentIn, sentOf, valuesOf, type Fields } from './fields'
import { useFieldCards, type Card } from './useFieldCards'
import type { Photos } from './usePhotos'

interface Options<Form> {
  fields: Fields<Form>
  /** What the form starts with. */
  record?: NoInfer<Partial<Form>>
  /** The record as the server has it now; a new one has none. */
  current?: () => Promise<NoInfer<Partial<Form>>>
  photos?: Photos
  isLocked?: boolean
  save: (values: NoInfer<Form>, zImagePath: string[]) => Promise<unknown>
  /** Tells the lists. */
  changed: () => void
}

/** What is different from the usual end of a form. */
type Outcome = Partial<Parameters<ReturnType<typeof useSubmit>['submit']>[1]>

/** A record while it is being corrected; `DraftForm` draws it. */
export interface Draft<Form> {
  form: Form
  cards: Card<Form>[]
  photos?: Photos
  isLocked: boolean
  isSending: boolean
  /** Checks the form and sends it. */
  send(outcome?: Outcome): Promise<void>
  /** Another way to be done with the record, such as deleting it. */
  settle(call: () => Promise<unknown>, outcome?: Outcome): Promise<void>
}

const usually = { busy: '提交中', done: '提交成功', failed: '提交失败', backAfter: 2000 }

export function useDraft<Form extends object>(options: Options<Form>): Draft<Form> {
  const { fields, record = {}, current, photos, isLocked = false, save, changed } = options

  const tables = useAnswer(askCodeTables)

  const { form, check } = useForm(valuesOf(fields, record), checksOf(fields, () => tables.value ?? {}))
  // Changes are measured by what goes out: a value that a switch brings back into sight is one.
  let opened = sentOf(fields, form)
  let withChanges = trackChanges()
  const { isSending, submit } = useSubmit()

  async function saveChanges(zImagePath: string[] = []) {
    const filled = sentOf(fields, form)
    // what was hidden all along stays as the server has it
    const values = current ? withChanges(valuesOf(sentIn(fields), await current()), { opened, filled }) : filled
    await save(values, zImagePath)
    // a form that stays open can be sent again
    opened = filled
    withChanges = trackChanges()
  }

  const settle = (call: () => Promise<unknown>, outcome?: Outcome) =>
    submit(call, { ...usually, adds: !current, changed, ...outcome })

  async function send(outcome?: Outcome) {
    if (check()) await settle(() => photos ? photos.sendWith(saveChanges) : saveChanges(), outcome)
  }

  const cards = useFieldCards(fields, form, tables, isLocked)
  return reactive({ form, cards, photos, isLocked, isSending, send, settle }) as Draft<Form>
}
