import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import { settingsPathFor } from '@/foundations/words/deviceWords'
import { openAppSettings as openSystemSettings } from '@/platform/links/links'
import { showAlert } from '@/platform/notices/alerts'

/**
 * Opens Orvo's page in the system settings, or tells the way there. `topic` completes "turn on …".
 * Answers whether the page opened.
 */
export async function openAppSettings(topic: 'notifications' | 'the microphone'): Promise<boolean> {
  try {
    await openSystemSettings()
    return true
  } catch (error) {
    console.warn(`[settings] could not open Settings for ${topic}: ${describeError(error)}`)
    captureException(error, 'settings.open')
    showAlert({ title: 'Could not open Settings', message: settingsPathFor(topic) })
    return false
  }
}
