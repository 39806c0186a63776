import type { ReactNode } from 'react'
import { View } from 'react-native'

import { AppText } from '../text/AppText'
import { spacing } from '../theme/tokens'
import { CentredBox } from './CentredBox'

export type EmptyViewProps = { title: string; body?: string; action?: ReactNode }

export function EmptyView({ title, body, action }: EmptyViewProps) {
  return (
    <CentredBox>
      {/* It may repeat what was typed, however long. */}
      <AppText variant="bodyStrong" align="center" style={{ maxWidth: '100%' }}>
        {title}
      </AppText>
      {body ? (
        <AppText variant="small" tone="muted" align="center">
          {body}
        </AppText>
      ) : null}
      {action ? <View style={{ marginTop: spacing.sm }}>{action}</View> : null}
    </CentredBox>
  )
}
