import type { HttpAnswer } from './http'
import { follow } from './links'
import { beginWaiting, hideLoading, showLoading, toast } from './toast'

const MINUTE = 60_000

/**
 * Hands a document to the phone's own viewer. It never opens inside the app's address, where a page of HTML that calls
 * itself a document could read all that the app knows.
 */
function openDocument(document: Blob, name: string) {
  const href = URL.createObjectURL(document)
  follow({ href, download: name })
  setTimeout(() => URL.revokeObjectURL(href), MINUTE)
}

/** A wireless network's login and many a server's "not found" come as a page of HTML with status 200. */
const isPageInstead = ({ type }: Blob, name: string) => type.startsWith('text/html') && !/\.html?$/i.test(name)

/**
 * Fetches a report while the user waits, and opens it; an error page is never taken for one. Does nothing more once the user
 * has gone elsewhere.
 *
 * @param name of the file, with its ending, unless the server decides the file's kind and the download tells the `ending`
 */
export async function openReport(
  download: () => Promise<HttpAnswer<Blob> & { ending?: string }>, name: string, { done = '', failed = '打开失败，请重试！' } = {},
) {
  const isWaiting = beginWaiting()
  showLoading('请稍候...')
  try {
    const { statusCode, data, ending = '' } = await download()
    if (!isWaiting()) return
    if (statusCode !== 200 || isPageInstead(data, name + ending)) throw new Error('not the document')
    if (done) toast(done)
    openDocument(data, name + ending)
  } catch {
    if (isWaiting()) toast(failed)
  } finally {
    if (isWaiting()) hideLoading()
  }
}
