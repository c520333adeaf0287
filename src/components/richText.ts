import type { DOMPurify } from 'dompurify'

const TAGS = [
  ...['a', 'b', 'blockquote', 'br', 'code', 'del', 'div', 'em', 'font', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'hr', 'i', 'img', 'ins', 'li', 'ol'],
  ...['p', 'pre', 's', 'section', 'small', 'span', 'strong', 'sub', 'sup', 'table', 'tbody', 'td', 'tfoot', 'th', 'thead', 'tr', 'u', 'ul'],
]
const ATTRIBUTES = ['align', 'alt', 'color', 'colspan', 'data-href', 'height', 'href', 'rowspan', 'src', 'style', 'width']
/** Allowed CSS: nothing that can leave the place of the text or load anything. */
const STYLES
  = /^\s*(?:color|background-color|font(?:-size|-weight|-style)?|line-height|letter-spacing|text-(?:align|decoration|indent)|vertical-align|white-space|(?:max-)?(?:width|height)|display|(?:margin|padding|border)(?:-\w+)*)\s*:(?!.*url\()/i

export const safeStyle = (style: string): string => style.split(';').filter(rule => STYLES.test(rule)).join(';')

let purify: Promise<DOMPurify> | undefined

async function load(): Promise<DOMPurify> {
  const { default: createPurify } = await import('dompurify')
  const own = createPurify(window)
  own.addHook('uponSanitizeAttribute', (_, attribute) => {
    if (attribute.attrName === 'style') attribute.attrValue = safeStyle(attribute.attrValue)
  })
  // screen readers skip pictures without a description
  own.addHook('afterSanitizeAttributes', element => { if (element instanceof HTMLImageElement) element.alt ||= '' })
  return own
}

/** Removes everything from HTML but the allowed tags and attributes. The back end escapes it with backslashes. */
export async function sanitize(html: string): Promise<string> {
  purify ??= load().catch(error => { purify = undefined; throw error })
  return (await purify).sanitize(html.replaceAll('\\', ''), { ALLOWED_TAGS: TAGS, ALLOWED_ATTR: ATTRIBUTES, ALLOW_DATA_ATTR: false, ALLOW_ARIA_ATTR: false })
}
