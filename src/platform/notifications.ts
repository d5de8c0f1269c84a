import { openLink } from './links'
import { nativePlugin } from './native'

/** Shows the messages pushed to the phone as notifications; one that carries a web address opens it when tapped. */
export function followPushMessages() {
  const push = nativePlugin('push')
  push?.onMessage(message => { if (message.content) push.notify(message) })
  push?.onTap(({ payload }) => openLink(payload))
}
