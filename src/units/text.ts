/**
 * A text of more characters than these is cut off, and says so. Rare ones such as 𠮷 stay whole. Some servers write a text
 * of digits only as a number.
 */
export function shortened(text: string | number, length: number, mark = '...') {
  const characters = [...String(text)]
  return characters.slice(0, length).join('') + (characters.length > length ? mark : '')
}

/** A phone number as it is dialled within the country, without what only groups its digits. Landlines begin with 0. */
export const bareNumber = (text: string) => text.normalize('NFKC').replace(/[\s()\p{Pd}\p{Cf}]/gu, '')
  .replace(/^\+86(?=0|1[3-9]|[48]00)|^86(?=1[3-9]\d{9})/, '').replace(/^\+86/, '0')

/**
 * What is meant by a typed or copied text. Phones write a mobile number as "+86 139-0000-2222", between marks that nobody
 * sees: it becomes its eleven digits. Anything else stays as it is, such as "0555-0101 转 8".
 */
export function meant(text: string) {
  const seen = text.replace(/\p{Cf}/gu, '').trim()
  const number = bareNumber(seen)
  return /^1[3-9]\d{9}$/.test(number) ? number : seen
}

/** An identity number as it is printed. Keyboards also write "x", and blanks between its parts. */
export const idNumberOf = (text: string) => text.normalize('NFKC').replace(/[\s\p{Cf}]/gu, '').toUpperCase()
