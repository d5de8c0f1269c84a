/*
 * Mounts one form with rows of many kinds and drives it through the DOM as a user would: typing,
 * tapping, clearing and leaving a field. `show` builds the form from `blank` and keeps what
 * `useForm` returns in `page`, so a test can compare the record with what the fields display. The
 * pickers are replaced by fakes, whose answers a test must set before it taps.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, type App } from 'vue'
import { useForm, type Check, type FormRow } from '@/composables/useForm'
import { pickDate, pickOne, pickTime } from '@/platform/pickers'
import { notice } from '@/platform/toast'
import { byPosition } from '@/units/options'
import FormRows from './FormRows.vue'

// Vitest lifts this above the imports, so the rows get the fakes too. A fake without an answer
// gives undefined.
vi.mock('@/platform/pickers', () => ({ pickOne: vi.fn(), pickDate: vi.fn(), pickTime: vi.fn() }))

const blank = { name: '', idNumber: '', tel: '', office: '', address: '', notes: '', education: -1 as number | string, time: '', given: '', illness: '', isAlone: 1 }
type Person = typeof blank

/**
 * The order matters: two tests take the first `input` of the page for the name, and another
 * expects the address before the notes among the text areas.
 */
const rows: FormRow<Person>[] = [
  { key: 'name', label: '姓名', kind: 'text', trim: true },
  { key: 'idNumber', label: '身份证号', kind: 'idCard' },
  { key: 'tel', label: '联系电话', kind: 'digits' },
  { key: 'office', label: '值班电话', kind: 'phone', maxlength: 11 },
  { key: 'address', label: '住所', kind: 'area', oneLine: true, clearable: true },
  { key: 'notes', label: '备注', kind: 'area' },
  { key: 'education', label: '文化程度', kind: 'choice', options: byPosition(['空', '小学', '初中']) },
  { key: 'time', label: '走访日期', timeLabel: '走访时间', kind: 'dateTime' },
  { key: 'given', label: '发放日期', timeLabel: '发放时间', kind: 'dateTime', between: ' ', clearable: true },
  { key: 'illness', label: '慢性病', kind: 'ticks', options: [{ text: '高血压', value: 'a' }, { text: '糖尿病', value: 'b' }] },
  { key: 'isAlone', label: '是否独居', kind: 'switch' },
]
/**
 * Both -1 and 0 count as no choice, and `Number` lets a code that came as text, such as '2', pass.
 */
const checks: Check<Person>[] = [
  { key: 'name', fails: ({ name }) => !name, text: '请填写姓名！' },
  { key: 'education', fails: ({ education }) => Number(education) < 1, text: '请选择文化程度!' },
]

let app: App
let page: ReturnType<typeof useForm<Person>>

/**
 * Spreads `blank` into a new object, so what a test writes into the form can't leak into the next
 * one. `page` is set during `mount` and is of use only after it.
 */
function show(initial: Partial<Person> = {}) {
  app = createApp({
    setup() {
      page = useForm({ ...blank, ...initial }, checks)
      return () => h(FormRows, { form: page.form, rows } as never)
    },
  })
  const root = document.body.appendChild(document.createElement('div'))
  app.mount(root)
}

const buttonOf = (text: string) => [...document.querySelectorAll('button')].find(one => one.textContent!.includes(text))!
/**
 * A picker answers through a promise, so its choice reaches the form some time after the click;
 * the two ticks leave room for that and for the rendering.
 */
async function tap(text: string) {
  buttonOf(text).click()
  await nextTick()
  await nextTick()
}

// The notice is shared by all tests of the file, and a text left from one would be taken for the
// next one's.
beforeEach(() => { notice.text = '' })
// Unmounting empties the old root, so searches through the whole document find the current form
// alone.
afterEach(() => app.unmount())

test.each([
  { initial: {}, said: '请填写姓名！', at: 'name' },
  { initial: { name: '王小明' }, said: '请选择文化程度!', at: 'education' },
  { initial: { name: '王小明', education: 0 }, said: '请选择文化程度!', at: 'education' },
  { initial: { name: '王小明', education: '2' }, said: '', at: undefined },
])('the first failing check speaks and leads to its row: $initial', ({ initial, said, at }) => {
  show(initial)
  expect(page.check()).toBe(!said)
  expect(notice.text).toBe(said)
  // When no check fails, nothing has the focus; the active element is then the body, which has no
  // `data-key`, hence undefined.
  expect((document.activeElement as HTMLElement).dataset.key).toBe(at)
})

test('rows write what was typed, chosen and ticked into the record', async () => {
  show({ education: '1' })
  const input = document.querySelector('input')!
  input.value = ' 王小明 '
  input.dispatchEvent(new Event('input'))

  expect(buttonOf('文化程度').textContent).toContain('小学') // a code may arrive as a text
  // The answers are used up in this order: the first tap chooses 2, the second gets undefined, as
  // from a closed picker.
  vi.mocked(pickOne).mockResolvedValueOnce(2).mockResolvedValueOnce(undefined)
  await tap('文化程度')
  await tap('文化程度') // dismissed: the choice stays

  await tap('糖尿病')
  await tap('高血压')
  // 糖尿病 (b) was ticked before 高血压 (a), yet the record reads 'a,b': the order is that of the
  // options, not of the taps.
  expect(page.form).toEqual({ ...blank, name: '王小明', education: 2, illness: 'a,b' })
})

test('blanks around a text stay in sight while more may come, but never reach the record', async () => {
  show()
  const input = document.querySelector('input')!
  for (const text of ['李 梅', '李 ']) { // a word is taken back
    input.value = text
    input.dispatchEvent(new Event('input'))
    await nextTick()
  }
  // The field still shows the blank after 李, while the record already holds the name without it.
  // Leaving the field brings the two together.
  expect([input.value, page.form.name]).toEqual(['李 ', '李'])
  input.dispatchEvent(new Event('blur'))
  await nextTick()
  expect(input.value).toBe('李')
})

