import { StyleSheet, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { MEETINGS_SEARCH } from './meetingsWording'

type OlderMeetingsProps = {
  /** How many meetings the search has looked at. */
  searched: number
  onSearchOlder: () => void
}

/** A search goes through what is loaded; older meetings are looked at when somebody asks. */
export const OlderMeetings = ({ searched, onSearchOlder }: OlderMeetingsProps) => (
  <View style={styles.footer}>
    <AppText variant="small" tone="muted" align="center">
      {MEETINGS_SEARCH.partial(searched)}
    </AppText>
    <View>
      <Button
        variant="quiet"
        size="small"
        block={false}
        label={MEETINGS_SEARCH.older}
        onPress={onSearchOlder}
      />
    </View>
  </View>
)

const styles = StyleSheet.create({
  footer: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.md },
})
