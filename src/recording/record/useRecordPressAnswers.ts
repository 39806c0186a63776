import { useEffect, useEffectEvent } from 'react'

import { showAlert } from '@/platform/notices/alerts'
import {
  answerRecordPresses,
  recordPressAction,
  type RecordPressAction,
} from '@/widgets/recordPresses'

import { RECORD_PRESS_WORDING } from '../kit/recorderWording'
import type { RecordingSession } from '../recorder/useRecordingSession'

/** While the record screen is open, it answers the record buttons outside the app. */
export function useRecordPressAnswers(
  { status, start, openSettings }: RecordingSession,
  onNewTake: () => void,
): void {
  const action = useEffectEvent(() => recordPressAction(status))
  const perform = useEffectEvent((asked: RecordPressAction) => {
    const words = RECORD_PRESS_WORDING
    switch (asked) {
      case 'start':
      case 'ask_microphone':
      case 'retry':
        return start()
      case 'restart':
        return onNewTake()
      case 'microphone_settings':
        return showAlert({
          title: words.microphoneTitle,
          message: words.microphoneBody,
          buttons: [
            { text: words.notNow, style: 'cancel' },
            { text: words.openSettings, onPress: openSettings },
          ],
        })
      case 'still_saving':
        return showAlert({ title: words.savingTitle, message: words.savingBody })
      case 'not_saved':
        return showAlert({ title: words.notSavedTitle, message: words.notSavedBody })
      case 'ignore':
    }
  })
  useEffect(
    () => answerRecordPresses({ action: () => action(), perform: (asked) => perform(asked) }),
    [],
  )
}
