import { StyleSheet, View } from 'react-native'

import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'

type MeetingHeaderButtonsProps = {
  /** Null while there is no recap to share. */
  onShare: (() => void) | null
  onMore: () => void
}

export const MeetingHeaderButtons = ({ onShare, onMore }: MeetingHeaderButtonsProps) => (
  <View style={styles.row}>
    {onShare ? (
      <HeaderIconButton
        icon="square.and.arrow.up"
        fallback="↗"
        accessibilityLabel="Share this recap"
        opensPopover
        onPress={onShare}
      />
    ) : null}
    <HeaderIconButton
      icon="ellipsis.circle"
      fallback="…"
      accessibilityLabel="More actions"
      opensPopover
      onPress={onMore}
    />
  </View>
)

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center' } })
