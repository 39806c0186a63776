import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Fact } from '@/foundations/api/meetingRecords'
import type { FactChanges } from '@/foundations/api/operations'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { isOrvoApiError } from '@/foundations/errors/orvoApiError'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { ReceiptPlayer } from '@/recording/playback/ReceiptPlayer'
import { Button } from '@/ui/controls/Button'
import { Chip } from '@/ui/controls/Chip'
import { TextField } from '@/ui/forms/TextField'
import { FormSheet } from '@/ui/sheet/FormSheet'
import { useIsHeld } from '@/ui/sheet/useIsHeld'
import { useStillOpen } from '@/ui/sheet/useStillOpen'
import { FailureNote } from '@/ui/states/Failure'
import { confirm } from '@/ui/stores/confirm'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import {
  FACT_TEXT_MAX,
  type FactMention,
  factSentence,
  quoted,
  receiptMeeting,
  receiptSpeaker,
} from './factWording'
import { MentionRows } from './MentionRows'
import type { FactActions } from './useFactActions'

export type FactSheetProps = {
  fact: Fact
  zone: string
  now: Date
  actions: FactActions
  onClose: () => void
  onLink: (mention: FactMention) => void
  onOpenTranscript?: () => void
  /** See `FormSheet`. */
  visible?: boolean
  onGone?: () => void
}

/** Where a fact came from, and all that can be done about it. */
export function FactSheet(sheet: FactSheetProps) {
  const { fact, zone, now, actions, onClose, onLink, visible, onGone } = sheet
  const [typed, setTyped] = useState<string | null>(null)
  const { state, reset } = actions
  const busy = actions.busy.has(fact.id)
  const isHeld = useIsHeld(busy)
  const sentence = factSentence(fact, calendarDateInZone(now, zone))

  function close() {
    if (isHeld) return
    reset()
    onClose()
  }
  function edit(text: string | null) {
    reset()
    setTyped(text)
  }
  const change = (patch: FactChanges) => actions.run({ kind: 'update', factId: fact.id, patch })

  return (
    <FormSheet label={sentence} onClose={close} visible={visible} onGone={onGone}>
      <View style={styles.heading}>
        <AppText variant="title" accessibilityRole="header" style={styles.sentence}>
          {sentence}
        </AppText>
        {fact.status === 'suggested' ? (
          <Chip label="Suggested" tone="warn" style={styles.chip} />
        ) : null}
      </View>
      {fact.detail && !fact.editedText ? <AppText>{fact.detail}</AppText> : null}
      <Receipt fact={fact} zone={zone} now={now} />
      <MentionRows fact={fact} actions={actions} onLink={onLink} />
      {typed === null ? (
        <FactControls
          {...sheet}
          sentence={sentence}
          busy={busy}
          isHeld={isHeld}
          change={change}
          onEdit={() => edit(sentence)}
          onClose={close}
        />
      ) : (
        <WordingForm
          typed={typed}
          onType={setTyped}
          hasOwnWording={Boolean(fact.editedText)}
          busy={busy}
          isHeld={isHeld}
          onSave={async (editedText) => {
            if (await change({ editedText })) setTyped(null)
          }}
          onCancel={() => edit(null)}
        />
      )}
      {state.status === 'error' ? (
        <FailureNote>
          {typed === null ? couldNotSave(state.error) : editErrorMessage(state.error)}
        </FailureNote>
      ) : null}
    </FormSheet>
  )
}

export const couldNotSave = (error: unknown): string =>
  `Could not save that. ${userMessageFor(error)}`

/** Why one's own wording was not taken. */
export function editErrorMessage(error: unknown): string {
  // The backend has no code of its own for this refusal.
  const isUnwanted =
    isOrvoApiError(error) &&
    error.details.some(
      ({ path, reason }) => path === 'editedText' && reason.includes('does not keep'),
    )
  return isUnwanted
    ? 'Orvo does not keep that kind of detail about anyone. Try other words.'
    : couldNotSave(error)
}

