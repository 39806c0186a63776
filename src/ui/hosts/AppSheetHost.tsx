import { NavigationContext } from 'expo-router/react-navigation'
import { useEffect, useSyncExternalStore } from 'react'

import { Sheet, SheetRow } from '../sheet/Sheet'
import {
  appSheetHostGone,
  appSheetHosts,
  appSheetSnapshot,
  claimAppSheet,
  completeAppSheet,
  fallBackToSystemSheet,
  subscribeAppSheet,
} from '../stores/appSheet'
import { type HostLevel, useHost } from '../stores/hostStack'

/** Shows the sheet that any code asks for with `showAppSheet`, while no inner host does. */
export function AppSheetHost({ level = 'root' }: { level?: HostLevel }) {
  const host = useHost(appSheetHosts, level, appSheetHostGone)
  const sheet = useSyncExternalStore(subscribeAppSheet, appSheetSnapshot, appSheetSnapshot)
  const sheetId = host.top ? sheet?.id : undefined

  useEffect(() => {
    if (sheetId !== undefined) claimAppSheet(sheetId, host.id)
  }, [sheetId, host.id])

  if (!sheet || !host.top) return null
  return (
    // A page above the host's own may have asked, as above a recording: the sheet belongs to neither.
    <NavigationContext value={undefined}>
      <Sheet
        key={sheet.id}
        title={sheet.title}
        message={sheet.message}
        closeRequested={sheet.closeRequested}
        onDismissed={(after) => completeAppSheet(sheet.id, host.id, after)}
        onPresentationFailed={() => fallBackToSystemSheet(sheet.id, host.id)}
      >
        {(close) =>
          sheet.rows.map((row, index) => (
            <SheetRow key={`${index} ${row.label}`} {...row} onPress={() => close(row.onPress)} />
          ))
        }
      </Sheet>
    </NavigationContext>
  )
}
