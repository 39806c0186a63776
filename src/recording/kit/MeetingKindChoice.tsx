import { useEffect, useEffectEvent, useRef } from 'react'

import type { MeetingKind } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import { keyValueStore } from '@/platform/storage/keyValueStore'
import { Segmented } from '@/ui/controls/Segmented'
import { FormRow } from '@/ui/forms/FormRow'

export const MEETING_KIND_WORDING = {
  question: 'What kind of conversation?',
  networking: 'Someone I met',
  internal: 'My team',
  explainer: 'Team meetings get decisions and tasks instead of a follow-up.',
}

const STORAGE_KEY = 'orvo.meeting-kind'

const OPTIONS: readonly { value: MeetingKind; label: string }[] = [
  { value: 'networking', label: MEETING_KIND_WORDING.networking },
  { value: 'internal', label: MEETING_KIND_WORDING.internal },
]

export type MeetingKindChoiceProps = {
  value?: MeetingKind
  onChange: (kind: MeetingKind) => void
  disabled?: boolean
}

/** Begins with what was chosen the last time on this device. */
export function MeetingKindChoice({ value, onChange, disabled = false }: MeetingKindChoiceProps) {
  const isChosen = useRef(false)
  const takeOver = useEffectEvent((stored: string | null) => {
    // Someone who has already chosen, also before this form was shown again, keeps their choice.
    if (isChosen.current || value) return
    if (stored === 'internal' || stored === 'networking') onChange(stored)
  })
  useEffect(() => {
    let isShown = true
    keyValueStore.get(STORAGE_KEY).then(
      (stored) => {
        if (isShown) takeOver(stored)
      },
      (error: unknown) => warn('read', error),
    )
    return () => {
      isShown = false
    }
  }, [])

  function choose(kind: MeetingKind) {
    isChosen.current = true
    onChange(kind)
    keyValueStore.set(STORAGE_KEY, kind).catch((error: unknown) => warn('save', error))
  }

  return (
    <FormRow
      label={MEETING_KIND_WORDING.question}
      hint={MEETING_KIND_WORDING.explainer}
      layout="wrap"
      controlWidth={248}
    >
      <Segmented
        accessibilityLabel={MEETING_KIND_WORDING.question}
        options={OPTIONS}
        value={value ?? 'networking'}
        onChange={choose}
        disabled={disabled}
      />
    </FormRow>
  )
}

function warn(act: 'read' | 'save', error: unknown) {
  captureException(error, 'recording.meeting_kind')
  console.warn(`[recording] Could not ${act} meeting choice: ${describeError(error)}`)
}
