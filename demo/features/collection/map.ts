/*
 * Draws map tiles as SVG and finds the address nearest to a point, both from the fixed streets and
 * lots of the seed. Tiles use the Web Mercator projection, while distances are reckoned in metres
 * on a flat plane, which is close enough over a few dozen metres.
 */
import { Hono } from 'hono'
import type { Point } from '../../../src/api/collection'
import { refuse, type Env } from '../../server/frame'
import { lots, streets, type Lot } from './streets'

const TILE = 256 // px
const METRES_A_DEGREE = 111_320
/**
 * Metres in one degree of longitude, which shrink towards the poles: at latitude 60 they are half
 * of those at the equator.
 */
const eastward = ({ latitude }: Point) => METRES_A_DEGREE * Math.cos(latitude * Math.PI / 180)

/** The streets and buildings of the seed, as one tile of a web map shows them. */
function tileOf(zoom: number, column: number, row: number) {
  // The width of the whole world in pixels, doubling with each zoom: 256 at 0, 512 at 1. There,
  // longitude 0 lies at pixel 256, the left edge of column 1.
  const world = TILE * 2 ** zoom
  const pixelOf = ({ latitude, longitude }: Point) => [
    (longitude / 360 + 0.5) * world - column * TILE,
    (0.5 - Math.asinh(Math.tan(latitude * Math.PI / 180)) / (2 * Math.PI)) * world - row * TILE,
  ] as const
  // Pixels for one metre, taken at the first lot's latitude and used for the whole tile.
  const metre = world / 360 / eastward(lots[0]!)
  const label = (point: Point, words: string) => {
    const [x, y] = pixelOf(point)
    return zoom < 17 ? '' : `<text x="${x}" y="${y + 4}">${words}</text>`
  }

  // A pair of pixels turns into "x,y" inside the template, as a path expects. Parts beyond the
  // tile's edge are cut off by the SVG itself.
  const roads = streets.map(({ from, to }) => `<path d="M${pixelOf(from)} L${pixelOf(to)}"/>`)
  const houses = lots.map(lot => {
    const [x, y] = pixelOf(lot)
    return `<rect x="${x - 21 * metre}" y="${y - 11 * metre}" width="${42 * metre}" height="${22 * metre}" rx="2"/>`
  })
  const labels = [...streets.map(one => label(one.sign, one.name)), ...lots.map(one => label(one, `${one.number}号`))]
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${TILE}" height="${TILE}">
<rect width="${TILE}" height="${TILE}" fill="#e9f0e4"/>
<g stroke="#fff" stroke-width="${Math.max(16 * metre, 1)}" stroke-linecap="round">${roads.join('')}</g>
<g fill="#dcd8d0" stroke="#c4beb2">${houses.join('')}</g>
<g fill="#5c6670" font-size="11" font-family="sans-serif" text-anchor="middle">${labels.join('')}</g></svg>`
}

const REACH = 60 // metres within which a place takes a building's address

function lotBeside(point: Point) {
  const distance = (lot: Lot) =>
    Math.hypot((lot.longitude - point.longitude) * eastward(lot), (lot.latitude - point.latitude) * METRES_A_DEGREE)
  // `filter` makes a new array, so sorting leaves `lots` in order. With nothing in reach the
  // result is undefined, and the address comes back empty.
  return lots.filter(lot => distance(lot) < REACH).sort((a, b) => distance(a) - distance(b))[0]
}

/** Stands in for a tile server and an address service, which know no login. */
export const map = new Hono<Env>()
  .get('/tiles/:z{[0-9]{1,2}}/:x{[0-9]+}/:y{[0-9]+}', c => {
    const { z, x, y } = c.req.param()
    return c.body(tileOf(Number(z), Number(x), Number(y)), 200, { 'content-type': 'image/svg+xml' })
  })

  .get('/address', c => {
    const [latitude = NaN, longitude = NaN] = (c.req.query('location') ?? '').split(',').map(parseFloat)
    // The sum is NaN if either number is, so one check covers a missing, partial or unreadable
    // location.
    if (isNaN(latitude + longitude)) throw refuse('坐标不正确!')
    const lot = lotBeside({ latitude, longitude })
    return c.json({ result: { address: lot?.address ?? '', formatted_addresses: { recommend: lot?.name ?? '' } } })
  })
