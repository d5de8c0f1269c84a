import type { CommunityConfig, CommunityRecord } from '@/api/community'

interface District {
  text: string
  version: string
  children: Community[]
}

interface Community {
  text: string
  record: CommunityRecord
}

/** The communities of a city as wheels show them: the city, its districts, their communities. */
export interface City {
  text: string
  children: District[]
}

/** A city of its own to its people, a district of another city on the map. */
const BIRCHLEY = 'Birchley市'

/** Nothing when the configuration doesn't know the city. */
export function cityNamed(name: string, { shi, qu, shequ }: CommunityConfig): City | undefined {
  const birchley = qu.find(district => district.name === BIRCHLEY)
  const city = name === BIRCHLEY
    ? shi.find(({ id }) => id === birchley?.familyId)
    : shi.find(one => one.name === name)
  if (!city) return undefined
  const districts = name === BIRCHLEY
    ? [birchley!]
    : qu.filter(district => district.familyId === city.id && district.name !== BIRCHLEY)
  return {
    text: city.name,
    children: districts.map(({ id, name: text, version }) => ({
      text,
      version,
      children: shequ.filter(({ familyId }) => familyId === id).map(record => ({ text: record.name, record })),
    })),
  }
}

/** The community at these positions, with the layout that its district has. */
export function communityAt(city: City, [, d, c]: [city: number, district: number, community: number]) {
  const district = city.children[d]
  const community = district?.children[c]
  return community && { ...community.record, version: district.version, index: [0, d, c] } satisfies CommunityRecord
}

/** Positions change; district and name tell a community. */
export const isSameCommunity = (one: CommunityRecord, other?: CommunityRecord) =>
  one.familyId === other?.familyId && one.name === other.name

/** What the configuration says today of a community stored earlier. */
export function communityToday(city: City, stored: CommunityRecord): CommunityRecord | undefined {
  for (const [d, district] of city.children.entries()) {
    const c = district.children.findIndex(({ record }) => isSameCommunity(record, stored))
    if (c >= 0) return communityAt(city, [0, d, c])
  }
  return undefined
}
