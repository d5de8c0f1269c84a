// An editor's white words may have stood on a picture or a gradient, which the cleaner has taken away.

/** From 0, black, to 1, white: of a computed colour, as it looks on white. */
function brightness(colour: string) {
  const [red = 0, green = 0, blue = 0, opacity = 1] = colour.match(/[\d.]+/g)?.map(Number) ?? []
  return 1 - opacity * (1 - (0.3 * red + 0.59 * green + 0.11 * blue) / 255)
}

/** Leaves only dark inks and pale grounds, so that any pair can be read. The text must be on the page. */
export function dropIllegibleColours(text: HTMLElement) {
  const coloured = [...text.querySelectorAll<HTMLElement>('[style*=color], [color]')]
  const paleInks = coloured.filter(one => brightness(getComputedStyle(one).color) > 0.65)
  const darkGrounds = coloured.filter(one => brightness(getComputedStyle(one).backgroundColor) < 0.75)
  for (const { style } of paleInks) style.color = 'inherit'
  for (const { style } of darkGrounds) style.backgroundColor = ''
}
