import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { NotificationAnswer } from '@/foundations/notifications/notificationPermission'
import { logFailure } from '@/foundations/reporting/logFailure'
import { useUserZone } from '@/foundations/time/useUserZone'
import { onForeground } from '@/platform/onForeground'
import { askForNudges } from '@/reminders/nudge/NudgeCard'
import { NudgeDeniedNote } from '@/reminders/nudge/NudgeDeniedNote'
import { type NudgeScheduler, systemNudgeScheduler } from '@/reminders/nudge/nudgeScheduler'
import { saveNudgeSetting, useNudgeSetting } from '@/reminders/nudge/nudgeSetting'
import { nudgeTimeLabel, stepNudgeTime } from '@/reminders/nudge/nudgeTimes'
import { Button } from '@/ui/controls/Button'
import { Toggle } from '@/ui/controls/Toggle'
import { Panel } from '@/ui/lists/Panel'
import { SettingsRow } from '@/ui/settings/SettingsRow'
import { FailureNote } from '@/ui/states/Failure'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'
import { spacing } from '@/ui/theme/tokens'

type PermissionReader = Pick<NudgeScheduler, 'permission'>

/** Turns the daily nudge of this device on or off, and moves its time. */
export function DailyNudgeSetting({
  scheduler = systemNudgeScheduler,
}: {
  scheduler?: PermissionReader
}) {
  const { choice, time, loaded, readFailed, saveFailed } = useNudgeSetting()
  const isOn = choice === 'on'
  const [permission, setPermission] = useNudgePermissionWatch(scheduler, isOn)
  const { fallback } = useUserZone()
  const isPaused = fallback !== null && fallback !== 'loading'

  async function turn(on: boolean) {
    await saveNudgeSetting({ choice: on ? 'on' : 'off' })
    if (on) setPermission(await askForNudges(scheduler))
  }

  return (
    <View style={styles.stack}>
      <Panel rows>
        <SettingsRow
          label="Daily nudge"
          hint="One notification a day at most, only when Today has something."
          control={
            <Toggle
              accessibilityLabel="Daily nudge"
              value={isOn}
              disabled={!loaded}
              onValueChange={(on) => void turn(on)}
            />
          }
        />
        {isOn ? <TimeRow time={time} /> : null}
      </Panel>
      {isOn && permission === 'denied' ? <NudgeDeniedNote /> : null}
      {isOn && isPaused ? (
        <Note tone="muted" icon="clock">
          The nudge is paused until your account&apos;s time zone loads.
        </Note>
      ) : null}
      {readFailed ? (
        <FailureNote>
          Could not read this setting on this device. Choose again to set it.
        </FailureNote>
      ) : null}
      {saveFailed ? (
        <FailureNote>Could not save this setting. It applies until Orvo restarts.</FailureNote>
      ) : null}
    </View>
  )
}

function TimeRow({ time }: { time: string }) {
  return (
    <SettingsRow
      label="Time"
      extra={
        <AppText
          variant="small"
          tone="muted"
          accessibilityLabel={`Nudge time ${nudgeTimeLabel(time)}`}
        >
          {nudgeTimeLabel(time)}
        </AppText>
      }
      control={
        <>
          <StepButton label="Earlier" to={stepNudgeTime(time, -1)} />
          <StepButton label="Later" to={stepNudgeTime(time, 1)} />
        </>
      }
    />
  )
}

function StepButton({ label, to }: { label: string; to: string | null }) {
  const size = useRowButtonSize()
  return (
    <Button
      label={label}
      variant="ghost"
      size={size}
      block={false}
      disabled={to === null}
      accessibilityLabel={`${label} nudge`}
      onPress={() => {
        if (to) void saveNudgeSetting({ time: to })
      }}
    />
  )
}

/** The permission as last read: while the nudge is on it is read anew on each return to the app. */
function useNudgePermissionWatch(scheduler: PermissionReader, isOn: boolean) {
  const [permission, setPermission] = useState<NotificationAnswer | null>(null)
  useEffect(() => {
    if (!isOn) return
    let isWatching = true
    async function read() {
      try {
        const answer = await scheduler.permission(false)
        if (isWatching) setPermission(answer)
      } catch (error) {
        logFailure('[nudge] could not read notification permission', error, 'nudge.permission')
      }
    }
    void read()
    const stopListening = onForeground(() => void read())
    return () => {
      isWatching = false
      stopListening()
    }
  }, [scheduler, isOn])
  return [permission, setPermission] as const
}

const styles = StyleSheet.create({ stack: { gap: spacing.sm } })
