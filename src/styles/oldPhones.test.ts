// Chrome 90 and iOS 15.4 drop these styles without a word, and the build can't rewrite them.
import { expect, test } from 'vitest'
import { readdirSync, readFileSync } from 'node:fs'

// @ts-expect-error -- unknown, as long as no package's types let in built-ins that are newer than ESLint's list
export type BeyondLib = typeof Object.groupBy

const WITH_FALLBACK = /@supports.*|\/\* only on newer phones.*\n.*/g

const sources = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter(file => /\.(vue|css)$/.test(file))
  .map(file => ({ file, text: readFileSync(`src/${file}`, 'utf8').replace(WITH_FALLBACK, '') }))

test.each([
  ['newer units: take those of tokens.css', /\d([dsl]v[hw]|r?lh|cq[ibwh])\b/],
  ['content-visibility: auto: take --skip-unseen', /content-visibility: auto/],
  ['translate, rotate, scale: take transform', /[{;,]\s+(translate|rotate|scale): [-.\d`]/],
  ['start, end in a flex box: take flex-start, flex-end', /(align-items|justify-content): (start|end)/],
  [':has(): take a class', /:has\(/],
  ['newer colours, layers, subgrid, overflow: clip', /(color-mix|oklch|light-dark)\(|@layer|subgrid|overflow(-[xy])?: clip/],
])('no style needs %s', (_, tooNew) => {
  expect(sources.filter(({ text }) => tooNew.test(text)).map(({ file }) => file)).toEqual([])
})
