/*
 * Shows a notice about reminders that will not ring, or nothing when there is no problem to tell.
 * A failed check gets its own message with the error; otherwise the outcome of the last sync is
 * turned into lines of text, and no lines means no banner. The button to the settings appears
 * under the same condition as the line about notifications being off, since both ask
 * `areSilenced`.
 */
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { reminderCapLine } from '@/foundations/words/deviceWords'
import { Button } from '@/ui/controls/Button'
import { turnOnNotifications } from '@/ui/handoff/turnOnNotifications'
import { Notice } from '@/ui/states/Notice'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { AppText } from '@/ui/text/AppText'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'

import { useReminderHealth } from './reminderHealth'
import type { ReminderSyncOutcome } from './reminderSync'

/** Says which reminders will not ring, and why. */
export function ReminderHealthBanner() {
  const health = useReminderHealth()
  // Called before the early returns because React needs the same hooks in the same order on each
  // render.
  const size = useRowButtonSize()
  if (health.state === 'unknown') return null
  if (health.state === 'failed') {
    return (
      <StaleNotice title="Reminders">
        <AppText variant="small">
          {`Reminders could not be checked, so some may not ring. Orvo tries again when you reopen the app. ${userMessageFor(health.error)}`}
        </AppText>
      </StaleNotice>
    )
  }

  const lines = healthLines(health.outcome)
  if (lines.length === 0) return null
  return (
    <Notice
      icon="bell.slash"
      title="Reminders"
      actions={
        areSilenced(health.outcome) ? (
          <Button
            label="Open Settings"
            size={size}
            block={false}
            onPress={() => void turnOnNotifications()}
          />
        ) : undefined
      }
    >
      {lines.map((line) => (
        <AppText key={line} variant="small" tone="warn">
          {line}
        </AppText>
      ))}
    </Notice>
  )
}

/**
 * With nothing due, denied permission silences nothing and is not mentioned.
 */
const areSilenced = ({ permission, due }: ReminderSyncOutcome) => permission === 'denied' && due > 0

/**
 * Several lines can apply at once. The banner uses each text as its React key, so no two may be
 * the same.
 */
function healthLines(outcome: ReminderSyncOutcome): string[] {
  const { due, overflow, unreadable } = outcome
  const lines: string[] = []
  if (areSilenced(outcome)) {
    lines.push(`${reminders(due)} will not ring: notifications are off for Orvo.`)
  }
  // `overflow` is taken as a part of `due`: 70 due with 6 over the cap passes on 64 and 6.
  if (overflow > 0) lines.push(reminderCapLine(due - overflow, overflow))
  if (unreadable > 0) lines.push(`${reminders(unreadable)} could not be read and will not ring.`)
  return lines
}

const reminders = (count: number) => `${count} ${count === 1 ? 'reminder' : 'reminders'}`
