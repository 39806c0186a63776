import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { ConversationRecap } from '@/foundations/api/meetingRecords'
import { describeNextStep } from '@/foundations/words/nextStepWords'
import { owesYouLabel, promiseOwnerName, YOU_OWE } from '@/foundations/words/promiseWords'
import {
  PROMISES_BY_SPEAKER,
  type ShownPromise,
  type ShownPromises,
  shownPromises,
} from '@/meetings/handoff/recapCopies'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { RecapPromiseRow } from './RecapPromiseRow'
import type { UpdateTick } from './RecapPromiseTick'

export type RecapActionsProps = {
  content: ConversationRecap
  /** The calendar date where the account lives. */
  today: string
  /** With what the backend keeps of them; otherwise as the recap alone tells them. */
  promises?: ShownPromises
  /** Shows a tick before it is saved; null takes it back. Without it nothing can be ticked. */
  updateTick?: UpdateTick
  /** Stands under the user's own promises. */
  promisesNote?: ReactNode
  /** The other side, when that is one person. */
  theirName?: string | null
  /** Nobody knows yet which voice is the user's. */
  bySpeaker?: boolean
  /** The reminder's control: placed after the next step's line, or given the line to place itself. */
  reminder?: ReactNode | ((line: ReactNode) => ReactNode)
  /** The way to a next step, while there is none. */
  setOne?: ReactNode
}

/** What follows from a conversation: the next step, and who owes whom what. */
export function RecapActions(props: RecapActionsProps) {
  return (
    <View style={styles.column}>
      <NextStep {...props} />
      {props.bySpeaker ? <PromisesBySpeaker {...props} /> : <PromisesBySide {...props} />}
    </View>
  )
}

function NextStep({ content, today, reminder, setOne }: RecapActionsProps) {
  const words = describeNextStep(content.nextStep, today)
  const line = words ? (
    <AppText>{words}</AppText>
  ) : (
    <AppText tone="muted">No next step set.</AppText>
  )
  const setOneIfNone = words ? null : setOne
  return (
    <Group label="Next step">
      {typeof reminder === 'function' ? (
        <>
          {reminder(line)}
          {setOneIfNone}
        </>
      ) : (
        <>
          {line}
          {setOneIfNone}
          {reminder}
        </>
      )}
    </Group>
  )
}

function PromisesBySpeaker({ content, today, promisesNote }: RecapActionsProps) {
  const { mine, theirs } = shownPromises(content)
  return (
    <Group label={PROMISES_BY_SPEAKER}>
      <Rows
        promises={[...mine, ...theirs]}
        today={today}
        // Here "Speaker 2" is all that tells the promises apart.
        ownerOf={({ owner }) => owner?.trim() || null}
      />
      {promisesNote}
    </Group>
  )
}

function PromisesBySide(props: RecapActionsProps) {
  const { content, today, updateTick, promisesNote, theirName = null } = props
  const { mine, theirs } = props.promises ?? shownPromises(content)
  const rows = { today, updateTick, ownerOf: ({ owner }: ShownPromise) => promiseOwnerName(owner) }
  return (
    <>
      <Group label={YOU_OWE}>
        <Rows promises={mine} {...rows} />
        {promisesNote}
      </Group>
      {theirs.length > 0 ? (
        <Group label={owesYouLabel(theirName)}>
          <Rows promises={theirs} {...rows} />
        </Group>
      ) : null}
    </>
  )
}

type RowsProps = {
  promises: readonly ShownPromise[]
  today: string
  updateTick?: UpdateTick
  ownerOf: (promise: ShownPromise) => string | null
}

function Rows({ promises, today, updateTick, ownerOf }: RowsProps) {
  if (promises.length === 0) return <AppText tone="muted">Nothing promised.</AppText>
  return (
    <View role="list" style={styles.rows}>
      {promises.map((promise, index) => (
        <RecapPromiseRow
          // A tick that is on its way stays with its promise when the rows move.
          key={promise.record?.id ?? index}
          promise={promise}
          owner={ownerOf(promise)}
          today={today}
          updateTick={updateTick}
        />
      ))}
    </View>
  )
}

function Group({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={styles.rows}>
      <AppText variant="caption" tone="muted" accessibilityRole="header">
        {label}
      </AppText>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  column: { gap: spacing.lg },
  rows: { gap: spacing.xs },
})
