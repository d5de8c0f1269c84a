/*
 * Answers with a file chosen by the last part of the address: a stored upload first, then a film,
 * a report, a QR code or a generated scene, depending on the form of the name. The SVG pictures
 * are put together as strings on request. One dice, seeded from the name, goes through all the
 * helpers for scenes, so the order of their throws decides the picture.
 */
import { Hono } from 'hono'
import { generate, mode } from 'lean-qr'
import { diceFrom, type Dice } from '../seed/dice'
import { refuse, type Env } from '../server/frame'
import { isUploadName } from '../server/uploads'
import { film } from './film'
import { pdfOf } from './pdf'

const WIDTH = 800
const HEIGHT = 500

const skies = [['#bfe3f5', '#fdf3dc'], ['#a9d5ee', '#e8f6f4'], ['#f9d9b8', '#fbeee0'], ['#c9dcf7', '#f3f0fb'], ['#b5dfd6', '#f6f7e4']]
const lands = [['#8fc1a3', '#5f9f86', '#3d7f74'], ['#9db8d9', '#6d93bf', '#42709f'], ['#e5b98f', '#c98d6a', '#96624f']]
const walls = ['#ffffff', '#f6e3c8', '#dbe9f2', '#f3d6cd', '#e4ecd8']

const hill = ({ between }: Dice, colour: string, height: number) => {
  const [left, middle, right] = [0, 0, 0].map(() => HEIGHT - height + between(-40, 40))
  return `<path fill="${colour}" d="M0 ${left} C200 ${middle! - 80} 320 ${middle! + 60} 480 ${middle}`
    + ` S700 ${right! - 60} ${WIDTH} ${right} V${HEIGHT} H0Z"/>`
}

const house = ({ between, pick, once }: Dice, x: number) => {
  const [width, floors] = [between(90, 130), between(2, 6)]
  const top = HEIGHT - 60 - floors * 46
  // Three windows a floor, counted from the top: i = 4 is the second column of the second row, 46
  // px further down.
  const windows = Array.from({ length: floors * 3 }, (_, i) =>
    `<rect x="${x + 14 + i % 3 * (width - 20) / 3}" y="${top + 16 + Math.floor(i / 3) * 46}" width="18" height="24" rx="2"`
    + ` fill="${once(3) ? '#ffd98a' : '#8fb3c7'}"/>`)
  return `<rect x="${x}" y="${top}" width="${width}" height="${HEIGHT - top}" rx="4" fill="${pick(walls)}"/>${windows.join('')}`
}

const tree = ({ between, pick }: Dice, x: number) => {
  const [y, size] = [HEIGHT - between(90, 120), between(26, 44)]
  return `<path d="M${x} ${HEIGHT} V${y}" stroke="#7a5c48" stroke-width="7"/>`
    + `<circle cx="${x}" cy="${y}" r="${size}" fill="${pick(['#6fae7c', '#86bd74', '#4f9a83'])}"/>`
}

/** A street or a landscape; the same name always gives the same one. */
export function drawing(name: string) {
  // Math.imul keeps the hash within 32 bits; `a` gives 7 × 31 + 97 = 314. Another seed or an added
  // throw would change the pictures of existing names.
  const dice = diceFrom([...name].reduce((hash, letter) => Math.imul(hash, 31) + letter.charCodeAt(0), 7))
  const [high, low] = dice.pick(skies)
  const land = dice.pick(lands)
  // Later shapes cover earlier ones, so the hills go from the highest (220) to the lowest (80).
  const scene = dice.once(2)
    ? land.map((colour, i) => hill(dice, colour, 220 - i * 70))
    : [hill(dice, land[0]!, 200), ...[20, 160, 300, 440, 580, 690].map(x => house(dice, x))]
  const trees = [60, 230, 410, 560, 740].filter(() => dice.once(2)).map(x => tree(dice, x + dice.between(-30, 30)))
  // The sun is thrown after scene and trees but painted before them, so they can hide it.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}" width="${WIDTH}" height="${HEIGHT}">
<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${high}"/><stop offset="1" stop-color="${low}"/></linearGradient>
<rect width="${WIDTH}" height="${HEIGHT}" fill="url(#sky)"/>
<circle cx="${dice.between(80, 720)}" cy="${dice.between(125, 160)}" r="38" fill="#fff6d8"/>
${scene.join('')}${trees.join('')}
<rect y="${HEIGHT - 14}" width="${WIDTH}" height="14" fill="${land[2]}"/></svg>`
}

/** The picture of a QR code, white margin included. */
export function qrCode(text: string) {
  const code = generate(mode.utf8(text))
  // Four empty modules on each side: a code of 21 modules becomes a picture of 29.
  const size = code.size + 8
  const dots = Array.from({ length: code.size ** 2 }, (_, i) => [i % code.size, Math.floor(i / code.size)] as const)
    .filter(([x, y]) => code.get(x, y)).map(([x, y]) => `M${x + 4} ${y + 4}h1v1h-1z`)
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size} ${size}" width="320" height="320">`
    + `<rect width="${size}" height="${size}" fill="#fff"/><path shape-rendering="crispEdges" d="${dots.join('')}"/></svg>`
}

const noSuchFile = () => refuse('该文件不存在!', 404)

function nameIn(url: string) {
  try {
    // Split before decoding, so `a%2Fb.pdf` stays one name. A broken escape such as `%E4` makes
    // decodeURIComponent throw, which ends as a 404.
    return decodeURIComponent(new URL(url).pathname.split('/').pop()!)
  } catch {
    throw noSuchFile()
  }
}

/**
 * Uploaded pictures and documents. Those of the seed are drawn when somebody looks: `qr-{text}.svg` is a code with that
 * text, `{title}.pdf` a report, `….mp4` a film, everything else a view of the neighbourhood.
 */
export const pictures = new Hono<Env>().get('/*', c => {
  const name = nameIn(c.req.url)
  const upload = c.var.world.uploads.get(name)
  if (upload) return c.body(upload.bytes, 200, { 'content-type': upload.type, 'x-content-type-options': 'nosniff' })
  // Otherwise a missing upload would be answered with a drawing.
  if (isUploadName(name)) throw noSuchFile()
  if (name.endsWith('.mp4')) return film(c)
  // A bare `.pdf` has an empty title and falls through to the drawing, as `qr-.svg` does below.
  const [, title] = /^(.*)\.pdf$/.exec(name) ?? []
  if (title) return c.body(pdfOf(title), 200, { 'content-type': 'application/pdf' })
  const [, text] = /^qr-(.*)\.svg$/.exec(name) ?? []
  return c.body(text ? qrCode(text) : drawing(name), 200, { 'content-type': 'image/svg+xml' })
})
