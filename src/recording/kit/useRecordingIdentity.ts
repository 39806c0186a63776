import { useState } from 'react'

import { useIdentities } from '@/foundations/account/useIdentities'

/** The identity to record under. Absent for people who have only one. */
export function useRecordingIdentity() {
  const { active, switchable } = useIdentities()
  const [chosen, setChosen] = useState(active?.id ?? '')
  // Kept once known: switching identities elsewhere must not move a recording that is under way.
  if (!chosen && active) setChosen(active.id)
  return {
    identityId: switchable ? chosen || active?.id : undefined,
    setIdentityId: (identityId: string) => setChosen(identityId),
  }
}
