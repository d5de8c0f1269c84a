import DOMPurify from 'dompurify'

/** An article may stress and align its words. Their size is the reader's choice, and their place the page's. */
const mayStay = /^(color|background-color|font-(weight|style)|text-(align|decoration-line)|list-style-type)$/

/** All else goes: with a role or a place in the tab order, too, an article could take over a screen reader. */
const attributes = [
  'src', 'poster', 'type', 'alt', 'colspan', 'rowspan', 'start', 'reversed', 'value', 'open',
  'style', 'align', 'color', 'dir', 'lang', 'hidden',
]

// Comments would go anyway, but too late: beside one, a "<" in the words looks like hidden markup and costs the paragraph.
DOMPurify.addHook('uponSanitizeElement', node => {
  for (const child of [...node.childNodes]) if (child.nodeType === Node.COMMENT_NODE) node.removeChild(child)
})

DOMPurify.addHook('uponSanitizeAttribute', (_, attribute) => {
  if (!attributes.includes(attribute.attrName)) attribute.keepAttr = false
})

DOMPurify.addHook('afterSanitizeAttributes', element => {
  const { style } = element as HTMLElement
  const isIndented = parseFloat(style.textIndent) > 0
  if (style.display === 'none') element.toggleAttribute('hidden', true)
  for (const property of [...style]) if (!mayStay.test(property)) style.removeProperty(property)
  if (isIndented) style.textIndent = '2em' // two characters, however large they are
})

/**
 * HTML from a server as text, pictures, tables and films, without anything that acts; nothing is fetched before it is
 * put on a page. Links lose their target, since following one would replace the app. Import this module only from
 * pages: the cleaner is heavy.
 */
export const safeArticle = (html: string) => DOMPurify.sanitize(html, {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog', 'marquee', 'nobr'],
  RETURN_DOM_FRAGMENT: true,
}) ?? new DocumentFragment()

/** A short text from a server: letters, lines and lists may have a shape, anything else is dropped. */
export const safeNote = (html: string) => DOMPurify.sanitize(html.replaceAll('\n', '<br>'), {
  ALLOWED_TAGS: ['b', 'strong', 'i', 'em', 'u', 'p', 'div', 'span', 'br', 'ul', 'ol', 'li', 'h3', 'h4'],
  ALLOWED_ATTR: [],
})
