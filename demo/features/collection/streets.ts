import type { Point } from '../../../src/api/collection'

// The neighbourhood on the demo's map: three streets from west to east, and lanes between them.

const names = ['清源路', '晴川路', '学府路']
const LOTS_A_SIDE = 8

/** So many lots to the east, and so many streets to the north. */
const at = (east: number, north: number): Point =>
  ({ longitude: Number((112.5 + east * 0.0006).toFixed(6)), latitude: Number((30.2 + north * 0.001).toFixed(6)) })

export const streets = [
  ...names.map((name, i) => ({ name, from: at(-3, i), to: at(LOTS_A_SIDE + 3, i), sign: at(2.5, i) })),
  ...Object.entries({ 西巷: -1, 中心巷: 4, 东巷: 9 })
    .map(([name, east]) => ({ name, from: at(east, -1), to: at(east, names.length), sign: at(east, 0.5) })),
]

/** Where a building stands. */
export interface Lot extends Point {
  number: number
  /** "清源路8号", and the building's own name there: "8栋". */
  address: string
  name: string
}

/** Odd numbers lie north of their street, even ones south; the middle lane takes the room of one pair. */
export const lots: Lot[] = names.flatMap((street, north) => Array.from({ length: 2 * LOTS_A_SIDE }, (_, i) => {
  const [number, pair] = [i + 1, i >> 1]
  const place = at(pair < LOTS_A_SIDE / 2 ? pair : pair + 1, north + (number % 2 ? 0.24 : -0.24))
  return { ...place, number, address: `${street}${number}号`, name: `${pair + 1}栋` }
}))
