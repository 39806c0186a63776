import { type AppearancePreference, type ColorKey, colors, focusRing } from './tokens'

// Each colour is given twice: browsers that don't know light-dark() keep the first.
const both = (property: string, before: string, key: ColorKey) =>
  `${property}:${before}${colors.light[key]};` +
  `${property}:${before}light-dark(${colors.light[key]},${colors.dark[key]});`

const RING = both('outline', `${focusRing.width}px solid `, 'focus')

// Only the document can style these: the page behind the app, the ring around what the keyboard
// has reached, and text areas that grow with their text. A page or dialog as a whole needs no ring.
const DOCUMENT_STYLES = `
html,body{${both('background-color', '', 'canvas')}}
:focus-visible{${RING}outline-offset:${focusRing.offset}px}
input:focus-visible,textarea:focus-visible{outline-offset:-1px}
[data-orvo-search] input:focus-visible{outline:none}
[data-orvo-search]:has(input:focus-visible){${RING}outline-offset:-1px}
[data-orvo-flush]:focus-visible{outline-offset:-${2 * focusRing.width}px}
:is(h1,[role=dialog],main)[tabindex="-1"]:focus-visible{outline:none}
textarea{field-sizing:content}`

const STYLE_ID = 'orvo-document'

export function overrideSystemScheme(preference: AppearancePreference): void {
  if (typeof document === 'undefined') return
  if (!document.getElementById(STYLE_ID)) {
    const style = document.createElement('style')
    style.id = STYLE_ID
    style.textContent = DOCUMENT_STYLES
    document.head.append(style)
  }
  document.documentElement.style.colorScheme = preference === 'system' ? 'light dark' : preference
}
