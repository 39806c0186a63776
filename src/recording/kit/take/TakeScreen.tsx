import type { ReactNode } from 'react'

import { Button } from '@/ui/controls/Button'
import { Screen } from '@/ui/screen/Screen'
import { SessionKeyboard } from '@/ui/screen/SessionKeyboard'

import type { RecordingSession } from '../../recorder/useRecordingSession'
import { SessionBody, SessionFooter, SessionHeader } from '../SessionChrome'
import { elapsedOf, hasLiveTake, isStarting } from './phases'
import { SessionStatusLine } from './SessionStatusLine'
import type { Closing } from './useClosing'

export type TakeScreenProps = {
  title: string
  startLabel: string
  stopLabel: string
  session: RecordingSession
  closing: Closing
  children: ReactNode
}

// The button that stops stands where the one that starts has been, and people press twice.
const SECOND_PRESS_MS = 1000

/** The frame around one take: its name and state, its content, and the one large button. */
export function TakeScreen({
  title,
  startLabel,
  stopLabel,
  session: { status, start, stop },
  closing,
  children,
}: TakeScreenProps) {
  const isUnderWay = hasLiveTake(status) || isStarting(status)
  const hasJustBegun = status.phase === 'recording' && elapsedOf(status) < SECOND_PRESS_MS
  return (
    <Screen scroll={false} edges={['top', 'bottom']}>
      <SessionHeader
        title={title}
        // Before the take its state stands above the timer.
        status={status.phase === 'idle' ? undefined : <SessionStatusLine status={status} />}
        closeLabel={closing.label}
        onClose={closing.close}
      />
      <SessionKeyboard>
        <SessionBody grow>{children}</SessionBody>
        {status.phase === 'idle' || isUnderWay ? (
          // One button for both, so that who starts with a key can stop with it.
          <SessionFooter>
            <Button
              label={isUnderWay ? stopLabel : startLabel}
              variant="primary"
              size="large"
              icon={isUnderWay ? 'stop.fill' : 'mic.fill'}
              loading={isStarting(status)}
              onPress={isUnderWay ? (hasJustBegun ? undefined : stop) : start}
            />
          </SessionFooter>
        ) : null}
      </SessionKeyboard>
    </Screen>
  )
}
