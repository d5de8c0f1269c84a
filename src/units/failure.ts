const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null
const isChinese = (text: string) => /\p{Script=Han}/u.test(text)

function messageOf(value: unknown) {
  const message = isRecord(value) ? value.message : undefined
  if (typeof message !== 'string') return ''
  // the browser's own errors speak to developers, and in English
  return value instanceof Error && !isChinese(message) ? '' : message
}

/** Answers to uploads arrive as text; an error page is no message. */
function bodyOf(failure: unknown) {
  const body = isRecord(failure) ? failure.data : undefined
  if (typeof body !== 'string') return body
  try {
    return JSON.parse(body) as unknown
  } catch {
    return undefined
  }
}

/** What to tell the user: the failure's own message, else that of the server's answer, else the given text. */
export const failureText = (failure: unknown, otherwise: string) =>
  messageOf(failure) || messageOf(bodyOf(failure)) || otherwise
