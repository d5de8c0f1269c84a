/*
 * Mounts fields as a server describes them in the real `FormRows` and `useForm`, works them
 * through the page like a user, and compares the string that would be sent. A table row holds a
 * field definition, the steps to take and the expected value; `valueAfter` mounts the form, takes
 * the steps in order and reads the value back. Start values come from `newValues` or `heldValues`,
 * which is what separates the two big tables. Only the pickers are mocked, so each step that opens
 * one must set its answer first. The checks at the end need no page.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import type { FormControl } from '@/api/household'
import FormRows from '@/components/form/FormRows.vue'
import { firstFailure, useForm } from '@/composables/useForm'
import { pickDate, pickOne, pickTime } from '@/platform/pickers'
import { controlChecks, controlRows, heldValues, newValues, type ControlValues } from './controls'

// Vitest hoists this above the imports, so the components get the mocks too.
vi.mock('@/platform/pickers', () => ({ pickOne: vi.fn(), pickDate: vi.fn(), pickTime: vi.fn() }))

/**
 * `more` comes last and may override anything, even the column name; `valueAfter` reads `it`, so
 * its fields must keep that one.
 */
const control = (inputType: string, more: Partial<FormControl> = {}) =>
  ({ columnName: 'it', displayName: '情况', inputType, isRequired: false, ...more }) as FormControl

/** Three options, a to c, some of them ticked by the server. */
const offering = (...selected: string[]) =>
  ({ listItems: ['a', 'b', 'c'].map(value => ({ id: value, value, text: `选项${value}`, selected: selected.includes(value) })) })

/**
 * Mounting runs `setup` synchronously, so `form` is set by the time it is returned. The unmounting
 * matters because `actions` search the whole document: a form left over from an earlier row would
 * be found first.
 */
