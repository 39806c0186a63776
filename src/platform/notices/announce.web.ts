let region: HTMLElement | undefined
let clearing: ReturnType<typeof setTimeout> | undefined

const SPOKEN_BY_MS = 5000

/** React Native's web layer announces nothing. Screen readers read out what changes in this region. */
export function announce(text: string): void {
  if (!region) {
    region = document.createElement('div')
    region.setAttribute('role', 'status')
    region.style.cssText =
      'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);white-space:nowrap'
    document.body.append(region)
  }
  const line = document.createElement('p')
  line.textContent = text
  // A region that is only now part of the page says nothing, and neither does an equal text.
  const place = region
  setTimeout(() => place.replaceChildren(line), 100)
  // Whoever reads on through the page must not come across old news.
  clearTimeout(clearing)
  clearing = setTimeout(() => place.replaceChildren(), SPOKEN_BY_MS)
}
