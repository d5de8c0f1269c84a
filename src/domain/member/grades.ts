import { rounded } from '@/units/number'

/** The best first. */
export const grades = ['优', '良', '中', '差'] as const

export type Grade = typeof grades[number]

/** Of the points as they are shown, rounded. Null counts as 0; points that are missing, negative or no number have no grade. */
export function gradeOf(score: number | string | null | undefined): Grade | undefined {
  const points = score === '' ? NaN : rounded(Number(score))
  if (points > 30) return '优'
  if (points > 20) return '良'
  if (points > 5) return '中'
  return points >= 0 ? '差' : undefined
}
