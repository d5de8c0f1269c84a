/** How far the server's clock is ahead of the phone's, in milliseconds: every answer tells it. */
let ahead = 0

export function noteTime(header: Headers) {
  const time = Date.parse(header.get('date') ?? '')
  if (time) ahead = time - Date.now()
}

/** The time on the server's clock; on the phone's own as long as no answer has told it. */
export const serverNow = () => Date.now() + ahead
