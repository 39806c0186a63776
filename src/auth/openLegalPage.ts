import { showAlert } from '@/platform/notices/alerts'
import { openUrl } from '@/ui/handoff/openUrl'

/** Opens the terms or the privacy policy in the browser, or tells where to read it. */
export async function openLegalPage(label: string, url: string): Promise<void> {
  const opened = await openUrl(url, `the ${label} page`)
  if (opened.ok) return
  showAlert({
    title: `Could not open ${label}`,
    message: `You can read it at ${url.replace('https://', '')}.`,
  })
}
