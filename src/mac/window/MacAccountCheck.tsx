import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { ActivityIndicator, StyleSheet, View, type ViewProps } from 'react-native'

import { useMe } from '@/foundations/account/useMe'
import { isMacShell } from '@/platform/mac/macShell'
import { LoadingView } from '@/ui/states/LoadingView'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { ask, ASK_TIMEOUT_MS } from './bridge'
import { useMacWindow } from './MacShellSession'
import { MAC_WINDOW_WORDING } from './macWindowWording'
import { shellMemory } from './shellMemory'

export const ACCOUNT_SWITCH_NOTICE_MS = 2500

/**
 * Signs the window out when the Mac app records to another account than the one shown here. Until that is
 * known it covers the window, so that nobody reads or reaches somebody else's account.
 */
export const MacAccountCheck = () => (isMacShell() ? <MacWindowAccountCheck /> : null)

function MacWindowAccountCheck() {
  const userId = useMe().data?.user.id
  const macWindow = useMacWindow()
  const [phase, setPhase] = useState<'checking' | 'switching' | 'over'>(() =>
    shellMemory.isAccountChecked() ? 'over' : 'checking',
  )
  useEffect(() => {
    if (!userId || !macWindow || !shellMemory.takeAccountCheck()) return
    async function check(endWindowSession: NonNullable<typeof macWindow>['endWindowSession']) {
      const reply = await ask('status')
      if (reply.ok && reply.signedIn && reply.accountId && reply.accountId !== userId) {
        console.warn(
          '[mac-shell] the window and Orvo for Mac use different accounts: switching to the Mac’s',
        )
        setPhase('switching')
        await new Promise((resolve) => setTimeout(resolve, ACCOUNT_SWITCH_NOTICE_MS))
        await endWindowSession('account_mismatch')
      }
      setPhase('over')
    }
    void check(macWindow.endWindowSession)
  }, [userId, macWindow])

  // Without a connection the account may never load, and what the window still has must stay in reach.
  useEffect(() => {
    const giveUp = () => setPhase((now) => (now === 'checking' ? 'over' : now))
    const timer = setTimeout(giveUp, ASK_TIMEOUT_MS.status)
    return () => clearTimeout(timer)
  }, [])

  if (phase === 'over') return null
  return phase === 'checking' ? (
    <Cover>
      <LoadingView label={MAC_WINDOW_WORDING.checking} />
    </Cover>
  ) : (
    <AccountSwitchNotice />
  )
}

function AccountSwitchNotice() {
  const { colors } = useTheme()
  return (
    <Cover accessibilityRole="alert" accessibilityLiveRegion="assertive">
      <AppText align="center" style={styles.text}>
        {MAC_WINDOW_WORDING.accountSwitch}
      </AppText>
      <ActivityIndicator color={colors.orvo} />
    </Cover>
  )
}

function Cover(view: ViewProps) {
  const { colors } = useTheme()
  const cover = useRef<View>(null)
  useLayoutEffect(() => {
    const element = cover.current as unknown as HTMLElement
    const beneath = [...element.parentElement!.children].filter((part) => part !== element)
    for (const part of beneath) part.toggleAttribute('inert', true)
    return () => beneath.forEach((part) => part.removeAttribute('inert'))
  }, [])
  return <View {...view} ref={cover} style={[styles.cover, { backgroundColor: colors.canvas }]} />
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
