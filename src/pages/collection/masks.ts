// Lists show only the ends of a person's numbers.

export const maskedPhone = (phone?: string | null) => (phone ?? '').replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')

const SHORTEST_ID_NUMBER = 15

/** The numbers of other documents, such as passports, are shorter and stay whole. */
export function maskedIdNumber(number: string | null | undefined, front: number, behind: number) {
  if (!number || number.length < SHORTEST_ID_NUMBER) return number ?? ''
  return number.slice(0, front) + '*'.repeat(number.length - front - behind) + number.slice(-behind)
}
