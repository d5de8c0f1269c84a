/*
 * Mounts the search bar under a small parent that holds the text, then plays a keyboard that
 * composes, a submit and two emptyings. Each search notes the text of that moment in `asked`, so
 * the list shows both how often and for what it searched.
 */
import { expect, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import SearchBar from './SearchBar.vue'

test('what a Chinese keyboard composes is searched for once it is wanted; an emptied field ends the search once', async () => {
  const typed = ref('')
  const asked: string[] = []
  const root = document.body.appendChild(document.createElement('div'))
  createApp(() => h(SearchBar, {
    modelValue: typed.value,
    'onUpdate:modelValue': (text?: string) => { typed.value = text! },
    onSearch: () => asked.push(typed.value),
  })).mount(root)

  const field = root.querySelector('input')!
  async function type(text: string) {
    field.value = text
    field.dispatchEvent(new Event('input'))
    // The parent hands the new text back as `modelValue` only when it renders again.
    await nextTick()
  }
  field.focus()
  field.dispatchEvent(new Event('compositionstart'))
  field.addEventListener('blur', () => field.dispatchEvent(new Event('compositionend')), { once: true }) // as browsers do
  await type('luo')
  await type('')
  await type('罗国林')
  expect(asked).toEqual([])
  root.querySelector('form')!.dispatchEvent(new Event('submit'))
  await nextTick()
  expect([asked, field.value]).toEqual([['罗国林'], '罗国林'])

  await type('')
  await type('张')
  // 张 was never submitted, so emptying the field this time has no search to end, and '' stands in
  // the list once.
  await type('')
  expect(asked).toEqual(['罗国林', ''])
})
