// @vitest-environment node
import { beforeEach, expect, test, vi } from 'vitest'
import { startServer } from '@/api/testServer'
import { http } from './http'

beforeEach(() => { vi.useFakeTimers() })

/** A server that begins to answer after the first pause, and sends a digit after each further one. */
function answerAfter([first, ...pauses]: number[]) {
  // Stands in for `fetch`: the first pause delays the answer's head, each further one a digit of
  // its body. [4, 4, 4, 4] thus gives 111 after 16 seconds.
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const pause = (seconds = 0) => new Promise((resolve, reject) => {
      setTimeout(resolve, seconds * 1000)
      // The real `fetch` fails when its signal aborts; the stub has to do so itself.
      signal!.addEventListener('abort', reject)
    })
    await pause(first)
    return new Response(new ReadableStream({
      async pull(body) {
        if (!pauses.length) return body.close()
        await pause(pauses.shift())
        body.enqueue(new TextEncoder().encode('1'))
      },
    }))
  })
}

const late = { errMsg: '网络超时，请重试！' }

// For a GET each pause counts by itself: four of 4 seconds pass, a single one of 6 fails, before
// the answer or within it. A POST may take 59 seconds, and a late one is marked as unsure.
test.each([
  ['GET', [4, 4, 4, 4], 111],
  ['GET', [6, 0], late],
  ['GET', [0, 1, 6], late],
  ['POST', [59, 0], 1],
  ['POST', [61, 0], { ...late, isUnsure: true }],
])('a %s answered with pauses of %j seconds', async (method, pauses, expected) => {
  answerAfter(pauses)
  // The failure is turned into a value at once, so that no rejection is left unhandled while the
  // clock runs.
  const outcome = http.send({ url: 'http://server', method }).then(({ data }) => data, (failure: unknown) => failure)
  await vi.advanceTimersByTimeAsync(100_000)
  expect(await outcome).toEqual(expected)
})

test('a redirect takes no token along', async () => {
  // Real servers need the real clock and the real `fetch`, which the tests before have replaced.
  vi.useRealTimers()
  vi.unstubAllGlobals()
  const [community, elsewhere] = [await startServer(), await startServer()]
  community.reply = () => ({ status: 307, header: { location: elsewhere.url } })

  for (const method of ['GET', 'POST']) {
    await expect(http.send({ url: community.url, method, header: { Token: 'mine' } })).rejects.toHaveProperty('errMsg')
  }
  expect([community.received.length, elsewhere.received.length]).toEqual([2, 0])
  // Without a token the same redirect is followed, and the other server answers.
  expect((await http.send({ url: community.url })).statusCode).toBe(200)
})
