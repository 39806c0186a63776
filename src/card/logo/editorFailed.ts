import { showAlert } from '@/platform/notices/alerts'

import { cancelLogoFlow } from './logoFlow'

export const LOGO_EDITOR_FAILED_TITLE = 'Couldn’t open the editor'
export const LOGO_EDITOR_FAILED_BODY = 'Try again.'

/** Lets go of a logo change whose screen did not come up. */
export function cancelWithAlert() {
  cancelLogoFlow()
  showAlert({ title: LOGO_EDITOR_FAILED_TITLE, message: LOGO_EDITOR_FAILED_BODY })
}
