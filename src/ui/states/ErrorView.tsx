import { View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'

import { Button } from '../controls/Button'
import { AppText } from '../text/AppText'
import { CentredBox } from './CentredBox'

export type ErrorViewProps = { error: unknown; onRetry?: () => void; title?: string }

export function ErrorView({ error, onRetry, title = 'Could not load this' }: ErrorViewProps) {
  return (
    <CentredBox accessibilityRole="alert">
      <AppText variant="bodyStrong" align="center">
        {title}
      </AppText>
      <AppText variant="small" tone="muted" align="center">
        {userMessageFor(error)}
      </AppText>
      {onRetry ? (
        <View>
          <Button label="Try again" block={false} onPress={onRetry} />
        </View>
      ) : null}
    </CentredBox>
  )
}
