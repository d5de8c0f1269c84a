/** Good enough to send a code to; registration looks closer. */
export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** The number ranges in which a new user may register. */
export const mayRegister = (text: string) => /^1(3\d|4[5679]|5[0-35-9]|6[5-7]|7[0-8]|8\d|9[189])\d{8}$/.test(text)

/** An account as a list shows it: a mobile number in it keeps its first three and last two digits. */
export function desensitize(account?: string | number | null) {
  const text = String(account ?? '')
  const number = /\d{11}/.exec(text)?.[0] ?? ''
  return isMobileNumber(number) ? text.replace(number, `${number.slice(0, 3)}******${number.slice(-2)}`) : text
}
