/** A second tap within so many milliseconds was meant for what the first one hit. */
export const DOUBLE_TAP = 400
