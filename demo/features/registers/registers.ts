import { Hono } from 'hono'
import type { Env } from '../../server/frame'
import { qrCodes, type QrCode } from './qrCodes'
import { removedPersons } from './removedPersons'
import { residentRegistrations, type Registration, type Villager } from './residentRegistrations'
import { stores, type Store } from './stores'

/** What grid members keep beside the households. The removed persons belong to `People`. */
export interface Registers {
  stores: Store[]
  registrations: Registration[]
  villagers: Villager[]
  /** The newest first. */
  qrCodes: QrCode[]
}

export const registers = new Hono<Env>()
  .route('/', stores)
  .route('/', removedPersons)
  .route('/', residentRegistrations)
  .route('/', qrCodes)
