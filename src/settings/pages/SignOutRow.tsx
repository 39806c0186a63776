import { NOTHING_TO_SIGN_OUT_OF, useSignOut } from '@/settings/useSignOut'
import { SettingsBlock } from '@/ui/settings/SettingsGroup'
import { SettingsRow } from '@/ui/settings/SettingsRow'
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
            {NOTHING_TO_SIGN_OUT_OF}
          </AppText>
        </SettingsBlock>
      ) : null}
    </>
  )
}