// A `|` in `typed` and `shown` marks the caret and is taken out before the text is used. In the
// last case the 5 is the twelfth digit where 11 fit, so the sign just before the caret goes and
// the caret steps back from 5 to 4.
test.each<{ key: 'idNumber' | 'tel' | 'office'; typed: string; kept: string; shown?: string }>([
  { key: 'idNumber', typed: '110101 19800101 123x', kept: '11010119800101123X' },
  { key: 'tel', typed: '+86 139 0000 2222', kept: '13900002222' },
  { key: 'tel', typed: '0555-0101 转 8', kept: '0555-0101 转 8' },
  { key: 'office', typed: '139 0000 2', kept: '139 0000 2' },
  { key: 'office', typed: '139 0000 222', kept: '1390000222' }, // one more is to come
  { key: 'office', typed: '139 0000 2222', kept: '13900002222' },
  { key: 'office', typed: '0555-2345678', kept: '05552345678' },
  { key: 'office', typed: '+86 10 5550 1234', kept: '01055501234' },
  { key: 'office', typed: '+86 400-555-0101', kept: '4005550101' },
  { key: 'office', typed: '139 0000 2222 139 0000 3333', shown: '139 0000 2222 ', kept: '13900002222' },
  { key: 'office', typed: '139 5|0000 2222', shown: '139 |0000 2222', kept: '13900002222' }, // what has no room is not typed
])('a number is kept as it is meant: $typed in $key', async ({ key, typed, kept, shown = typed }) => {
  show()
  const input = document.querySelector<HTMLInputElement>(`[data-key=${key}]`)!
  const caret = typed.indexOf('|')
  input.value = typed.replace('|', '')
  if (caret > 0) input.setSelectionRange(caret, caret)
  input.dispatchEvent(new Event('input'))
  await nextTick()
  expect(page.form[key]).toBe(kept)
  expect(input.value).toBe(shown.replace('|', ''))
  if (caret > 0) expect(input.selectionStart).toBe(shown.indexOf('|'))
  // While typing, the field may keep blanks and prefixes that the record has dropped; on leaving,
  // it must show exactly what is kept.
  input.dispatchEvent(new Event('blur'))
  await nextTick()
  expect(input.value).toBe(kept)
})

test('a long line may wrap, but holds no line break; the caret stays', () => {
  show()
  const areas = [...document.querySelectorAll('textarea')]
  for (const area of areas) {
    area.value = '清源路\n3号\n'
    area.setSelectionRange(4, 4)
    area.dispatchEvent(new Event('input'))
  }
  expect(page.form).toMatchObject({ address: '清源路3号', notes: '清源路\n3号\n' })
  // The caret stood at 4, just behind the first line break. The address loses that break, so its
  // caret moves to 3; the notes keep theirs, and the caret stays at 4.
  expect(areas.map(area => area.selectionEnd)).toEqual([3, 4])
})

test.each([
  ['a key', 0, ['address', 'given']],
  ['a finger, which wants no keyboard', 1, []],
])('rows that are emptied by %s', async (_, detail, focused) => {
  show({ address: '清源路', given: '2024-03-05 08:30' })
  const wereFocused = ['住所', '发放日期'].map(label => {
    // A click made with a key has `detail` 0, one by a pointer counts its presses from 1. After a
    // key the emptied row should take the focus; after a finger it shouldn't, since focus would
    // call up the keyboard.
    document.querySelector(`[aria-label="清除${label}"]`)!.dispatchEvent(new MouseEvent('click', { detail }))
    return (document.activeElement as HTMLElement).dataset.key
  })
  expect(page.form).toEqual(blank)
  expect(wereFocused.filter(Boolean)).toEqual(focused)
})

test('a date keeps the time, and a time needs a date', async () => {
  show()
  // This answer holds for every later tap on the time, while the dates below are given out one by
  // one.
  vi.mocked(pickTime).mockResolvedValue('08:30')
  await tap('走访时间')
  expect(page.form.time).toBe('')
  expect(notice.text).toBe('请先选择日期')

  vi.mocked(pickDate).mockResolvedValueOnce('2024-03-05').mockResolvedValueOnce('2024-03-06')
  await tap('走访日期')
  // The separator already stands behind the date, with the time still to come. Choosing another
  // date later replaces just the part before it.
  expect(page.form.time).toBe('2024-03-05T')
  await tap('走访时间')
  expect(page.form.time).toBe('2024-03-05T08:30')
  await tap('走访日期')
  expect(page.form.time).toBe('2024-03-06T08:30')
})

test('a date and time with a blank between them can be emptied piece by piece', async () => {
  show({ given: '2024-03-05 08:30' })
  const clear = (label: string) => document.querySelector<HTMLElement>(`[aria-label="清除${label}"]`)!.click()
  clear('发放时间')
  // The blank between the two goes with the time, so no trailing blank is left in the record.
  expect(page.form.given).toBe('2024-03-05')
  await nextTick()
  clear('发放日期')
  expect(page.form.given).toBe('')
})

test('a switch shows what the form holds, and holds 1 or 0', async () => {
  show()
  const knob = document.querySelector<HTMLInputElement>('[role=switch]')!
  expect(knob.checked).toBe(true)
  // The form starts at 1, so the first click must give 0 and the second 1, as numbers and not as
  // booleans.
  for (const held of [0, 1]) {
    knob.click()
    await nextTick()
    expect(page.form.isAlone).toBe(held)
  }
})
