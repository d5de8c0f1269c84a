import { getBuildingList, type BuildingDetails, type Point } from '@/api/collection'
import { wholeList, type Id } from '@/api/records'
import { useEvent } from '@/platform/events'
import { open } from '@/platform/pages'
import { getOwn, setOwn } from '@/store/own'
import { ofCollector } from '../collector'

/** As records and queries hold a place: `x` is the longitude, `y` the latitude. */
interface Coordinates {
  x?: number | string | null
  y?: number | string | null
}

/** Nothing for a building that was never placed; some of those stand at 0. */
export function pointOf({ x, y }: Coordinates): Point | undefined {
  const [longitude, latitude] = [Number(x), Number(y)]
  return longitude && latitude ? { latitude, longitude } : undefined
}

/** Whoever has loaded all buildings spares the maps that: they come with their photos. */
export const notePlaces = (collector: Id, buildings: Coordinates[]) =>
  setOwn('buildingPlaces', collector, buildings.flatMap(one => pointOf(one) ?? []))

export const arePlacesKnown = () => !!getOwn('buildingPlaces')

export async function loadBuildings() {
  const { UserId } = ofCollector()
  const buildings = await wholeList(({ Page, PageSize }) => getBuildingList({ page: Page, pageSize: PageSize, UserId }))
  notePlaces(UserId, buildings)
  return buildings
}

/** Where a map starts that has no place of its own to show. */
export function middleOfBuildings(): Point | undefined {
  const points = getOwn('buildingPlaces') ?? []
  const mean = (key: keyof Point) => points.reduce((sum, point) => sum + point[key], 0) / points.length
  return points.length ? { latitude: mean('latitude'), longitude: mean('longitude') } : undefined
}

/** @param type verification ("hecai") or relief ("jiuji") */
export const openMap = ({ x, y }: Coordinates, type: 'hecai' | 'jiuji', isLocked = false) =>
  open('/v2/collection/relief/map', { x, y, type, isLocked })

/** Lets a building's form take the place that is picked on the map. Its address becomes the short name too. */
export function usePickedPlace(form: BuildingDetails) {
  useEvent('Latitudelongitude', ({ latitude, longitude, address }) => {
    Object.assign(form, { x: longitude, y: latitude }, address && { ld_name: address, bzdz: address })
  })
}
