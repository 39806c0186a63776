import { useState } from 'react'

import { api } from '@/foundations/api/functionReferences'
import type { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { type PersonRef, toPersonRef } from '@/people/picker/personRef'

export type PersonSelection = {
  person: PersonRef | null
  personId: string | null
  loading: boolean
  loadError: OrvoApiError | null
  /** Null for nobody. */
  choose: (person: PersonRef | null) => void
}

/** Who a recording is with: the person the screen was opened for, until another choice is made. */
export function usePersonSelection(personId: string | null): PersonSelection {
  const [choice, choose] = useState<PersonRef | null>()
  const given = useOrvoRecord(api.people.people.get, personId ? { personId } : 'skip', 'Person')
  if (choice !== undefined || !personId) {
    const person = choice ?? null
    return { person, personId: person?.id ?? null, loading: false, loadError: null, choose }
  }
  return {
    person: given.data ? toPersonRef(given.data) : null,
    personId,
    loading: given.status === 'loading',
    loadError: given.error,
    choose,
  }
}
