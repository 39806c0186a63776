import type { RecordingSession } from '../../recorder/useRecordingSession'
import { InterruptedNotice, KeepOpenNotice, PermissionNotice, StartFailedNotice } from './notices'
import { hasLiveTake } from './phases'

/** Whatever keeps the take from beginning or going on, and the way out of it. */
export function TakeNotices({ session }: { session: RecordingSession }) {
  const { status, foregroundOnly } = session
  return (
    <>
      {hasLiveTake(status) && foregroundOnly ? <KeepOpenNotice /> : null}
      {status.phase === 'interrupted' ? (
        <InterruptedNotice
          reason={status.reason}
          resumeError={status.resumeError}
          foregroundOnly={foregroundOnly}
          onResume={session.resume}
          onSave={session.saveAfterInterruption}
        />
      ) : null}
      {status.phase === 'permission_denied' ? (
        <PermissionNotice
          canAskAgain={status.canAskAgain}
          onAsk={session.start}
          onOpenSettings={session.openSettings}
        />
      ) : null}
      {status.phase === 'start_failed' ? (
        <StartFailedNotice error={status.error} onRetry={session.start} />
      ) : null}
    </>
  )
}
