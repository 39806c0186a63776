import { useEffect, useSyncExternalStore } from 'react'

import { type HostLevel, useHost } from '@/ui/stores/hostStack'

import {
  claimLogoFlow,
  logoFlowHostGone,
  logoFlowHosts,
  logoFlowSnapshot,
  subscribeLogoFlow,
} from './logoFlow'

/** Shows the full-screen steps of a logo change, while no inner host does. */
export function LogoFlowHost({ level = 'root' }: { level?: HostLevel }) {
  const host = useHost(logoFlowHosts, level, logoFlowHostGone)
  const current = useSyncExternalStore(subscribeLogoFlow, logoFlowSnapshot, logoFlowSnapshot)
  const step = host.top ? current : null

  // Each step is claimed anew: one flow may take the place of another between two drawings.
  useEffect(() => {
    if (step) claimLogoFlow(host.id)
  }, [step, host.id])

  return null
}
