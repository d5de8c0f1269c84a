/** A missing part counts as 0; letters around the digits, as in "v2" or "63test", say nothing. */
const numberIn = (part = '0') => Number(part.match(/\d+/)?.[0])

/** Whether "2.2" is newer than "v2.1.63": the first part that differs decides. */
export function isNewer(remote: string, current: string) {
  const currentParts = current.split('.')
  for (const [i, part] of remote.split('.').entries()) {
    const difference = numberIn(part) - numberIn(currentParts[i])
    if (difference) return difference > 0 // a part without a number decides nothing
  }
  return false
}
