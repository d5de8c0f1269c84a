/** Fields that a form has only touched count as unchanged: it holds an empty text for nothing, and digits for a number. */
const plain = (value: unknown) => typeof value === 'object' && value ? JSON.stringify(value) : String(value ?? '')

/**
 * For operations that take a whole record: what was changed in a form, laid over the record as the server has it now.
 * So what a colleague has corrected since the form was opened stays.
 */
export function withChanges<Whole extends object>(
  current: Whole, { opened, filled }: { opened: NoInfer<Partial<Whole>>; filled: NoInfer<Partial<Whole>> },
): Whole {
  const keys = Object.keys(filled) as (keyof Whole)[]
  const changed = keys.filter(key => plain(filled[key]) !== plain(opened[key]))
  return { ...current, ...Object.fromEntries(changed.map(key => [key, filled[key]])) }
}
