import type { Meeting, SpeakerLabel } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { showActionMenu } from '@/ui/stores/actionMenu'
import { promptForText } from '@/ui/stores/textPrompt'

const QUESTION = 'Who is this?'

/** Lets the reader say who a speaker is. The new names come with the next state of the meeting. */
export function useRelabelSpeaker({ id, people }: Pick<Meeting, 'id' | 'people'>) {
  const { state, mutate, reset } = useApiMutation(
    'relabelSpeaker',
    (api, { speaker, label }: { speaker: string; label: SpeakerLabel }) =>
      api.relabelSpeaker(id, speaker, label),
  )

  function ask(speaker: string) {
    reset()
    const save = (label: SpeakerLabel) => void mutate({ speaker, label })
    const askForName = () =>
      promptForText({
        title: QUESTION,
        message: 'Enter their name.',
        onSave: (text) => {
          const name = text.trim()
          if (name) save({ kind: 'unknown', label: name })
        },
      })
    showActionMenu(
      [
        { label: 'This is me', onPress: () => save({ kind: 'user' }) },
        ...people.map((person) => ({
          label: `This is ${person.displayName}`,
          onPress: () => save({ kind: 'person', personId: person.id }),
        })),
        { label: 'Someone else…', onPress: askForName },
      ],
      QUESTION,
    )
  }

  return { ask, saving: state.status === 'running', error: state.error }
}
