// Lists show only the ends of a person's numbers. Some servers write them as numbers.

export const maskedPhone = (phone?: string | number | null) => String(phone ?? '').replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')

const SHORTEST_ID_NUMBER = 15

/** The numbers of other documents, such as passports, are shorter and stay whole. */
export function maskedIdNumber(number: string | number | null | undefined, front: number, behind: number) {
  const text = String(number ?? '')
  if (text.length < SHORTEST_ID_NUMBER) return text
  return text.slice(0, front) + '*'.repeat(text.length - front - behind) + text.slice(-behind)
}
