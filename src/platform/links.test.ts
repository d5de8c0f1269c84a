/*
 * Runs a table of addresses through `isWebAddress`: http or https must come first, whatever the
 * case or the blanks around it.
 */
import { expect, test } from 'vitest'
import { isWebAddress } from './links'

test.each([
  ['https://news.example/1', true],
  [' HTTP://news.example/1', true],
  ['javascript:alert(1)//https://news.example', false],
  ['data:text/html,https://news.example', false],
  ['//news.example/1', false],
  ['', false],
  [undefined, false],
])('%s is a page of the web: %s', (url, expected) => {
  expect(isWebAddress(url)).toBe(expected)
})
