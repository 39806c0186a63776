import { useEffect } from 'react'

import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'

import { OrvoAuthError } from './authErrors'
import type { Misconfiguration } from './authMode'
import { CannotStartScreen } from './CannotStartScreen'
import { hideSplashScreen } from './hideSplashScreen'

/** A build without working sign-in settings cannot open. */
export function AuthConfigErrorScreen({ config }: { config: Misconfiguration }) {
  const { reason, detail } = config
  useEffect(() => {
    const error = new OrvoAuthError(`${reason}: ${detail}`)
    captureException(error, 'auth.config', { tags: { reason } })
    console.error(`[auth] cannot start: ${describeError(error)}`)
    void hideSplashScreen()
  }, [reason, detail])

  return (
    <CannotStartScreen
      heading="Sign-in is not set up"
      body="This build of Orvo is missing its sign-in configuration, so it cannot open. Please install the latest version of the app."
      developerNote={__DEV__ ? detail : undefined}
    />
  )
}
