import { useRouter } from 'expo-router'
import { Image, StyleSheet, View } from 'react-native'

import { useSession } from '@/foundations/account/session'
import { focusPressed } from '@/ui/controls/HeaderIconButton'
import { PressArea } from '@/ui/controls/PressArea'
import { showActionMenu } from '@/ui/stores/actionMenu'
import { AppText } from '@/ui/text/AppText'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, radius } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { accountActions, accountInitials } from './accountMenu'
import { useSignOut } from './useSignOut'

const SIZE = 28

/** Who is signed in to this browser, with a menu of what they can do about it. */
export function AccountMedallion() {
  const router = useRouter()
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  const { displayName, email, imageUrl } = useSession()
  const { confirmSignOut, isDevBypass } = useSignOut()

  function openMenu() {
    // The settings say why there is nothing to sign out of.
    const signOut = isDevBypass ? () => router.push('/settings') : confirmSignOut
    showActionMenu(
      accountActions((href) => router.push(href), signOut),
      displayName || email || undefined,
    )
  }

  return (
    <PressArea
      {...{ 'aria-haspopup': 'dialog' }}
      accessibilityRole="button"
      accessibilityLabel="Your account"
      onPress={(event) => {
        focusPressed(event)
        openMenu()
      }}
      style={[styles.area, !compact && styles.touchArea]}
    >
      {({ pressed, hovered }) => (
        <View
          style={[
            styles.circle,
            { backgroundColor: colors.orvoSoft, opacity: pressed || hovered ? 0.8 : 1 },
          ]}
        >
          {imageUrl ? (
            <Image source={{ uri: imageUrl }} style={styles.image} />
          ) : (
            <AppText variant="caption" tone="orvo" style={styles.initials}>
              {accountInitials(displayName, email)}
            </AppText>
          )}
        </View>
      )}
    </PressArea>
  )
}

const styles = StyleSheet.create({
  area: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  touchArea: { width: hitSize, height: hitSize },
  circle: {
    width: SIZE,
    height: SIZE,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  image: { width: SIZE, height: SIZE },
  initials: { fontWeight: '600' },
})
