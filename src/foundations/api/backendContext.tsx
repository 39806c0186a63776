import { createContext, type ReactNode, useContext } from 'react'

import type { OrvoApi } from './orvoApi'
import type { ViewerReadiness } from './viewerReadiness'

export type Backend = { api: OrvoApi; viewer: ViewerReadiness }

const BackendContext = createContext<Backend | null>(null)

type BackendContextProviderProps = { backend: Backend; children: ReactNode }

export function BackendContextProvider({ backend, children }: BackendContextProviderProps) {
  return <BackendContext.Provider value={backend}>{children}</BackendContext.Provider>
}

function useBackend(): Backend {
  const backend = useContext(BackendContext)
  if (!backend) {
    throw new Error(
      'useApi must be used inside a backend provider (MockBackendProvider or LiveBackendProvider)',
    )
  }
  return backend
}

export const useApi = (): OrvoApi => useBackend().api
export const useViewerReadiness = (): ViewerReadiness => useBackend().viewer
