import { type ReactNode, useState } from 'react'

import { env } from '@/foundations/settings/env'

import { AuthConfigErrorScreen } from './AuthConfigErrorScreen'
import { resolveAuthMode } from './authMode'
import { ClerkSession } from './clerk/ClerkSession'
import { DevBypassSession } from './DevBypassSession'

/** The outermost part of the app: everything below knows who is signed in. */
export function OrvoAuthProvider({ children }: { children: ReactNode }) {
  const [mode] = useState(() =>
    resolveAuthMode({
      publishableKey: env.clerkPublishableKey,
      apiMode: env.apiMode,
      isDev: __DEV__,
    }),
  )
  switch (mode.kind) {
    case 'clerk':
      return <ClerkSession publishableKey={mode.publishableKey}>{children}</ClerkSession>
    case 'dev-bypass':
      return <DevBypassSession>{children}</DevBypassSession>
    case 'misconfigured':
      return <AuthConfigErrorScreen config={mode} />
  }
}
