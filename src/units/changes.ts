/** Fields that a form has only touched count as unchanged: it holds an empty text for nothing, and digits for a number. */
const plain = (value: unknown) => typeof value === 'object' && value ? JSON.stringify(value) : String(value ?? '')

interface Edit<Whole> {
  opened: Partial<Whole>
  filled: Partial<Whole>
}

/** The fields that were changed in a form. */
export function changesOf<Whole extends object>({ opened, filled }: Edit<Whole>): Partial<Whole> {
  const changed = Object.entries(filled).filter(([key, value]) => plain(value) !== plain(opened[key as keyof Whole]))
  return Object.fromEntries(changed) as Partial<Whole>
}

/**
 * For operations that take a whole record. Gives one form its way to lay what was changed over the record as the server
 * has it now: so what a colleague has corrected since the form was opened stays. What an earlier attempt has changed
 * counts even if it was changed back, since that attempt may have been saved without an answer.
 */
export function trackChanges() {
  const changed = new Set<string>()

  return function withChanges<Whole extends object>(current: Whole, edit: NoInfer<Edit<Whole>>): Whole {
    for (const key of Object.keys(changesOf(edit))) changed.add(key)
    return { ...current, ...Object.fromEntries(Object.entries(edit.filled).filter(([key]) => changed.has(key))) }
  }
}
