/** Gives the next number at each call. */
export const idsAfter = (lastId: number) => () => ++lastId

/** The number of a new record, far above those that the seed gives. */
export const newId = idsAfter(10_000_000)
