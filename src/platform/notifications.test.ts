/*
 * Plays the native shell: a stub keeps the listeners that `followPushMessages` sets, and the test
 * calls them as the phone would.
 */
import { expect, test, vi } from 'vitest'
import type { PushMessage } from './native'
import { followPushMessages } from './notifications'

test('push messages become notifications, and only web addresses open', () => {
  const shown: PushMessage[] = []
  let arrive = (() => {}) as (message: PushMessage) => void
  let tap = (() => {}) as (message: PushMessage) => void
  // Has to come before `followPushMessages`, which looks for the plug-in once, when called.
  vi.stubGlobal('nativeShell', {
    platform: 'android',
    plugins: {
      push: {
        notify: (message: PushMessage) => shown.push(message),
        onMessage: (listener: typeof arrive) => { arrive = listener },
        onTap: (listener: typeof tap) => { tap = listener },
      },
    },
  })
  followPushMessages()
  arrive({ title: '没有内容' })
  arrive({ content: '您有新的任务' })
  expect(shown).toEqual([{ content: '您有新的任务' }])

  const opened: string[] = []
  // The link that `follow` clicks is never put into the document, so its click is caught on the
  // prototype.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) { opened.push(this.href) })
  for (const payload of ['javascript:alert(1)', 'intent://pay#Intent;end', undefined, '{"id":1}', 'https://example.com/a']) {
    tap({ content: '…', payload })
  }
  expect(opened).toEqual(['https://example.com/a'])
})
