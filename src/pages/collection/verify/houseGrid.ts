import type { HousePlace } from '@/api/collection'

/** Plain numbers stand first, in their order; the others ("B", "-1", "01") follow as they come. */
const rankOf = (name: string) => /^(0|[1-9]\d*)$/.test(name) ? Number(name) : Number.MAX_VALUE

/** Houses by staircase (`dyh`) or by floor (`lch`). */
export function groupedBy<House extends HousePlace>(key: 'dyh' | 'lch', houses: readonly House[]) {
  const groups = new Map<string, House[]>()
  for (const house of houses) {
    const name = String(house[key] ?? '')
    if (!groups.has(name)) groups.set(name, [])
    groups.get(name)!.push(house)
  }
  return [...groups].map(([name, houses]) => ({ name, houses })).sort((a, b) => rankOf(a.name) - rankOf(b.name))
}

/** With the building's number set apart: "清源路8号 12栋". */
export const buildingLineOf = (lddz: string) => lddz.replace(/\s*(\d+栋)$/, ' $1').trim()
