import { StyleSheet, View } from 'react-native'

import type { RecordingKind } from '../../recorder/recorderState'
import type { RecordingSession } from '../../recorder/useRecordingSession'
import { FailedPanel } from '../FailedPanel'
import { ProgressPanel } from '../ProgressPanel'
import { savingTitleFor } from '../recorderWording'
import type { Closing } from './useClosing'

export type TakeOutcomeProps = { session: RecordingSession; closing: Closing; mode: RecordingKind }

/** What becomes of a take that has ended. */
export function TakeOutcome({ session, closing, mode }: TakeOutcomeProps) {
  const { status } = session
  switch (status.phase) {
    case 'stopping':
    case 'saving':
      return <ProgressPanel title={savingTitleFor(status.reason, mode)} />
    case 'save_failed':
      return (
        <FailedPanel
          title={`Could not save the ${mode === 'debrief' ? 'debrief' : 'recording'}`}
          error={status.error}
          saved={false}
          primaryLabel="Try again"
          onPrimary={session.retrySave}
          onDelete={closing.askDelete}
        />
      )
    case 'uploading':
      return (
        <View style={styles.centred}>
          <ProgressPanel title="Uploading" step={status.step} fraction={status.fraction} />
        </View>
      )
    case 'upload_failed':
      return (
        <FailedPanel
          title="Upload did not finish"
          error={status.error}
          primaryLabel="Retry upload"
          onPrimary={session.retryUpload}
          secondaryLabel="Keep it and close"
          onSecondary={closing.leave}
          onDelete={closing.askDelete}
        />
      )
    case 'done':
      return (
        <View style={styles.centred}>
          <ProgressPanel title="Opening the recap" fraction={1} />
        </View>
      )
    default:
      return null
  }
}

const styles = StyleSheet.create({ centred: { flexGrow: 1, justifyContent: 'center' } })
