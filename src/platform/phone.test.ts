/*
 * Checks that `callPhone` clicks one `tel:` link with the first number of a text, stripped of
 * spaces, dashes and brackets.
 */
import { expect, test, vi } from 'vitest'
import { callPhone } from './phone'

test.each([
  ['0555-0101 转 8', '05550101'],
  ['(0555)2345678', '05552345678'],
  ['（0555） 2345678', '05552345678'],
  ['0555—2345678', '05552345678'],
  ['13900002222（13900003333）', '13900002222'],
  ['139 0000 2222—139 0000 3333', '13900002222'],
  ['(+86)13900002222', '+8613900002222'],
  ['+86 139 0000 2222', '+8613900002222'],
  [13900002222, '13900002222'],
])('%s calls %s', async (text, number) => {
  // Compares the address while the click runs, where `this` is the link; nothing is dialled.
  const called = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    expect(this.href).toBe(`tel:${number}`)
  })
  await callPhone(text)
  expect(called).toHaveBeenCalledOnce()
  called.mockRestore()
})
