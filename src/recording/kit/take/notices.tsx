import { Platform } from 'react-native'

import { deviceName } from '@/foundations/words/deviceWords'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'

import type { InterruptionReason } from '../../recorder/recorderState'
import { recordingErrorMessage } from '../../store/recordingErrors'
import { Banner } from '../Banner'
import { FOREGROUND_ONLY_WORDING } from '../recorderWording'

const WARNING = 'exclamationmark.triangle.fill'

export const SilencePrompt = ({ onKeep, onStop }: { onKeep: () => void; onStop: () => void }) => (
  <Banner
    tone="brand"
    icon="moon.zzz.fill"
    title="Meeting over?"
    body="No one has spoken for a few minutes. Orvo stops on its own if it stays quiet."
  >
    <Button label="Keep recording" onPress={onKeep} />
    <Button label="Stop and recap" variant="primary" onPress={onStop} />
  </Banner>
)

export const KeepOpenNotice = () => (
  <Banner
    tone="warn"
    icon={WARNING}
    title={FOREGROUND_ONLY_WORDING.noticeTitle}
    body={FOREGROUND_ONLY_WORDING.noticeBody}
  />
)

const INTERRUPTIONS: Record<InterruptionReason, { title: string; body: string }> = {
  system: {
    title: 'Recording paused',
    body: 'A call or another app took the microphone. Everything up to the pause is kept.',
  },
  media_reset: {
    title: 'Recording stopped',
    body: `The ${deviceName()} audio system restarted. What was recorded before that is safe; save it now.`,
  },
  recorder_error: {
    title: 'Recording stopped',
    body: 'The recorder stopped unexpectedly. Save what was recorded so far, or discard it.',
  },
}

export type InterruptedNoticeProps = {
  reason: InterruptionReason
  /** Why the last try to go on failed. */
  resumeError: unknown
  onResume: () => void
  onSave: () => void
  foregroundOnly?: boolean
}

export function InterruptedNotice({
  reason,
  resumeError,
  onResume,
  onSave,
  foregroundOnly = false,
}: InterruptedNoticeProps) {
  const canResume = reason === 'system'
  const leftScreen = canResume && foregroundOnly
  const { title, body } = leftScreen
    ? { title: FOREGROUND_ONLY_WORDING.pausedTitle, body: FOREGROUND_ONLY_WORDING.pausedBody }
    : INTERRUPTIONS[reason]
  return (
    <Banner
      tone={canResume ? 'warn' : 'bad'}
      icon={WARNING}
      title={title}
      body={
        <>
          <AppText variant="small" tone="inkSoft">
            {body}
          </AppText>
          {resumeError ? (
            <AppText variant="small" tone="bad">
              {leftScreen
                ? 'Could not resume yet. Keep Orvo open on screen and try again.'
                : 'Could not resume yet. If a call is still on, try again after it ends.'}
            </AppText>
          ) : null}
        </>
      }
    >
      {canResume ? (
        <Button label="Resume recording" variant="primary" icon="mic.fill" onPress={onResume} />
      ) : null}
      <Button
        label="Save what was recorded"
        variant={canResume ? 'secondary' : 'primary'}
        onPress={onSave}
      />
    </Banner>
  )
}

const ALLOW_MICROPHONE =
  'Allow the microphone to record this conversation. Orvo records only when you ask it to.'
// A browser that was told no once refuses without asking again.
const ALLOW_IN_BROWSER = `${ALLOW_MICROPHONE} If your browser does not ask, allow it in the settings beside the page’s address.`

export type PermissionNoticeProps = {
  canAskAgain: boolean
  onAsk: () => void
  onOpenSettings: () => void
}

export const PermissionNotice = ({ canAskAgain, onAsk, onOpenSettings }: PermissionNoticeProps) => (
  <Banner
    tone="warn"
    icon="mic.fill"
    title="Orvo needs the microphone"
    body={
      canAskAgain
        ? Platform.OS === 'web'
          ? ALLOW_IN_BROWSER
          : ALLOW_MICROPHONE
        : 'Microphone access is off for Orvo. Turn it on in Settings, then come back and record.'
    }
  >
    <Button
      label={canAskAgain ? 'Allow microphone' : 'Open Settings'}
      variant="primary"
      onPress={canAskAgain ? onAsk : onOpenSettings}
    />
  </Banner>
)

export const StartFailedNotice = ({ error, onRetry }: { error: unknown; onRetry: () => void }) => (
  <Banner
    tone="bad"
    icon={WARNING}
    title="Recording did not start"
    body={recordingErrorMessage(error)}
  >
    <Button label="Try again" variant="primary" icon="arrow.clockwise" onPress={onRetry} />
  </Banner>
)
