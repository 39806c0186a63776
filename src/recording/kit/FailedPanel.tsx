import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'

import { recordingErrorMessage } from '../store/recordingErrors'
import { Banner } from './Banner'

export type FailedPanelProps = {
  title: string
  error: unknown
  /** The recording store has it. */
  saved?: boolean
  primaryLabel: string
  onPrimary: () => void
  secondaryLabel?: string
  onSecondary?: () => void
  /** Asks before it deletes. */
  onDelete: () => void
}

/** A recording that could not be saved or sent. */
export function FailedPanel({
  title,
  error,
  saved = true,
  primaryLabel,
  onPrimary,
  secondaryLabel,
  onSecondary,
  onDelete,
}: FailedPanelProps) {
  return (
    <Banner
      tone="bad"
      icon="exclamationmark.triangle.fill"
      title={title}
      body={
        <>
          <AppText variant="small" tone="inkSoft">
            {recordingErrorMessage(error)}
          </AppText>
          {saved ? (
            <AppText variant="small" tone="inkSoft">
              The recording is saved on this phone until it uploads.
            </AppText>
          ) : null}
        </>
      }
    >
      <Button label={primaryLabel} variant="primary" icon="arrow.clockwise" onPress={onPrimary} />
      {secondaryLabel && onSecondary ? (
        <Button label={secondaryLabel} onPress={onSecondary} />
      ) : null}
      <Button label="Delete recording" variant="danger" icon="trash" onPress={onDelete} />
    </Banner>
  )
}
