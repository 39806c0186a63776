import { api } from '@/foundations/api/functionReferences'
import type { PersonSummary } from '@/foundations/api/meetingRecords'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import type { UserZone } from '@/foundations/time/useUserZone'
import { NextStepSheet } from '@/people/nextStep/NextStepSheet'

export type RecapNextStepSheetProps = {
  meetingId: string
  person: Pick<PersonSummary, 'id' | 'displayName'>
  userZone: UserZone
  onClose: () => void
}

/** Sets a next step after a meeting; the rhythm that suits the person is marked once it is known. */
export function RecapNextStepSheet({ person, ...sheet }: RecapNextStepSheetProps) {
  const { data } = useOrvoRecord(api.people.people.get, { personId: person.id }, 'Person')
  return (
    <NextStepSheet
      person={person}
      suggestedRhythmDays={data?.suggestedRhythmDays ?? null}
      {...sheet}
    />
  )
}
