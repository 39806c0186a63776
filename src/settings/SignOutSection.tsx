import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'

import { NOTHING_TO_SIGN_OUT_OF, useSignOut } from './useSignOut'

export function SignOutSection() {
  const { confirmSignOut, busy, isDevBypass } = useSignOut()
  return (
    <>
      <Button
        label="Sign out"
        variant="ghost"
        loading={busy}
        disabled={isDevBypass}
        accessibilityHint={isDevBypass ? 'Unavailable in dev mode' : undefined}
        onPress={confirmSignOut}
      />
      {isDevBypass ? (
        <AppText variant="caption" tone="muted" align="center">
          {NOTHING_TO_SIGN_OUT_OF}
        </AppText>
      ) : null}
    </>
  )
}
