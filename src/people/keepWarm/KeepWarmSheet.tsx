import { useRouter } from 'expo-router'
import { useState } from 'react'

import { useMe } from '@/foundations/account/useMe'
import {
  aiProcessingOf,
  disclosureToGrant,
  latestVersionOf,
} from '@/foundations/consent/disclosures'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { DraftCard } from '@/meetings/drafts/DraftCard'
import {
  KEEP_WARM_AGAIN,
  KEEP_WARM_BUTTON,
  KEEP_WARM_NOTE,
  KEEP_WARM_PERMISSION,
  KEEP_WARM_SLOW,
  keepWarmNothing,
  keepWarmRateLimited,
  keepWarmTitle,
  keepWarmWriting,
} from '@/people/brief/briefWording'
import { PermissionReview } from '@/recording/consent/PermissionReview'
import { Button } from '@/ui/controls/Button'
import { FormSheet } from '@/ui/sheet/FormSheet'
import { FailureNote } from '@/ui/states/Failure'
import { LoadingView } from '@/ui/states/LoadingView'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'

import { useKeepWarmHandoff } from './useKeepWarmHandoff'
import type { KeepWarmNote, KeepWarmNotes } from './useKeepWarmNotes'

export type KeepWarmPerson = { id: string; displayName: string }

export type KeepWarmSheetProps = {
  person: KeepWarmPerson
  notes: KeepWarmNotes
  onClose: () => void
  /** See `FormSheet`. */
  visible?: boolean
  onGone?: () => void
}

/** A short hello to one person: written, read, and sent from the user's own apps. */
export function KeepWarmSheet(sheet: KeepWarmSheetProps) {
  const { person, onClose, visible, onGone } = sheet
  const title = keepWarmTitle(person.displayName)
  return (
    <FormSheet label={title} onClose={onClose} visible={visible} onGone={onGone}>
      <AppText variant="heading" accessibilityRole="header">
        {title}
      </AppText>
      <NoteBody {...sheet} />
      <Button label="Close" variant="ghost" onPress={onClose} />
    </FormSheet>
  )
}

function NoteBody({ person, notes, onClose }: KeepWarmSheetProps) {
  const { id, displayName } = person
  const note = notes.stateOf(id)
  const write = () => void notes.write(id)
  switch (note.kind) {
    case 'idle':
      return <Button label={KEEP_WARM_BUTTON} variant="primary" icon="pencil" onPress={write} />
    case 'writing':
      return (
        <>
          <LoadingView label={keepWarmWriting(displayName)} />
          <AppText variant="small" tone="muted" align="center">
            {KEEP_WARM_SLOW}
          </AppText>
        </>
      )
    case 'draft':
      return (
        <>
          <AppText variant="small" tone="muted">
            {KEEP_WARM_NOTE}
          </AppText>
          {/* A note that was written again starts with nothing opened or copied. */}
          <Drafts
            key={note.writtenAt}
            personId={id}
            note={note}
            onSent={(channel) => notes.markSent(id, channel)}
          />
          <Button
            label={KEEP_WARM_AGAIN}
            icon="arrow.clockwise"
            accessibilityHint={`Writes another note to ${displayName}`}
            onPress={write}
          />
        </>
      )
    case 'nothing':
      return <AppText>{keepWarmNothing(displayName)}</AppText>
    case 'rate_limited':
      return (
        <Note tone="muted" icon="clock">
          {keepWarmRateLimited(note.error)}
        </Note>
      )
    case 'permission':
      return <Permission onDone={() => notes.reset(id)} onClose={onClose} />
    case 'error':
      return (
        <>
          <FailureNote>{`Could not write the note. ${userMessageFor(note.error)}`}</FailureNote>
          <Button label="Try again" variant="primary" onPress={write} />
        </>
      )
  }
}

type DraftsProps = {
  personId: string
  note: KeepWarmNote
  onSent: Parameters<typeof useKeepWarmHandoff>[3]
}

function Drafts({ personId, note, onSent }: DraftsProps) {
  const { busy, channel } = useKeepWarmHandoff(personId, note.drafts, note.sent, onSent)
  return (
    <>
      <DraftCard channel="email" state={channel('email')} busy={busy} />
      <DraftCard channel="whatsapp" state={channel('whatsapp')} busy={busy} />
    </>
  )
}

function Permission({ onDone, onClose }: { onDone: () => void; onClose: () => void }) {
  const router = useRouter()
  const me = useMe()
  const [isReviewing, setReviewing] = useState(false)
  const processing = me.data && aiProcessingOf(me.data)

  if (processing && isReviewing) {
    return (
      <PermissionReview
        disclosure={disclosureToGrant(latestVersionOf(processing))}
        updating={processing.allowed}
        onDone={onDone}
        onCancel={onClose}
      />
    )
  }
  return (
    <>
      <AppText>{KEEP_WARM_PERMISSION}</AppText>
      {processing ? (
        <Button label="Review permission" variant="primary" onPress={() => setReviewing(true)} />
      ) : (
        <Button
          label="Open Settings"
          onPress={() => {
            onClose()
            router.push('/settings')
          }}
        />
      )}
    </>
  )
}
