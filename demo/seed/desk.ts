import type { People } from '../records/people'
import { daysAgo, today } from '../server/time'
import type { Dice } from './dice'
import type { Staff } from './staff'

/** What the seeds of one community share. */
export interface Desk extends Staff, People {
  dice: Dice
  /** Gives every record its own number. */
  nextId: () => number
}

export const newestFirst = <Key extends string, Row extends Record<Key, string>>(time: Key, rows: Row[]) =>
  rows.sort((a, b) => b[time].localeCompare(a[time]))

/** The shortest half-year up to the first of a month, in days. */
export const CYCLE_DAYS = 150

/** A morning of this month that is not still to come. */
export const inThisMonth = ({ between }: Dice) => daysAgo(between(0, Number(today().slice(8)) - 1))

export const photo = (name: string) => `/files/civora/photos/${name}.jpg`

export const photosOf = (name: string, count = 1) => Array.from({ length: count }, (_, i) => photo(`${name}-${i}`))
