/**
 * A text of more characters than these is cut off, and says so. Rare ones such as 𠮷 stay whole. Some servers write a text
 * of digits only as a number.
 */
export function shortened(text: string | number, length: number, mark = '...') {
  const characters = [...String(text)]
  return characters.slice(0, length).join('') + (characters.length > length ? mark : '')
}
