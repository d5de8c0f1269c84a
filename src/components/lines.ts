/** A name and its value, as `LabelRows` draws them. */
export interface Line {
  label: string
  value?: string | number | null
  /** What the eye should find first. */
  isStrong?: boolean
  /** Can be called. */
  isPhone?: boolean
}

/** Lines among which some stand under a condition: `isDone && { … }`. */
export type Lines = readonly (Line | false)[]

export const present = <Row extends Line>(lines: readonly (Row | false)[]) => lines.filter(line => line !== false)
