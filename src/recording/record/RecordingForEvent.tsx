import { StyleSheet, View } from 'react-native'

import { useUpcomingEvents } from '@/today/comingUp/useUpcomingEvents'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

/** Names the calendar event that is being recorded, once it is found among today's. */
export function RecordingForEvent({ eventId }: { eventId: string | undefined }) {
  const { colors } = useTheme()
  const { query } = useUpcomingEvents(eventId !== undefined)
  const event = query.data?.events.find(({ id }) => id === eventId)
  if (!event) return null
  const title = event.title ?? 'No title'
  return (
    <View
      accessible
      accessibilityRole="text"
      accessibilityLabel={`Recording ${title}`}
      style={styles.row}
    >
      <Icon name="calendar" size={16} color={colors.muted} fallback="▢" />
      <AppText variant="small" tone="muted" numberOfLines={2} style={styles.title}>
        {`Recording: ${title}`}
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flexShrink: 1 },
})