function show(one: FormControl, values: ControlValues) {
  let form!: ControlValues
  const app = createApp({
    setup() {
      form = useForm(values).form
      return () => h(FormRows, { form, rows: controlRows([one]) } as never)
    },
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  onTestFinished(() => app.unmount())
  return form
}

const actions = {
  type(text: string) {
    const field = document.querySelector<HTMLInputElement>('input, textarea')!
    field.value = text
    // Setting `value` from a script fires no event, so the form would not notice the text without
    // this one.
    field.dispatchEvent(new Event('input'))
  },
  tap: (text: string) => [...document.querySelectorAll('button')].find(one => one.textContent!.includes(text))!.click(),
  clear: (label: string) => document.querySelector<HTMLElement>(`[aria-label="清除${label}"]`)!.click(),
  // Answers with the option's own value, found by its text form, so a number among the options
  // would reach the form as a number. The answer must be in place before the tap that asks for it.
  choose(value: string) {
    vi.mocked(pickOne).mockImplementation(async ({ options }) => options.find(one => String(one.value) === value)!.value)
    actions.tap('情况')
  },
  date(value: string) {
    vi.mocked(pickDate).mockResolvedValue(value)
    actions.tap('情况')
  },
  time(value: string) {
    vi.mocked(pickTime).mockResolvedValue(value)
    actions.tap('时间')
  },
}

/**
 * The union of all pairs of an action's name and its text, so that a misspelt action in a table is
 * a type error.
 */
type Step = { [Name in keyof typeof actions]: [Name, string] }[keyof typeof actions]
type Case = [inputType: string, definition: Partial<FormControl>, steps: Step[], value: string]

async function valueAfter(one: FormControl, values: ControlValues, steps: Step[]) {
  const form = show(one, values)
  for (const [action, text] of steps) {
    actions[action](text)
    // A full turn of the event loop: the mocked picker's promise settles and Vue renders before
    // the next step looks for its button.
    await new Promise(done => setTimeout(done))
  }
  return form.it
}

const options = offering()
/** Some servers have numbers for the choices. */
const numbered = { listItems: [0, 1].map(value => ({ id: value, value: value as never, text: `选项${value}`, selected: !value })) }

// Without steps, only what the server ticks counts: the text of somebody else in `value` gives ''.
// Of two ticked options a single choice takes the first in list order, b of b and c. Ticks are
// joined in list order too, so c and then a gives 'a,c'. A time without a date is sent as nothing,
// and clearing the date takes the time along.
test.each<Case>([
  ['Text', { value: '别人的' }, [], ''],
  ['Text', {}, [['type', '  王 丽 ']], '王 丽'],
  ['Text', {}, [['type', '王丽'], ['clear', '情况']], ''],
  ['TextArea', {}, [['type', ' 高血压\n按时服药\n']], '高血压\n按时服药'],
  ['SelectOne', offering('b', 'c'), [], 'b'],
  ['SelectOne', options, [['choose', 'c']], 'c'],
  ['SelectOne', options, [['choose', 'c'], ['clear', '情况']], ''],
  ['SelectOne', numbered, [], '0'],
  ['SelectOne', { listItems: [{ id: 0, value: null as never, text: '请选择', selected: true }] }, [], ''],
  ['SelectOne', numbered, [['choose', '1']], '1'],
  ['Radio', offering('b', 'c'), [], 'b'],
  ['Radio', options, [['tap', '选项a'], ['tap', '选项c']], 'c'],
  ['Radio', options, [['tap', '选项a'], ['tap', '选项a']], ''],
  ['CheckBox', offering('c', 'a'), [], 'a,c'],
  ['CheckBox', options, [['tap', '选项c'], ['tap', '选项a']], 'a,c'],
  ['CheckBox', offering('b'), [['tap', '选项b']], ''],
  ['Date', {}, [['date', '2024-03-05']], '2024-03-05'],
  ['Date', {}, [['date', '2024-03-05'], ['clear', '情况']], ''],
  ['DateTime', {}, [['time', '08:30']], ''],
  ['DateTime', {}, [['date', '2024-03-05']], '2024-03-05'],
  ['DateTime', {}, [['date', '2024-03-05'], ['time', '08:30']], '2024-03-05 08:30'],
  ['DateTime', {}, [['date', '2024-03-05'], ['time', '08:30'], ['clear', '时间']], '2024-03-05'],
  ['DateTime', {}, [['date', '2024-03-05'], ['time', '08:30'], ['clear', '情况']], ''],
])('a new %s %j after %j is sent as "%s"', async (inputType, definition, steps, value) => {
  const one = control(inputType, definition)
  expect(await valueAfter(one, newValues([one]), steps)).toBe(value)
})

// A held value beats the server's ticks, even when it is '': the radio stays empty although a is
// ticked. Only where no control holds anything do the ticks count, as in the row that gives 'a'. A
// choice no longer offered survives until it is cleared, and 'Rating', which has no row on the
// page, keeps its '4'.
test.each<Case>([
  ['Text', { value: '王丽' }, [], '王丽'],
  ['SelectOne', { value: 'c', ...offering('a') }, [], 'c'],
  ['SelectOne', { value: '不再提供', ...options }, [], '不再提供'],
  ['SelectOne', { value: '不再提供', ...options }, [['clear', '情况']], ''],
  ['SelectOne', { value: 0 as never, ...numbered }, [], '0'],
  ['Radio', { value: 'c', ...offering('a') }, [], 'c'],
  ['Radio', { value: '', ...offering('a') }, [], ''],
  ['Radio', offering('a'), [], 'a'],
  ['CheckBox', { value: 'b,c', ...offering('a') }, [], 'b,c'],
  ['CheckBox', { value: '', ...offering('a') }, [], ''],
  ['CheckBox', { value: 'b,c', ...offering('a') }, [['tap', '选项c']], 'b'],
  ['Date', { value: '2024-03-05' }, [['date', '2024-03-06']], '2024-03-06'],
  ['DateTime', { value: '2024-03-05 08:30' }, [], '2024-03-05 08:30'],
  ['DateTime', { value: '2024-03-05 08:30' }, [['date', '2024-03-06']], '2024-03-06 08:30'],
  ['DateTime', { value: '2024-03-05 08:30' }, [['clear', '时间']], '2024-03-05'],
  ['DateTime', {}, [], ''],
  ['Rating', { value: '4' }, [], '4'],
])('a held %s %j after %j is sent as "%s"', async (inputType, definition, steps, value) => {
  const one = control(inputType, definition)
  expect(await valueAfter(one, heldValues([one]), steps)).toBe(value)
})

// One held value anywhere makes the whole form a held one: `since` has a date, so the null of
// `meals` becomes '' and not the ticked 'a'.
test('a choice that was taken back stays so where the server has null for it', () => {
  const meals = control('CheckBox', { value: null as never, ...offering('a') })
  const since = control('Date', { columnName: 'since', value: '2024-03-05' })
  expect(heldValues([meals, since])).toEqual({ it: '', since: '2024-03-05' })
})

test.each([
  ['Radio', 'c', ['选项c']],
  ['CheckBox', 'b,c', ['选项b', '选项c']],
])('a held %s shows only what is held as ticked', (inputType, value, ticked) => {
  const one = control(inputType, { value, ...offering('a') })
  show(one, heldValues([one]))
  expect([...document.querySelectorAll('[aria-checked=true]')].map(option => option.textContent)).toEqual(ticked)
})

const required = control('DateTime', { isRequired: true })

// A date alone has 10 characters, which is how a missing time is recognised; with ' 08:30' it has
// 16. The time is asked for even where the field is optional, but only once a date is there.
test.each([
  [required, '', '情况为必填项'],
  [required, '2024-03-05', '请选择情况的时间'],
  [required, '2024-03-05 08:30', undefined],
  [control('DateTime'), '2024-03-05', '请选择情况的时间'],
  [control('DateTime'), '', undefined],
  [control('Date'), '2024-03-05', undefined],
])('%j holding "%s" is answered by "%s"', (one, it, said) => {
  expect(firstFailure({ it }, controlChecks([one]))?.text).toBe(said)
})
