import { Button } from '@/ui/controls/Button'
import { openAppSettings } from '@/ui/handoff/openAppSettings'
import { Note } from '@/ui/states/Note'

/** Why the reminder that was just saved will not ring. */
export type SilentReminder = 'past' | 'denied' | 'failed'

const WORDS = {
  past: 'Reminder saved. Its time has already passed, so it will not ring.',
  denied:
    'Reminder saved, but notifications are off for Orvo, so it will not ring. Turn them on in Settings.',
  failed:
    'Reminder saved, but the notification could not be scheduled. Orvo will try again next time you open the app.',
} as const

export function ReminderOutcomeNote({ outcome }: { outcome: SilentReminder }) {
  return (
    <>
      <Note tone={outcome === 'past' ? 'muted' : 'bad'} icon="bell.slash">
        {WORDS[outcome]}
      </Note>
      {outcome === 'denied' ? (
        <Button
          label="Open Settings"
          variant="ghost"
          onPress={() => void openAppSettings('notifications')}
        />
      ) : null}
    </>
  )
}
