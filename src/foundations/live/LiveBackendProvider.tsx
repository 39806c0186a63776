import type { ReactNode } from 'react'

export type LiveBackendProviderProps = { convexUrl: string; children: ReactNode }
export function LiveBackendProvider({ children }: LiveBackendProviderProps) {
  return children
}
