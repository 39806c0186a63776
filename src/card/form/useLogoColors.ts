import { useEffect, useState } from 'react'

import type { Identity } from '@/foundations/api/accountRecords'
import { useApi } from '@/foundations/api/backendContext'
import { logFailure } from '@/foundations/reporting/logFailure'

import type { LogoColors } from './brandColor'

const NONE: readonly string[] = []

/** The colours of an identity's logo, looked up anew whenever the logo changes. */
export function useLogoColors(identity: Pick<Identity, 'id' | 'logoUrl'> | null): LogoColors {
  const api = useApi()
  const [found, setFound] = useState<{ key: string; colors: readonly string[] } | null>(null)
  const identityId = identity?.id
  const key = identity?.logoUrl ? `${identity.id}\n${identity.logoUrl}` : null

  useEffect(() => {
    if (!key || !identityId) return
    let isCurrent = true
    const tell = (colors: readonly string[]) => {
      if (isCurrent) setFound({ key, colors })
    }
    api.suggestLogoColors(identityId).then(
      ({ colors }) => tell(colors),
      (error: unknown) => {
        logFailure(
          "[card] could not read the logo's colours, so none are suggested",
          error,
          'card.logo_colors',
        )
        tell(NONE)
      },
    )
    return () => {
      isCurrent = false
    }
  }, [api, key, identityId])

  if (!key) return NONE
  return found?.key === key ? found.colors : null
}
