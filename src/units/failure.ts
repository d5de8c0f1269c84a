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

/** The server has answered, with a no. */
export const isRefusal = (failure: unknown) => isRecord(failure) && 'statusCode' in failure

/** A write got no answer: "failed, try again" might be untrue, and have it saved twice. */
export const isUnsure = (failure: unknown) => isRecord(failure) && failure.isUnsure === true

/** Never "look first": one would have to leave the form, and lose what it holds. */
export const UNSURE = '网络不稳定，无法确定是否成功。\n可以再试一次'
export const UNSURE_IF_ADDED = `${UNSURE}，但可能产生重复记录`

/** What to tell the user: the failure's own message, else that of the server's answer, else the given text. */
export const failureText = (failure: unknown, otherwise: string) =>
  isUnsure(failure) ? UNSURE : messageOf(failure) || messageOf(bodyOf(failure)) || otherwise
