/** A browser presses a link with Enter only when it has an address. Most of ours act in place. */
export function pressLinkByEnter(event: {
  key: string
  repeat?: boolean
  currentTarget: unknown
  preventDefault(): void
}): void {
  const link = event.currentTarget as HTMLElement
  if (event.key !== 'Enter' || event.repeat || link.hasAttribute('href')) return
  event.preventDefault()
  link.click()
}
