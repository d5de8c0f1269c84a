/** So many signs of a name are always seen under its column. */
const SEEN = 7

/** From which sign a name must be shown to differ from the others. */
function startOf(signs: string[], all: string[][], from = 0): number {
  const upToSeen = (name: string[]) => name.slice(0, from + SEEN).join('')
  const alike = all.filter(other => upToSeen(other) === upToSeen(signs))
  const shared = signs.findIndex((sign, at) => alike.some(other => other[at] !== sign))
  const start = Math.min(shared, signs.length - SEEN)
  return start > from + 1 ? startOf(signs, alike, start) : from
}

/** Long names that would read alike lose the beginning that they share, and so show what tells them apart. */
export function toldApart(names: string[]) {
  const spelt = names.map(name => [...name ?? '']) // a server may leave one out
  return spelt.map(signs => {
    const start = startOf(signs, spelt)
    return (start ? '…' : '') + signs.slice(start).join('')
  })
}
