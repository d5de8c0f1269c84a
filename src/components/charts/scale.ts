/** An upright axis, with a line at every step. */
export interface Scale {
  bottom: number
  top: number
  step: number
}

const MOST_STEPS = 6

/** The next of 1, 2, 5, 10, 20, 50 and so on. */
function widerThan(step: number) {
  const power = 10 ** Math.floor(Math.log10(step))
  return power * [2, 5, 10].find(factor => factor * power > step)!
}

/** The usual scale, unless a value is higher: then it ends at the next step, and steps grow before lines get crowded. */
export function scaleFor(values: readonly number[], usual: Scale): Scale {
  const { bottom } = usual
  const span = Math.max(usual.top, ...values.filter(Number.isFinite)) - bottom
  let { step } = usual
  while (span / step > MOST_STEPS) step = widerThan(step)
  return { bottom, top: bottom + Math.ceil(span / step) * step, step }
}

/** Where the lines are, from the bottom up. */
export const linesOf = ({ bottom, top, step }: Scale) =>
  Array.from({ length: Math.round((top - bottom) / step) + 1 }, (_, i) => bottom + i * step)

/** How far up a value stands, in per cent; what is below the scale, or no number, stays on the ground. */
export const heightOf = (value: number, { bottom, top }: Scale) => Math.max(100 * (value - bottom) / (top - bottom), 0) || 0
