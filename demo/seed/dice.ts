/** Chance that always falls the same way: one seed, one series. */
export function diceFrom(seed: number) {
  // mulberry32
  const fraction = () => {
    seed = (seed + 0x6d2b79f5) | 0
    let mixed = Math.imul(seed ^ (seed >>> 15), seed | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  /** A whole number; both ends can come up. */
  const between = (from: number, to: number) => from + Math.floor(fraction() * (to - from + 1))
  return {
    between,
    pick: <T>(things: ArrayLike<T>) => things[between(0, things.length - 1)]!,
    digits: (length: number) => String(between(0, 10 ** length - 1)).padStart(length, '0'),
    /** True once in so many times. */
    once: (times: number) => fraction() * times < 1,
  }
}

export type Dice = ReturnType<typeof diceFrom>
