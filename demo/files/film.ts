import type { Context } from 'hono'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'

/** Three seconds, 320 × 200 px, in the H.264 that every browser plays. */
const bytes = new Uint8Array(readFileSync(join(import.meta.dirname, 'film.mp4')))

/** The one film of the seed. Some phones play nothing from a server that can't send a part of a file. */
export function film(c: Context) {
  const header = { 'content-type': 'video/mp4', 'accept-ranges': 'bytes' }
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('range') ?? '') ?? []
  const first = Number(from)
  const last = Math.min(to ? Number(to) : Infinity, bytes.length - 1)
  if (!from || first > last) return c.body(bytes, 200, header)
  return c.body(bytes.slice(first, last + 1), 206, { ...header, 'content-range': `bytes ${first}-${last}/${bytes.length}` })
}
