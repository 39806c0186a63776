import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'

import { useSignOut } from './useSignOut'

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
          Dev mode has no session to sign out of. Set PUBLIC_CLERK_PUBLISHABLE_KEY to use real
          sign-in.
        </AppText>
      ) : null}
    </>
  )
}
