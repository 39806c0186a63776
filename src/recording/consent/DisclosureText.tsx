import { StyleSheet, View } from 'react-native'

import { PRIVACY_URL } from '@/foundations/limits/publicAddresses'
import { showAlert } from '@/platform/notices/alerts'
import { PressArea } from '@/ui/controls/PressArea'
import { openUrl } from '@/ui/handoff/openUrl'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { type Disclosure, disclosureBlocks } from './disclosureBlocks'

export const DISCLOSURE_TEXT_TEST_ID = 'disclosure-text'

export function DisclosureBlocks({ disclosure }: { disclosure: Disclosure }) {
  const { colors } = useTheme()
  return (
    <View style={styles.blocks}>
      {disclosureBlocks(disclosure).map(({ label, icon, text }) =>
        label && icon ? (
          <View key={label} style={styles.block}>
            <View
              aria-hidden
              importantForAccessibility="no-hide-descendants"
              style={[styles.tile, { backgroundColor: colors.orvoSoft }]}
            >
              <Icon name={icon} size={18} color={colors.orvo} />
            </View>
            <View style={styles.texts}>
              <AppText variant="bodyStrong">{label}</AppText>
              <AppText tone="inkSoft" testID={DISCLOSURE_TEXT_TEST_ID}>
                {text}
              </AppText>
            </View>
          </View>
        ) : (
          <AppText key="whole" testID={DISCLOSURE_TEXT_TEST_ID}>
            {text}
          </AppText>
        ),
      )}
    </View>
  )
}

export function PrivacyPolicyLink() {
  async function open() {
    const { ok } = await openUrl(PRIVACY_URL, 'privacy policy')
    if (ok) return
    showAlert({
      title: 'Could not open privacy policy',
      message: 'Try again when your connection is available.',
    })
  }
  return (
    <PressArea
      accessibilityRole="link"
      accessibilityLabel="Privacy policy"
      hitSlop={{ left: spacing.sm, right: spacing.sm }}
      onPress={() => void open()}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <AppText variant="bodyStrong" tone="link" style={styles.underlined}>
        Privacy policy
      </AppText>
    </PressArea>
  )
}

const styles = StyleSheet.create({
  blocks: { gap: spacing.lg },
  block: { flexDirection: 'row', gap: spacing.md },
  tile: {
    width: 32,
    height: 32,
    borderRadius: radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texts: { flex: 1, minWidth: 0, gap: spacing.xxs },
  link: { alignSelf: 'flex-start', minHeight: hitSize, justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  underlined: { textDecorationLine: 'underline' },
})
