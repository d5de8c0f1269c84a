/** One thing to choose: what is shown, and what is kept and sent. */
export interface Option<Value = string | number> {
  text: string
  value: Value
}

/** For ids, which come as the server writes them, and for codes that forms and pages hand on as texts. */
export const isSameCode = (one: unknown, other: unknown) => String(one) === String(other)

/** The text for a code; an empty one for a code that is not offered. */
export const textOf = (options: readonly Option<unknown>[], value: unknown) =>
  options.find(option => isSameCode(option.value, value))?.text ?? ''

/** Options that are kept by their position, or by the very text that is shown. */
export const byPosition = (texts: readonly string[]) => texts.map((text, value) => ({ text, value }))
export const byText = (texts: readonly string[]) => texts.map(text => ({ text, value: text }))

/** For codes with gaps between them. */
export const byCode = (texts: Record<number, string>): Option<number>[] =>
  Object.entries(texts).map(([code, text]) => ({ text, value: Number(code) }))
