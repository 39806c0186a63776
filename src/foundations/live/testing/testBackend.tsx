import { ConvexProvider, ConvexReactClient } from 'convex/react'
import { type ReactNode, StrictMode, useEffect } from 'react'

import { BackendContextProvider } from '@/foundations/api/backendContext'
import { heldOpen } from '@/foundations/api/heldOpen'
import { createConvexOrvoApi } from '@/foundations/api/orvoApi'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'

import { ConvexServer, type ServerFunction } from './convexServer'
import { socketTo } from './socketTo'

/** The real client and facade over a server in this process, for components under `wrapper`. */
export function testBackend(functions: Record<string, ServerFunction>) {
  const server = new ConvexServer(functions)
  const line = { down: false }
  const client = new ConvexReactClient('http://backend.test', {
    webSocketConstructor: socketTo(server, line),
    logger: false,
  })
  const viewer = new ViewerReadiness('ready')
  const backend = { api: createConvexOrvoApi(client, async () => {}, viewer), viewer }
  const { hold } = heldOpen(() => void client.close())

  function Backend({ children }: { children: ReactNode }) {
    useEffect(hold, [])
    return (
      <ConvexProvider client={client}>
        <BackendContextProvider backend={backend}>{children}</BackendContextProvider>
      </ConvexProvider>
    )
  }
  const wrapper = ({ children }: { children: ReactNode }) => (
    <StrictMode>
      <Backend>{children}</Backend>
    </StrictMode>
  )
  const goOffline = () => {
    line.down = true
    server.hangUp()
  }
  return { server, viewer, wrapper, goOffline }
}
