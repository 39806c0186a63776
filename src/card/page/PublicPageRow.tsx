import { StyleSheet, View } from 'react-native'

import { Toggle } from '@/ui/controls/Toggle'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { CardRowFrame } from './CardRows'

export type PublicPageRowProps = {
  /** As it is stored; the switch runs ahead of it while a change is saved. */
  published: boolean
  saving: boolean
  locked: boolean
  onTurnOff: () => void
  onPublish: () => void
}

export const PublicPageRow = (row: PublicPageRowProps) => (
  <CardRowFrame>
    <View style={styles.row}>
      <View style={styles.text}>
        <AppText style={styles.title}>Card page</AppText>
        <AppText variant="small" tone="muted">
          {row.published
            ? 'Anyone with this link or QR code can see your card.'
            : 'Your card page is off. Publish it to share your card again.'}
        </AppText>
      </View>
      <Toggle
        accessibilityLabel="Card page"
        accessibilityHint={
          row.published ? 'Turns off your public card page' : 'Publishes your card page'
        }
        hitSlop={{ top: 12, bottom: 12, left: 6, right: 6 }}
        value={row.published !== row.saving}
        disabled={row.saving || row.locked}
        onValueChange={(on) => (on ? row.onPublish() : row.onTurnOff())}
      />
    </View>
  </CardRowFrame>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.sm,
  },
  text: { flex: 1, gap: spacing.xxs },
  title: { fontWeight: '500' },
})
