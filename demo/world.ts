import type { RoleTag, UserRecord } from '../src/api/session'
import type { Appraisal } from './features/appraisal/appraisal'
import type { Cms } from './features/articles/articles'
import { seedCms } from './features/articles/seed'
import type { Collection } from './features/collection/records'
import type { Emergency } from './features/emergency/emergency'
import type { Abnormal } from './features/keyPersons/abnormal'
import type { Logs } from './features/logs/logs'
import type { Registers } from './features/registers/registers'
import type { Screenings } from './features/screening/screening'
import type { Snapshots } from './features/snapshots/snapshots'
import type { Reports } from './features/statistics/reports'
import type { Statistics } from './features/statistics/statistics'
import type { People } from './records/people'
import type { Work } from './records/work'
import { communities, type DemoCommunity } from './seed/communities'
import { seedPlace } from './seed/place'
import type { Staff } from './seed/staff'
import { seedUsers } from './seed/users'
import type { Upload } from './server/uploads'

/** Everything that the server knows. Each browser that asks for one gets a world of its own, fresh from the seed. */
export interface World {
  users: DemoUser[]
  /** By token. */
  sessions: Map<string, Session>
  /** Those that the street office has given out. */
  streetTokens: Set<string>
  /** People who wait for the staff to give them a role. */
  registrations: { phone: string; name: string }[]
  /** The pictures that came with forms and the tables that were exported, by name. */
  uploads: Map<string, Upload>
  /** The articles of the communities, and those of the street office. */
  cms: Record<'community' | 'street', Cms>
  /** The buildings and relief tasks of each collector, by user id. */
  collections: Map<DemoUser['id'], Collection>
  /** What happens in each community, by its prefix. */
  places: Pick<Map<string, Place>, 'get'>
}

export interface DemoUser extends Omit<UserRecord, 'role'> {
  role: { tag: RoleTag | 'InfoMember' | 'Sorter' | 'INHABITANT'; name: string; _id: string }
  password: string
  /** The district where this account works, in every community of it. */
  district: string
}

export interface Session {
  /**
   * The code that was last sent to each phone, until it is used or has been guessed at too often. It counts only with the
   * token that it was asked for with.
   */
  smsCodes: Map<string, { code: string; misses: number }>
  /** Missing while nobody is logged in with this token. */
  userId?: DemoUser['id']
  /** The text of the picture that was last sent. */
  captcha?: string
  /** The phone that has just proved itself with a code, while one of its accounts is being chosen. */
  verifiedPhone?: string
}

export const newSession = (): Session => ({ smsCodes: new Map() })

/** One community's records. */
export interface Place
  extends Staff, People, Registers, Statistics, Reports, Abnormal, Emergency, Work, Logs, Snapshots, Screenings, Appraisal {
  community: DemoCommunity
}

export function createWorld(): World {
  const users = seedUsers()
  return {
    users,
    sessions: new Map(),
    streetTokens: new Set(),
    registrations: [],
    uploads: new Map(),
    cms: seedCms(),
    collections: new Map(),
    places: placesWith(users),
  }
}

/** A community is seeded when somebody first asks for it: most tests visit a single one. */
function placesWith(users: DemoUser[]): World['places'] {
  const seeded = new Map<string, Place>()
  return {
    get(prefix) {
      const i = communities.findIndex(one => one.prefix === prefix)
      if (i >= 0 && !seeded.has(prefix)) seeded.set(prefix, seedPlace(communities[i]!, i + 1, users))
      return seeded.get(prefix)
    },
  }
}
