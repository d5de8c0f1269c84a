/** So many signs of a name are always seen under its column. */
const SEEN = 8

/** Long names that would all read alike lose the beginning that they share, and so show what tells them apart. */
export function toldApart(names: string[]) {
  const spelt = names.map(name => [...name ?? '']) // a server may leave one out
  const beginningOf = (signs: string[]) => signs.slice(0, SEEN).join('')
  return spelt.map(signs => {
    const alike = spelt.filter(other => beginningOf(other) === beginningOf(signs))
    const shared = signs.findIndex((sign, at) => alike.some(other => other[at] !== sign))
    const cut = Math.min(shared, signs.length - SEEN)
    return cut > 1 ? `…${signs.slice(cut).join('')}` : signs.join('')
  })
}
