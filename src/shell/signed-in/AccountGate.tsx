import type { ReactNode } from 'react'

import { useViewerReadiness } from '@/foundations/api/backendContext'
import { useViewerStatus } from '@/foundations/api/viewerReadiness'

import { AccountDeletionScreen } from './AccountDeletionScreen'
import { accountStateOf } from './accountState'
import { useDeviceTimezoneSync } from './useDeviceTimezoneSync'

/** An account that is being deleted shows only that: nothing of the signed-in area starts behind it. */
export function AccountGate({ children }: { children: ReactNode }) {
  const status = useViewerStatus(useViewerReadiness())
  const state = status.state === 'failed' ? accountStateOf(status.error) : null
  if (state) return <AccountDeletionScreen state={state} />
  return (
    <>
      <DeviceTimezoneSync />
      {children}
    </>
  )
}

function DeviceTimezoneSync() {
  useDeviceTimezoneSync()
  return null
}
