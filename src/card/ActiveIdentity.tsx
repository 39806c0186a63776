import type { ReactNode } from 'react'

import { useIdentities } from '@/foundations/account/useIdentities'
import type { Identity } from '@/foundations/api/accountRecords'
import { Screen } from '@/ui/screen/Screen'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'

export const CARD_LOADING = 'Loading your card'
export const CARD_LOAD_FAILED = 'Could not load your card'

/** A page of the identity that its user works under now. */
export function ActiveIdentity({ children }: { children: (identity: Identity) => ReactNode }) {
  const { active, query, me } = useIdentities()
  if (active) return children(active)
  const failed = [query, me].find(({ status }) => status === 'error')
  return (
    <Screen>
      {failed ? (
        <ErrorView
          title={CARD_LOAD_FAILED}
          error={failed.error}
          onRetry={() => void failed.reload()}
        />
      ) : (
        <LoadingView label={CARD_LOADING} />
      )}
    </Screen>
  )
}
