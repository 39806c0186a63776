import type { ReactNode } from 'react'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { LogoFlowHost } from '@/card/logo/LogoFlowHost'
import { MacWindowRecordGuard } from '@/mac/window/recordGuard'
import { ModalRouteHosts } from '@/ui/hosts/ModalRouteHosts'
import { WebDialog } from '@/ui/navigation/WebDialog'

type ModalRouteProps = {
  label: string
  /** In the window of the Mac companion, which records by itself, a note takes its place. */
  records?: boolean
  /** The screen closes itself, since it asks before a recording is lost. */
  ownDismiss?: boolean
  children: ReactNode
}

/** The frame of a screen in a route of its own above the tabs, with the sheets that the screen raises. */
export const ModalRoute = ({ label, records, ownDismiss, children }: ModalRouteProps) => (
  <WebDialog label={label} ownDismiss={ownDismiss}>
    <SafeAreaProvider>
      {records ? <MacWindowRecordGuard>{children}</MacWindowRecordGuard> : children}
      <ModalRouteHosts>
        <LogoFlowHost level="route" />
      </ModalRouteHosts>
    </SafeAreaProvider>
  </WebDialog>
)
