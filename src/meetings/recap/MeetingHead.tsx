import { StyleSheet, View } from 'react-native'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { LIMIT_REACHED_SAVED, limitReachedRecap } from '@/recording/recorder/lengthLimit'
import { FailureLine } from '@/ui/states/Failure'
import { Note } from '@/ui/states/Note'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { MeetingHeader } from './header/MeetingHeader'
import type { MeetingPeople } from './header/useMeetingPeople'
import { recordingLimitReached } from './meetingProgress'
import type { RecapRewrites } from './rewrite/useRecapRewrites'
import { WriteAgainForm } from './rewrite/WriteAgain'
import { shownRecap } from './shownRecap'
import { COPY_ALL_WORDING, type MeetingActions } from './useMeetingActions'

type MeetingHeadProps = {
  detail: MeetingDetail
  /** Why what is shown could not be renewed. */
  staleError: unknown
  zone: string
  people: MeetingPeople
  rewrites: RecapRewrites
  /** Why the recording ended, when the page opens right after it. */
  stopped?: string
  actions: MeetingActions
  /** An earlier version of the recap has just been brought back. */
  isRestored: boolean
}

/** What is worth knowing first, then what meeting this is. */
export function MeetingHead({ detail, staleError, rewrites, ...head }: MeetingHeadProps) {
  const { renameError, copyResult } = head.actions
  const recap = shownRecap(detail)
  const limitNote = limitNoteOf(detail, head.stopped)
  return (
    <View style={styles.head}>
      {staleError ? <StaleNotice error={staleError} /> : null}
      {renameError ? <FailureLine>{userMessageFor(renameError)}</FailureLine> : null}
      {head.isRestored ? <AppText accessibilityLiveRegion="polite">Recap restored.</AppText> : null}
      {copyResult ? (
        <AppText
          variant="small"
          tone={copyResult === 'copied' ? 'ok' : 'bad'}
          accessibilityLiveRegion="polite"
        >
          {copyResult === 'copied' ? COPY_ALL_WORDING.done : COPY_ALL_WORDING.failed}
        </AppText>
      ) : null}
      {limitNote ? (
        <Note tone="muted" icon="clock.fill">
          {limitNote}
        </Note>
      ) : null}
      <MeetingHeader detail={detail} zone={head.zone} people={recap ? null : head.people}>
        {recap && rewrites.place === 'top' ? <WriteAgainForm rewrites={rewrites} /> : null}
      </MeetingHeader>
    </View>
  )
}

function limitNoteOf(detail: MeetingDetail, stopped?: string): string | null {
  if (stopped === 'limit') return LIMIT_REACHED_SAVED
  const limitInSeconds = recordingLimitReached(detail)
  return limitInSeconds === null ? null : limitReachedRecap(limitInSeconds)
}

const styles = StyleSheet.create({ head: { gap: spacing.xl } })
