import { closeAlerts } from '@/platform/notices/alerts'

import { forgetDeletedRecords } from '../deletion/deletedRecords'
import { dismissActionMenu } from './actionMenu'
import { resetAppSheet } from './appSheet'
import { dismissTextPrompt } from './textPrompt'

/** At sign-out: nothing left open may show one account's texts to the next. */
export function resetOpenStores() {
  resetAppSheet()
  dismissTextPrompt()
  dismissActionMenu()
  closeAlerts()
  forgetDeletedRecords()
}
