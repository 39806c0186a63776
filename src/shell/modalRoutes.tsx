import type { ComponentType } from 'react'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { LogoFlowHost } from '@/card/logo/LogoFlowHost'
import { MacWindowRecordGuard } from '@/mac/window/recordGuard'
import { ModalRouteHosts } from '@/ui/hosts/ModalRouteHosts'
import { WebDialog } from '@/ui/navigation/WebDialog'

import {
  AddPersonScreen,
  DebriefPage,
  ImportScreen,
  RecordPage,
  ScanScreen,
} from './later/laterPages'

type ModalRoute = { label: string; records?: boolean; ownDismiss?: boolean }

/** A screen in a route of its own above the tabs, with the sheets that it raises. */
function modalRoute(
  Screen: ComponentType,
  { label, records = false, ownDismiss = false }: ModalRoute,
) {
  return function ModalRoute() {
    return (
      <WebDialog label={label} ownDismiss={ownDismiss}>
        <SafeAreaProvider>
          {records ? (
            <MacWindowRecordGuard>
              <Screen />
            </MacWindowRecordGuard>
          ) : (
            <Screen />
          )}
          <ModalRouteHosts>
            <LogoFlowHost level="route" />
          </ModalRouteHosts>
        </SafeAreaProvider>
      </WebDialog>
    )
  }
}

// These two ask before a recording is lost.
export const RecordScreenModal = modalRoute(RecordPage, {
  label: 'Record',
  records: true,
  ownDismiss: true,
})
export const DebriefScreenModal = modalRoute(DebriefPage, {
  label: 'Debrief',
  records: true,
  ownDismiss: true,
})
export const ScanScreenModal = modalRoute(ScanScreen, { label: 'Scan a card', records: true })
export const ImportScreenModal = modalRoute(ImportScreen, { label: 'Import a recording' })
export const AddPersonScreenModal = modalRoute(AddPersonScreen, { label: 'Add a person' })
