import { follow } from './links'

const MINUTE = 60_000

/**
 * Hands a document to the phone's own viewer. It never opens inside the app's address, where a page of HTML that calls
 * itself a document could read all that the app knows.
 */
export function openDocument(document: Blob, name: string) {
  const href = URL.createObjectURL(document)
  follow({ href, download: name })
  setTimeout(() => URL.revokeObjectURL(href), MINUTE)
}
