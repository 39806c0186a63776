import { StyleSheet, View } from 'react-native'

import { AppText } from '../text/AppText'
import { spacing } from '../theme/tokens'

/** The first line of a row: who or what it is, and when. */
export function RowTitle({ title, when }: { title: string; when: string | null }) {
  return (
    <View style={styles.line}>
      <AppText variant="smallStrong" numberOfLines={1} style={styles.title}>
        {title}
      </AppText>
      {when ? (
        <AppText variant="caption" tone="muted" numberOfLines={1} style={styles.when}>
          {when}
        </AppText>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flex: 1, minWidth: 0 },
  when: { fontVariant: ['tabular-nums'] },
})
