export interface Slice {
  name: string
  value: number
  colour: string
}

/** On the circle of radius 1, after so many turns from 12 o'clock. */
const pointAt = (turns: number) => [Math.sin(2 * Math.PI * turns), -Math.cos(2 * Math.PI * turns)] as const

/** The slices that have a share, as paths around 0,0, each with the middle of its rim. */
export function wedgesOf(slices: readonly Slice[]) {
  const shared = slices.filter(slice => slice.value > 0)
  const total = shared.reduce((sum, slice) => sum + slice.value, 0)
  let turned = 0
  return shared.map(slice => {
    const share = slice.value / total
    const [start, middle, end] = [pointAt(turned), pointAt(turned + share / 2), pointAt(turned + share)]
    turned += share
    // in two halves, since a single arc can't close the circle
    return { ...slice, middle, path: `M0,0 L${start} A1,1 0 0 1 ${middle} A1,1 0 0 1 ${end} Z` }
  })
}
