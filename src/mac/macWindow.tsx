import type { ReactNode } from 'react'

import { isMacShell } from '@/platform/macShell'
import { CloseButton } from '@/ui/navigation/leaveButtons'
import { Screen } from '@/ui/screen/Screen'
import { AppText } from '@/ui/text/AppText'

/** What the app says inside the window of its Mac companion. */
export const MAC_WINDOW_WORDING = {
  signOutConfirmBody:
    'This also signs Orvo for Mac out on this Mac, so it stops sending recordings.',
  recordElsewhere:
    'Record with the Record button at the top of this window or from the Orvo icon in the menu bar.',
  meetingsEmpty:
    'Record with the Record button at the top of this window or from the Orvo icon in the menu bar. You can also upload a file.',
}

/** Stands where record buttons stand everywhere else. */
export const RecordInMenuBarNote = ({ align = 'center' }: { align?: 'center' | 'left' }) => (
  <AppText variant="small" tone="muted" align={align}>
    {MAC_WINDOW_WORDING.recordElsewhere}
  </AppText>
)

/** The companion records by itself, so its window shows where instead of a second recorder. */
export function MacWindowRecordGuard({ children }: { children: ReactNode }) {
  if (!isMacShell()) return children
  return (
    <Screen>
      <RecordInMenuBarNote />
      <CloseButton />
    </Screen>
  )
}
