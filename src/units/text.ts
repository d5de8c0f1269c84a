/** A text of more characters than these is cut off, and says so. Rare ones such as 𠮷 stay whole. */
export function shortened(text: string, length: number, mark = '...') {
  const characters = [...text]
  return characters.length > length ? characters.slice(0, length).join('') + mark : text
}
