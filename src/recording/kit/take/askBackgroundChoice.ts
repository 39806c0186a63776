import { showAlert } from '@/platform/notices/alerts'

import type { BackgroundChoice } from '../../recorder/takeSession'
import { FOREGROUND_ONLY_WORDING } from '../recorderWording'

/** Notifications are refused, and without them Android ends a recording when the screen goes off. */
export const askBackgroundChoice = (): Promise<BackgroundChoice> =>
  new Promise((resolve) =>
    showAlert({
      title: FOREGROUND_ONLY_WORDING.choiceTitle,
      message: FOREGROUND_ONLY_WORDING.choiceBody,
      buttons: [
        { text: FOREGROUND_ONLY_WORDING.openSettings, onPress: () => resolve('open_settings') },
        { text: FOREGROUND_ONLY_WORDING.recordAnyway, onPress: () => resolve('record_anyway') },
      ],
      onDismiss: () => resolve('cancel'),
    }),
  )
