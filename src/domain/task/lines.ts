import type { TaskResultRecord } from '@/api/taskcenter'

/** A name and its value, as `TaskLines` draws them. */
export interface Line {
  label: string
  value?: string | number | null
  /** What the eye should find first. */
  isStrong?: boolean
  /** Can be called. */
  isPhone?: boolean
}

/** Lines among which some stand under a condition: `isMeeting(task) && { … }`. */
export type Lines = readonly (Line | false)[]

export const present = (lines: Lines) => lines.filter(line => line !== false)

/** Side by side; who has no name is left out. */
export const namesOf = (people: readonly Pick<TaskResultRecord, 'userName'>[]) =>
  people.map(one => one.userName).filter(Boolean).join('、')
