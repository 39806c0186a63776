import { StyleSheet, View } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { hitSize } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { displayUrl } from './cardTexts'

type CardAddressProps = {
  url: string
  onOpen?: () => void
  /** Without it the address stands alone. */
  onCopy?: () => void
  copied?: boolean
}

/** The address of the card page, to open and to copy. */
export function CardAddress({ url, onOpen, onCopy, copied = false }: CardAddressProps) {
  const { colors } = useTheme()
  const address = displayUrl(url)
  return (
    <View style={styles.row}>
      {onCopy ? <View style={styles.balance} /> : null}
      <PressArea
        accessibilityRole="link"
        accessibilityLabel={address}
        accessibilityHint="Opens your card page in the browser"
        onPress={onOpen}
        style={({ pressed }) => [styles.link, pressed && styles.pressed]}
      >
        <AppText
          variant="smallStrong"
          tone="link"
          align="center"
          numberOfLines={onCopy ? 1 : undefined}
        >
          {address}
        </AppText>
      </PressArea>
      {onCopy ? (
        <PressArea
          accessibilityRole="button"
          accessibilityLabel={copied ? 'Copied' : 'Copy link'}
          accessibilityHint="Copies your name and card link for a meeting chat"
          onPress={onCopy}
          style={({ pressed }) => [styles.copy, pressed && styles.pressed]}
        >
          <Icon
            name={copied ? 'checkmark' : 'doc.on.doc'}
            size={18}
            color={copied ? colors.orvo : colors.muted}
            fallback={copied ? '✓' : '⧉'}
          />
        </PressArea>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: hitSize },
  // As wide as the button opposite, so that the address stands under the middle of the code; a long
  // address takes the room.
  balance: { flexBasis: 0, flexGrow: 1000, maxWidth: hitSize },
  link: { flexGrow: 1, flexShrink: 1, minWidth: 0, minHeight: hitSize, justifyContent: 'center' },
  copy: { width: hitSize, height: hitSize, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
})
