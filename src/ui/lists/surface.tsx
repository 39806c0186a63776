import { type ReactNode, createContext, use } from 'react'

/** What a panel stands on; it decides the panel's own look. */
export type Surface = 'page' | 'card' | 'overlay' | 'stack'

const SurfaceContext = createContext<Surface>('page')

export const useSurface = (): Surface => use(SurfaceContext)

export function SurfaceProvider({ value, children }: { value: Surface; children: ReactNode }) {
  return <SurfaceContext value={value}>{children}</SurfaceContext>
}
