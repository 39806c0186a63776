import { EmptyView } from '@/ui/states/EmptyView'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'

type NoMeetingProps = {
  meetingId: string
  deletion: 'idle' | 'deleting' | 'deleted'
  error: unknown
  onRetry: () => void
}

/** Why there is no meeting to tell of: not yet, no longer, or never. */
export function NoMeeting({ meetingId, deletion, error, onRetry }: NoMeetingProps) {
  if (deletion !== 'idle') {
    return <LoadingView label={deletion === 'deleting' ? 'Deleting…' : 'Deleted'} />
  }
  if (!meetingId) {
    return <EmptyView title="Recap not found" body="Go back and open the meeting again." />
  }
  return error ? (
    <ErrorView title="Could not load the recap" error={error} onRetry={onRetry} />
  ) : (
    <LoadingView label="Loading recap" />
  )
}
