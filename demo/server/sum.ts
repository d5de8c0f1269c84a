/**
 * Adds the numbers up from 0, which is also the answer for an empty list.
 */
export const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0)
