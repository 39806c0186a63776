import { ConvexProvider, type ConvexReactClient } from 'convex/react'
import { type ReactNode, useEffect, useState } from 'react'

import { type Backend, BackendContextProvider } from './backendContext'
import { heldOpen } from './heldOpen'
import { loadSampleBackend } from './loadSampleBackend'

type Sample = { convex: ConvexReactClient; backend: Backend; hold: () => () => void }

/** Runs the app on sample data. Shows nothing until the sample backend has been loaded. */
export function MockBackendProvider({ children }: { children: ReactNode }) {
  const [sample, setSample] = useState<Sample | null>(null)

  useEffect(() => {
    if (sample) return sample.hold()

    let wanted = true
    loadSampleBackend().then(
      ({ createSampleBackend }) => {
        if (!wanted) return
        const { convex, backend, dispose } = createSampleBackend()
        setSample({
          // It answers everything that the app asks of the live client.
          convex: convex as unknown as ConvexReactClient,
          backend,
          hold: heldOpen(dispose).hold,
        })
      },
      (error) =>
        setSample(() => {
          throw error
        }),
    )
    return () => {
      wanted = false
    }
  }, [sample])

  if (!sample) return null
  return (
    <ConvexProvider client={sample.convex}>
      <BackendContextProvider backend={sample.backend}>{children}</BackendContextProvider>
    </ConvexProvider>
  )
}
