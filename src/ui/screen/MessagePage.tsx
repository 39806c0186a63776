import { Children, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { AppText } from '../text/AppText'
import { spacing } from '../theme/tokens'
import { Screen } from './Screen'

export type MessagePageProps = {
  title: string
  body?: string
  /** Something is still on its way. */
  busy?: boolean
  /** Above the title. */
  mark?: ReactNode
  /** What can be done next. */
  children?: ReactNode
}

/** A page with one thing to say, in its middle. Screen readers tell of each change. */
export const MessagePage = ({ title, body, busy = false, mark, children }: MessagePageProps) => (
  <Screen edges={['top', 'bottom']} contentStyle={styles.page}>
    <View
      style={styles.column}
      accessibilityLiveRegion="polite"
      accessibilityRole={busy ? 'progressbar' : undefined}
      accessibilityLabel={busy ? title : undefined}
    >
      {mark}
      <AppText variant="heading" accessibilityRole="header" aria-level={1} align="center">
        {title}
      </AppText>
      {body ? (
        <AppText tone="muted" align="center">
          {body}
        </AppText>
      ) : null}
      {/* A button that is only as wide as its words starts at the left of what holds it. */}
      {Children.map(children, (child) => child && <View style={styles.next}>{child}</View>)}
    </View>
  </Screen>
)

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center' },
  column: {
    width: '100%',
    maxWidth: 420,
    alignSelf: 'center',
    alignItems: 'center',
    gap: spacing.md,
  },
  next: { maxWidth: '100%' },
})
