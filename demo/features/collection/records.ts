import type {
  BuildingRecord, CheckStatus, HouseRecord, PopulationRecord, ReliefDwRecord, ReliefHsRecord, ReliefLdRecord, ReliefRkRecord,
  StoredPhotos, UnitRecord,
} from '../../../src/api/collection'
import type { Id } from '../../../src/api/records'
import { refuse, type Env } from '../../server/frame'
import { seedCollection } from './seed'

type Caller = Pick<Env['Variables'], 'world' | 'user'>

/** All that one collector has to look after. */
export interface Collection {
  buildings: Building[]
  houses: House[]
  people: Person[]
  units: Unit[]
  relief: { Ld: ReliefLdRecord[]; Hs: ReliefHsRecord[]; Dw: ReliefDwRecord[]; Rk: ReliefRkRecord[] }
  /** The paths of the photos that a record was given so far. */
  photoPaths: Map<StoredPhotos, string[]>
}

export interface Building extends BuildingRecord, StoredPhotos {
  isVerified: boolean
}

export interface House extends HouseRecord {
  ld_id: Id
  isVerified: boolean
}

export interface Person extends PopulationRecord {
  hs_id: Id
}

export interface Unit {
  record: UnitRecord
  /** The house where it is registered. */
  home?: House
  /** Other houses that it uses. */
  linked: Set<House>
}

/** Seeded when its collector first asks for it. */
export function collectionOf({ world, user }: Caller) {
  if (!world.collections.has(user.id)) world.collections.set(user.id, seedCollection())
  return world.collections.get(user.id)!
}

/** Records are looked for among the caller's own: those of others aren't there. */
export function recordAmong<Row>(rows: Row[], idOf: (row: Row) => Id, id: string | undefined) {
  const found = rows.find(row => String(idOf(row)) === id)
  if (!found) throw refuse('该记录不存在或不属于您的任务!', 404)
  return found
}

export const isHandedIn = ({ mj_check_status }: { mj_check_status: CheckStatus }) => [1, 2].includes(mj_check_status)

export function stillOpen<Row extends { mj_check_status: CheckStatus }>(record: Row) {
  if (isHandedIn(record)) throw refuse('该任务已提交,不能再修改!')
  return record
}

export function uploadAt({ world }: Caller, path: string) {
  const upload = world.uploads.get(path.split('/').pop()!)
  if (!upload) throw refuse('照片不存在,请重新上传!')
  return upload
}

/** Takes a form over. A record holds the content of its photos, the newest three; each path is taken once. */
export function fillIn(caller: Caller, record: StoredPhotos, { zImagePath, ...form }: { zImagePath: string[] }) {
  const { photoPaths } = collectionOf(caller)
  const known = photoPaths.get(record) ?? []
  const added = [...new Set(zImagePath)].filter(path => !known.includes(path))
  const contents = added.map(path => Buffer.from(uploadAt(caller, path).bytes).toString('base64'))
  const [img1, img2, img3] = [record.img1, record.img2, record.img3, ...contents].filter(Boolean).slice(-3)
  photoPaths.set(record, [...known, ...added])
  Object.assign(record, form, { img1, img2, img3 })
}
