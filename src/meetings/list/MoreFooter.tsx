import { ActivityIndicator, StyleSheet, View } from 'react-native'

import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import type { PagesResult } from '@/foundations/queries/useOrvoPages'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { MEETINGS_SEARCH } from './meetingsWording'

type MoreFooterProps = {
  more: Pick<PagesResult<MeetingListItem>, 'error' | 'loading' | 'hasMore' | 'loadMore'>
  /** How many meetings a search under way has looked at. */
  searched: number | null
}

/** What stands below the last row: more is on its way, failed, or can be asked for. */
export function MoreFooter({ more, searched }: MoreFooterProps) {
  const { colors } = useTheme()
  if (more.error) {
    return (
      <View accessibilityRole="alert" style={styles.footer}>
        <AppText variant="small" tone="bad" align="center">
          {`Could not load more meetings. ${userMessageFor(more.error)}`}
        </AppText>
        <Button label="Load more" block={false} loading={more.loading} onPress={more.loadMore} />
      </View>
    )
  }
  if (more.loading) {
    return (
      <View style={styles.footer}>
        <ActivityIndicator color={colors.muted} accessibilityLabel="Loading more meetings" />
      </View>
    )
  }
  if (searched === null || !more.hasMore) return null
  return (
    <View style={styles.footer}>
      <AppText variant="small" tone="muted" align="center">
        {MEETINGS_SEARCH.partial(searched)}
      </AppText>
      <Button
        variant="quiet"
        size="small"
        block={false}
        label={MEETINGS_SEARCH.older}
        onPress={more.loadMore}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  footer: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.md },
})
