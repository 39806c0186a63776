import { logFailure } from '@/foundations/reporting/logFailure'
import { showAlert } from '@/platform/notices/alerts'

import { recordingErrorMessage } from '../store/recordingErrors'

/** Runs what a press asked for. A failure is logged under `label` and handed to `onError`, never thrown. */
export function runLogged(
  label: string,
  action: () => Promise<unknown>,
  onDone?: () => void,
  onError?: (error: unknown) => void,
): void {
  async function run() {
    try {
      await action()
      onDone?.()
    } catch (error) {
      logFailure(`[recording] ${label} failed`, error, 'recording.action', {
        tags: { op: label.replace(/[^A-Za-z0-9_]+/g, '_') },
      })
      onError?.(error)
    }
  }
  void run()
}

export const alertFailure = (title: string) => (error: unknown) =>
  showAlert({ title, message: recordingErrorMessage(error) })
