/*
 * Checks range requests for the film under both image folders by comparing each part with the same
 * bytes of a whole download.
 */
import { expect, test } from 'vitest'
import { send } from '../testClient'

test.each(['/image', '/jdbcms/image'])('%s gives out a film in the parts that a player asks for', async folder => {
  const ask = (header?: Record<string, string>) => send(`GET ${folder}/commoncms/film.mp4`, undefined, header)
  const whole = new Uint8Array(await (await ask()).arrayBuffer())

  for (const [range, first, last] of [['0-1', 0, 1], ['100-', 100, whole.length - 1]] as const) {
    const part = await ask({ Range: `bytes=${range}` })
    expect([part.status, part.headers.get('content-type'), part.headers.get('content-range')])
      .toEqual([206, 'video/mp4', `bytes ${first}-${last}/${whole.length}`])
    // Both ends of a range are inclusive: `0-1` is two bytes, so the slice ends at `last + 1`.
    expect(new Uint8Array(await part.arrayBuffer())).toEqual(whole.slice(first, last + 1))
  }
})
