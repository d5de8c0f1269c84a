import type { VisitLog } from '@/api/logs'
import { getMonthStartAndEnd } from '@/units/function'

/** From the first of a month to the first of the next, which is not included. */
export interface MonthRange {
  StartTime: string
  EndTime: string
}

export type AskMonth = (month: MonthRange) => Promise<VisitLog[]>

/** What the slot of a month is given. */
export interface ListedLog {
  log: VisitLog
  /** Takes a log off the screen, without waiting for the month to be read anew. */
  drop: (log: VisitLog) => void
}

const firstOf = (distance: number) => getMonthStartAndEnd(distance)[0]

/** This month and the two before it, by the phone's calendar. */
export const recentMonths = () =>
  [0, -1, -2].map((distance): MonthRange => ({ StartTime: firstOf(distance), EndTime: firstOf(distance + 1) }))

const dayOf = (log: VisitLog) => log.periodOfTime?.slice(0, 10) ?? ''

/** Logs of the same day stay in the server's order. */
export const latestDayFirst = (logs: VisitLog[]) => [...logs].sort((a, b) => dayOf(b).localeCompare(dayOf(a)))
