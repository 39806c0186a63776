import { captureException } from '@/foundations/reporting/reporting'
import { openLink } from '@/platform/links/links'
import type { OpenLink } from '@/platform/links/links.types'

import { errorNameOnly } from './errorNameOnly'

export { errorNameOnly } from './errorNameOnly'

export type OpenUrlResult = { ok: true } | { ok: false; error: unknown }

/** Opens a link through the system and never throws. `what` names the target in the log. */
export async function openUrl(
  url: string,
  what: string,
  open: OpenLink = openLink,
): Promise<OpenUrlResult> {
  try {
    await open(url)
    return { ok: true }
  } catch (error) {
    const name = errorNameOnly(error)
    console.warn(`[link] could not open ${what}: ${name} (message withheld: it contains the link)`)
    captureException(error, 'link.open')
    return { ok: false, error }
  }
}
