import { useEffect, useState } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { useMe } from '@/foundations/account/useMe'
import { isMacShell } from '@/platform/macShell'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { ask } from './bridge'
import { useMacWindow } from './MacShellSession'
import { MAC_WINDOW_WORDING } from './macWindowWording'
import { shellMemory } from './shellMemory'

export const ACCOUNT_SWITCH_NOTICE_MS = 2500

/** Signs the window out when the Mac app records to another account than the one shown here. */
export const MacAccountCheck = () => (isMacShell() ? <MacWindowAccountCheck /> : null)

function MacWindowAccountCheck() {
  const userId = useMe().data?.user.id
  const macWindow = useMacWindow()
  const [isSwitching, setSwitching] = useState(false)
  useEffect(() => {
    if (!userId || !macWindow || !shellMemory.takeAccountCheck()) return
    async function check(endWindowSession: NonNullable<typeof macWindow>['endWindowSession']) {
      const reply = await ask('status')
      if (!reply.ok || !reply.signedIn || !reply.accountId || reply.accountId === userId) return
      console.warn(
        '[mac-shell] the window and Orvo for Mac use different accounts: switching to the Mac’s',
      )
      setSwitching(true)
      await new Promise((resolve) => setTimeout(resolve, ACCOUNT_SWITCH_NOTICE_MS))
      await endWindowSession('account_mismatch')
      setSwitching(false)
    }
    void check(macWindow.endWindowSession)
  }, [userId, macWindow])
  return isSwitching ? <AccountSwitchNotice /> : null
}

function AccountSwitchNotice() {
  const { colors } = useTheme()
  return (
    <View
      accessibilityRole="alert"
      accessibilityLiveRegion="assertive"
      style={[styles.cover, { backgroundColor: colors.canvas }]}
    >
      <AppText align="center" style={styles.text}>
        {MAC_WINDOW_WORDING.accountSwitch}
      </AppText>
      <ActivityIndicator color={colors.orvo} />
    </View>
  )
}

const styles = StyleSheet.create({
  cover: {
    position: 'absolute',
    inset: 0,
    zIndex: 10,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.lg,
    padding: spacing.xl,
  },
  text: { maxWidth: 420 },
})
