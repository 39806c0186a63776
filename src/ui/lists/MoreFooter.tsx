import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import type { PagesResult } from '@/foundations/queries/useOrvoPages'

import { Button } from '../controls/Button'
import { AppText } from '../text/AppText'
import { spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type MoreFooterProps = {
  /** The plural word for what is listed, such as "meetings". */
  noun: string
  more: Pick<PagesResult<unknown>, 'error' | 'loading' | 'loadMore'>
}

/** What stands below the last row while more is on its way, or could not be had. */
export function MoreFooter({ noun, more }: MoreFooterProps) {
  const { colors } = useTheme()
  if (more.error) {
    return (
      <View accessibilityRole="alert" style={styles.footer}>
        <AppText variant="small" tone="bad" align="center">
          {`Could not load more ${noun}. ${userMessageFor(more.error)}`}
        </AppText>
        <View>
          <Button label="Load more" block={false} loading={more.loading} onPress={more.loadMore} />
        </View>
      </View>
    )
  }
  return more.loading ? (
    <View style={styles.footer}>
      <ActivityIndicator color={colors.muted} accessibilityLabel={`Loading more ${noun}`} />
    </View>
  ) : null
}

const styles = StyleSheet.create({
  footer: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.md },
})
