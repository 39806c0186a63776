/** False when the browser refuses. The package that phones use would call a refused copy a done one. */
export async function copyToClipboard(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyByCommand(text)
  }
}

/** The older way, which also works where a page may not reach the clipboard itself. */
function copyByCommand(text: string): boolean {
  let taken = false
  const give = (event: ClipboardEvent) => {
    event.clipboardData?.setData('text/plain', text)
    event.preventDefault()
    event.stopImmediatePropagation()
    taken = true
  }
  document.addEventListener('copy', give, true)
  try {
    return document.execCommand('copy') && taken
  } finally {
    document.removeEventListener('copy', give, true)
  }
}
