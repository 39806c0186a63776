import { AppText } from '@/ui/text/AppText'

import { AuthActions, AuthLink } from './AuthActions'
import { AuthLayout } from './AuthLayout'

export type BackLink = { label: string; onPress: () => void }

/** Stands where sign-in would, in a development build that has none. */
export function AuthUnavailable({ back }: { back?: BackLink }) {
  return (
    <AuthLayout title="Sign-in is off in dev mode">
      <AppText tone="muted">
        This development build runs without Clerk and uses sample data. Set
        PUBLIC_CLERK_PUBLISHABLE_KEY to use real sign-in.
      </AppText>
      {back ? (
        <AuthActions>
          <AuthLink label={back.label} disabled={false} onPress={back.onPress} />
        </AuthActions>
      ) : null}
    </AuthLayout>
  )
}
