/** Two decimals at most: a server's sums and averages may end in …00000004 or …66666667. */
export const rounded = (figure: number) => Math.round(100 * figure) / 100
