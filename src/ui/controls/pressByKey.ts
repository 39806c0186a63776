type KeyPress = {
  key: string
  repeat?: boolean
  currentTarget: unknown
  preventDefault(): void
}

function press(event: KeyPress) {
  event.preventDefault()
  ;(event.currentTarget as HTMLElement).click()
}

/** A browser presses a link with Enter only when it has an address. Most of ours act in place. */
export function pressLinkByEnter(event: KeyPress): void {
  const hasAddress = (event.currentTarget as HTMLElement).hasAttribute('href')
  if (event.key === 'Enter' && !event.repeat && !hasAddress) press(event)
}

/** What is ticked is ticked with the space bar; the web layer only knows that of buttons. */
function tickBySpace(event: KeyPress): void {
  if (event.key !== ' ') return
  // A held key would tick and untick in turns, or scroll the page.
  if (event.repeat) event.preventDefault()
  else press(event)
}

/** The keys that a browser's own control of a role has and the web layer leaves out. */
export const keysOfRole: Partial<Record<string, (event: KeyPress) => void>> = {
  link: pressLinkByEnter,
  checkbox: tickBySpace,
  radio: tickBySpace,
  switch: tickBySpace,
}
