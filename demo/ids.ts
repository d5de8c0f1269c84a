/** Far above the numbers that the seed gives. */
let lastId = 10_000_000

/** The number of a new record. */
export const newId = () => ++lastId
