/** Follows a link as a tap on it would. */
export const follow = (link: { href: string; download?: string; target?: string; rel?: string }) =>
  Object.assign(document.createElement('a'), link).click()

/** Some addresses come from outside, and may do anything but lead to a page of the web. */
export const isWebAddress = (url?: string | null): url is string => /^https?:\/\//i.test(url?.trim() ?? '')

/** Opens an outside page in the browser. */
export function openLink(url?: string | null) {
  if (isWebAddress(url)) follow({ href: url.trim(), target: '_blank', rel: 'noopener noreferrer' })
}
