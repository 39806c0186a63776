import type { ReactNode } from 'react'

import { AppSheetHost } from './AppSheetHost'

/**
 * Stands at the end of a modal route's content, so that what is raised there shows inside the route.
 * `children` are the hosts of single features, which join at the level "route" too.
 */
export function ModalRouteHosts({ children }: { children?: ReactNode }) {
  return (
    <>
      <AppSheetHost level="route" />
      {children}
    </>
  )
}
