import { useEffect } from 'react'

import type { PersonRef } from '@/people/picker/PersonPicker'

import type { RecordingSession } from '../../recorder/useRecordingSession'
import { useRecordingIdentity } from '../useRecordingIdentity'
import { usePersonSelection } from './usePersonSelection'

/** Who a take is with and under which identity, kept in step with what the session will save. */
export function useTakeDetails(
  personId: string | null,
  { setDetails }: Pick<RecordingSession, 'setDetails'>,
) {
  const { identityId, setIdentityId } = useRecordingIdentity()
  const selection = usePersonSelection(personId)
  useEffect(() => setDetails({ identityId }), [identityId, setDetails])
  return {
    identityId,
    setIdentityId,
    ...selection,
    choose(person: PersonRef | null) {
      selection.choose(person)
      setDetails({ personId: person?.id ?? null, personName: person?.name ?? null })
    },
  }
}

export type TakeDetails = ReturnType<typeof useTakeDetails>
