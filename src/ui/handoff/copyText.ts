import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import { copyToClipboard } from '@/platform/sharing/clipboard'

/** Whether the clipboard took the text; never throws. `what` names the copied thing in the log. */
export async function copyText(text: string, what: string): Promise<boolean> {
  try {
    if (await copyToClipboard(text)) return true
    console.warn(`[clipboard] copying ${what} returned false`)
  } catch (error) {
    console.warn(`[clipboard] could not copy ${what}: ${describeError(error)}`)
    captureException(error, 'clipboard.copy')
  }
  return false
}
