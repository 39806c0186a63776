import { Platform } from 'react-native'

import { describeError } from '@/foundations/errors/errorTexts'
import { hasShareSheet, shareText } from '@/platform/sharing/share'
import { useContentColumn } from '@/ui/layout/useContentColumn'
import { Sheet } from '@/ui/sheet/Sheet'

import { recapShareText, type SharedRecap } from './recapShareText'
import { ShareRecap, shareMode } from './ShareRecap'

export type ShareRecapSheetProps = SharedRecap & {
  /** Called once the sheet has gone. */
  onClose: () => void
}

export function ShareRecapSheet({ onClose, ...recap }: ShareRecapSheetProps) {
  const { wide } = useContentColumn()
  const mode = shareMode({ native: Platform.OS !== 'web', wide, canShare: hasShareSheet() })

  async function shareWithoutSheet() {
    onClose()
    console.warn(
      '[recap] the Share recap sheet did not appear; opening the system share sheet instead',
    )
    const text = recapShareText({ ...recap, audience: 'them' })
    try {
      await shareText(text, text.split('\n', 1)[0])
    } catch (error) {
      console.warn(`[recap] the share sheet did not open: ${describeError(error)}`)
    }
  }

  return (
    <Sheet
      title="Share recap"
      onDismissed={(after) => {
        onClose()
        after?.()
      }}
      onPresentationFailed={() => void shareWithoutSheet()}
    >
      {(close) => <ShareRecap {...recap} mode={mode} onShared={() => close()} />}
    </Sheet>
  )
}
