import DOMPurify from 'dompurify'

/** An article may shape its text, but neither place anything over the app nor outgrow the screen. */
const mayStay = (property: string) => /^(color|background-color|line-height|vertical-align|(font|text|list-style)-.+)$/.test(property)

DOMPurify.addHook('afterSanitizeAttributes', element => {
  const { style } = element as HTMLElement
  for (const property of [...style]) if (!mayStay(property)) style.removeProperty(property)
})

/**
 * HTML from a server, fit for `v-html`: text, pictures, tables and films without anything that acts. Links lose their
 * target, since following one would replace the app. Import this module only from pages: the cleaner is heavy.
 */
export const safeArticle = (html: string) => DOMPurify.sanitize(html, {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
  FORBID_ATTR: ['href', 'class', 'id', 'name', 'popover', 'autoplay'],
  ALLOW_DATA_ATTR: false,
})

/** A short text from a server: letters, lines and lists may have a shape, anything else is dropped. */
export const safeNote = (html: string) => DOMPurify.sanitize(html.replaceAll('\n', '<br>'), {
  ALLOWED_TAGS: ['b', 'strong', 'i', 'em', 'u', 'p', 'div', 'span', 'br', 'ul', 'ol', 'li', 'h3', 'h4'],
  ALLOWED_ATTR: [],
})