function Receipt({ fact, zone, now }: Pick<FactSheetProps, 'fact' | 'zone' | 'now'>) {
  const { colors } = useTheme()
  const lines = [
    receiptSpeaker(fact),
    receiptMeeting(fact, zone, now),
    fact.speakersGuessed && 'Speaker names are a best guess.',
  ]
  return (
    <View style={[styles.receipt, { borderColor: colors.line }]}>
      <AppText>{quoted(fact.receipt.quote)}</AppText>
      {lines.map((line) =>
        line ? (
          <AppText key={line} variant="small" tone="muted">
            {line}
          </AppText>
        ) : null,
      )}
    </View>
  )
}

type FactControlsProps = Pick<FactSheetProps, 'fact' | 'actions' | 'onClose' | 'visible'> & {
  onOpenTranscript?: () => void
  sentence: string
  busy: boolean
  isHeld: boolean
  change: (patch: FactChanges) => Promise<boolean>
  onEdit: () => void
}

function FactControls(controls: FactControlsProps) {
  const { fact, actions, sentence, busy, isHeld, change, onEdit, onOpenTranscript } = controls
  const { onClose } = controls
  const stillOpen = useStillOpen(controls.visible)

  async function closeAfter(done: Promise<boolean>) {
    const isStillOpen = stillOpen()
    if ((await done) && isStillOpen()) onClose()
  }
  const askToRemove = () =>
    confirm({
      title: 'Remove this?',
      message: 'Orvo deletes it. This cannot be undone.',
      destructive: 'Remove',
      onConfirm: () => void closeAfter(actions.run({ kind: 'remove', factId: fact.id })),
    })

  return (
    <>
      <ReceiptPlayer fact={fact} />
      {onOpenTranscript && fact.receipt.current ? (
        <Button label="Open in transcript" icon="text.quote" onPress={onOpenTranscript} />
      ) : null}
      {fact.status === 'suggested' ? (
        <View style={styles.pair}>
          <View style={styles.half}>
            <Button
              label="Confirm"
              variant="primary"
              accessibilityLabel={`Confirm: ${sentence}`}
              loading={busy}
              onPress={() => void change({ status: 'confirmed' })}
            />
          </View>
          <View style={styles.half}>
            <Button
              label="Not right"
              accessibilityLabel={`Not right: ${sentence}`}
              disabled={busy}
              onPress={() => void closeAfter(change({ status: 'rejected' }))}
            />
          </View>
        </View>
      ) : null}
      <View style={styles.pair}>
        <View style={styles.half}>
          <Button label="Edit" icon="pencil" disabled={busy} onPress={onEdit} />
        </View>
        <View style={styles.half}>
          <Button
            label="Remove"
            variant="danger"
            icon="trash"
            disabled={busy}
            onPress={askToRemove}
          />
        </View>
      </View>
      <Button label="Close" variant="ghost" disabled={isHeld} onPress={onClose} />
    </>
  )
}

type WordingFormProps = {
  typed: string
  onType: (text: string) => void
  hasOwnWording: boolean
  busy: boolean
  isHeld: boolean
  /** Null goes back to Orvo's wording. */
  onSave: (editedText: string | null) => Promise<void>
  onCancel: () => void
}

function WordingForm(form: WordingFormProps) {
  const { typed, onType, hasOwnWording, busy, isHeld, onSave, onCancel } = form
  const wording = typed.trim()
  // A sentence of Orvo's own may be longer than one's own may be.
  const fits = wording.length > 0 && wording.length <= FACT_TEXT_MAX
  return (
    <>
      <TextField
        label="Your wording"
        value={typed}
        onChangeText={onType}
        multiline
        autoFocus
        maxLength={FACT_TEXT_MAX}
        error={fits ? undefined : 'Say it in a few words.'}
      />
      <Button
        label="Save"
        variant="primary"
        disabled={!fits}
        loading={busy}
        onPress={() => void onSave(wording)}
      />
      {hasOwnWording ? (
        <Button label="Use Orvo's wording" disabled={busy} onPress={() => void onSave(null)} />
      ) : null}
      <Button label="Cancel" variant="ghost" disabled={isHeld} onPress={onCancel} />
    </>
  )
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  sentence: { flex: 1 },
  chip: { marginTop: 7 },
  receipt: { borderWidth: 1, borderRadius: radius.md, padding: spacing.md, gap: spacing.xs },
  pair: { flexDirection: 'row', gap: spacing.sm },
  half: { flex: 1 },
})
