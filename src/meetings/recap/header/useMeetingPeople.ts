import { useRouter } from 'expo-router'
import { useEffect, useRef, useState } from 'react'

import type { PersonSummary } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useAddPersonFlowIfAny } from '@/people/picker/addPersonFlow'
import { showActionMenu } from '@/ui/stores/actionMenu'

import { meetingPeopleChoices, withPerson } from './meetingPeople'

export const WHO_WAS_THIS_WITH = 'Who was this with?'

/** `replaces` is the person who gives way to the chosen one. */
type Picking = { replaces: string | null }

export type MeetingPeople = ReturnType<typeof useMeetingPeople>

/** Changes who a meeting was with. What is sent starts from the list as it is by then. */
export function useMeetingPeople(meetingId: string, people: readonly PersonSummary[]) {
  const router = useRouter()
  const addPersonFlow = useAddPersonFlowIfAny()
  const [picking, setPicking] = useState<Picking | null>(null)
  const { state, mutate, reset } = useApiMutation(
    'update meeting people',
    (api, personIds: string[]) => api.updateMeeting(meetingId, { personIds }),
  )
  const latestIds = useRef<string[]>([])
  useEffect(() => {
    latestIds.current = people.map((person) => person.id)
  })

  function put(personId: string, { replaces }: Picking) {
    const next = withPerson(latestIds.current, personId, replaces)
    if (next) void mutate(next)
  }

  function add() {
    reset()
    setPicking({ replaces: null })
  }

  function change() {
    reset()
    showActionMenu(
      meetingPeopleChoices(people).map((choice) => ({
        label: choice.label,
        destructive: choice.kind === 'remove',
        onPress: () => {
          if (choice.kind === 'remove') {
            void mutate(latestIds.current.filter((id) => id !== choice.personId))
          } else {
            setPicking({ replaces: choice.kind === 'replace' ? choice.personId : null })
          }
        },
      })),
      WHO_WAS_THIS_WITH,
    )
  }

  return {
    state,
    add,
    change,
    picker: {
      visible: picking !== null,
      chosenIds: picking?.replaces === null ? people.map((person) => person.id) : [],
      onClose: () => setPicking(null),
      onChoose: (person: { id: string } | null) => {
        setPicking(null)
        if (picking && person) put(person.id, picking)
      },
      onAdd: addPersonFlow
        ? () => {
            setPicking(null)
            if (!picking) return
            addPersonFlow.begin((person) => put(person.id, picking))
            router.push('/people/add')
          }
        : undefined,
    },
  }
}
