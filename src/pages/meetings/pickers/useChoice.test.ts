/*
 * Starts `useChoice` with some persons, taps others and compares the ids that are left, in their
 * order. Two persons share a name, so only their ids tell them apart.
 */
import { expect, test } from 'vitest'
import { useChoice } from './useChoice'

const wei = { name: '李伟', userId: 1 }
const otherWei = { name: '李伟', userId: 2 }
const xue = { name: '韩雪', userId: 3 }

// Ticking again, traced: from [1, 3] the first tap deletes 1, and the second adds it behind 3,
// which gives [3, 1].
test.each([
  ['the order is that of the ticks', [], [xue, wei], [3, 1]],
  ['of two with one name, only the one who is ticked', [], [otherWei], [2]],
  ['of two with one name, only the one who is unticked goes', [wei, otherWei], [wei], [2]],
  ['who is out of sight stays', [xue], [wei], [3, 1]],
  ['everybody can be unticked', [wei, xue], [xue, wei], []],
  ['who is ticked again goes to the end', [wei, xue], [wei, wei], [3, 1]],
  ['an id is the same as a text', [wei], [{ ...wei, userId: '1' }], []],
  ['who is handed over twice stands once', [wei, xue, wei], [], [1, 3]],
])('%s', (_, start, taps, ids) => {
  const { chosen, has, toggle } = useChoice(start)
  taps.forEach(toggle)
  expect(chosen.value.map(one => one.userId)).toEqual(ids)
  for (const person of [wei, otherWei, xue]) expect(has(person)).toBe(ids.some(id => id === person.userId))
})
