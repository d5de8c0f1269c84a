import type { Gender } from '../../src/api/household'

const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** A resident identity number: region, day of birth and order (odd for men), with the character that checks them. */
export const idNumberOf = (digits: string) =>
  digits + '10X98765432'[weights.reduce((sum, weight, i) => sum + weight * Number(digits[i]), 0) % 11]

/** What an identity number says of its owner; nothing, if no day of birth stands in it. */
export function toldBy(idNumber = ''): { gender?: Gender; birthday?: string } {
  const [, year, month, day, order] = /^\d{6}(\d{4})(\d\d)(\d\d)(\d{3})[\dX]$/i.exec(idNumber) ?? []
  const birthday = `${year}-${month}-${day}`
  if (!order || !isDay(birthday)) return {}
  return { gender: Number(order) % 2 ? 1 : 2, birthday: `${birthday}T00:00:00` }
}

function isDay(text: string) {
  const date = new Date(text)
  return !isNaN(Number(date)) && date.toISOString().startsWith(text)
}

/** In whole years. */
export function ageOf(birthday: string, today = new Date()) {
  const [year, month, day] = birthday.slice(0, 10).split('-').map(Number) as [number, number, number]
  const isStillToCome = today.getMonth() + 1 < month || (today.getMonth() + 1 === month && today.getDate() < day)
  return today.getFullYear() - year - Number(isStillToCome)
}
