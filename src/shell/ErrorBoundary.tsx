import type { ErrorBoundaryProps } from 'expo-router'
import { useEffect } from 'react'
import { View } from 'react-native'

import { describeError, userMessageFor } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'

import { CentredPage } from './CentredPage'
import { hideSplash } from './start'

/** Stands in for the whole app when a screen fails while it is drawn. */
export function ErrorBoundary({ error, retry }: ErrorBoundaryProps) {
  useEffect(() => {
    captureException(error, 'app.render')
    console.error(`[app] unhandled render error: ${describeError(error)}`)
    hideSplash()
  }, [error])

  return (
    <CentredPage role="alert">
      <AppText variant="heading" accessibilityRole="header" align="center">
        Orvo hit a problem
      </AppText>
      <AppText tone="muted" align="center">
        {userMessageFor(error)}
      </AppText>
      <AppText
        variant="caption"
        tone="muted"
        align="center"
        selectable
        accessibilityLabel={`Details: ${describeError(error)}`}
      >
        {describeError(error)}
      </AppText>
      <View>
        <Button label="Try again" variant="primary" block={false} onPress={() => void retry()} />
      </View>
    </CentredPage>
  )
}
