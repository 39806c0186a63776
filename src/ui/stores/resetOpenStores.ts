import { closeAlerts } from '@/platform/notices/alerts'

import { forgetDeletedRecords } from '../deletion/deletedRecords'
import { dismissActionMenu } from './actionMenu'
import { resetAppSheet } from './appSheet'
import { dismissTextPrompt } from './textPrompt'

/**
 * Before something from outside leads to another page: what lies open belongs to the one that is left. An
 * alert stays: some are shown just as their page goes.
 */
export function closeWhatPageOpened() {
  resetAppSheet()
  dismissTextPrompt()
  dismissActionMenu()
}

/** At sign-out: nothing left open may show one account's texts to the next. */
export function resetOpenStores() {
  closeWhatPageOpened()
  closeAlerts()
  forgetDeletedRecords()
}
