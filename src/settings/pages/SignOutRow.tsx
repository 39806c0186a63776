import { SettingsBlock } from '@/settings/frame/SettingsGroup'
import { SettingsRow } from '@/settings/frame/SettingsRow'
import { useSignOut } from '@/settings/useSignOut'
import { AppText } from '@/ui/text/AppText'

export function SignOutRow() {
  const { confirmSignOut, busy, isDevBypass } = useSignOut()
  return (
    <>
      <SettingsRow
        label="Sign out"
        accessibilityLabel="Sign out"
        accessibilityHint={isDevBypass ? 'Unavailable in dev mode' : undefined}
        tone={isDevBypass ? 'ink' : 'bad'}
        busy={busy}
        disabled={busy || isDevBypass}
        onPress={confirmSignOut}
      />
      {isDevBypass ? (
        <SettingsBlock>
          <AppText variant="caption" tone="muted">
            Dev mode has no session to sign out of. Set PUBLIC_CLERK_PUBLISHABLE_KEY to use real
            sign-in.
          </AppText>
        </SettingsBlock>
      ) : null}
    </>
  )
}
