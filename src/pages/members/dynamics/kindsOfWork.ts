import Log from '~icons/mingcute/book-2-fill'
import Service from '~icons/mingcute/hand-heart-fill'
import Opinion from '~icons/mingcute/message-3-fill'

/** In the order of the server's rows. */
export const kindsOfWork = [
  { label: '民意征集', icon: Opinion, colour: 'orange' },
  { label: '工作日志', icon: Log, colour: 'blue' },
  { label: '认领服务', icon: Service, colour: 'green' },
]
