import { type ReactNode, useState } from 'react'
import { ActivityIndicator, Platform, StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { logFailure } from '@/foundations/reporting/logFailure'
import { reserveLink } from '@/platform/links/links'
import { showAlert } from '@/platform/notices/alerts'
import { Button } from '@/ui/controls/Button'
import { openUrl } from '@/ui/handoff/openUrl'
import { SettingsBlock } from '@/ui/settings/SettingsGroup'
import { SettingsRow } from '@/ui/settings/SettingsRow'
import { FailureLine } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { useExportJob } from './useExportJob'

type Export = ReturnType<typeof useExportJob>

const PREPARING = 'Preparing your export…'
const CONTENT =
  'A file with your people, meetings, transcripts, recaps, reminders and card. Recordings are not included.'
const BROWSER = Platform.OS === 'ios' ? 'Safari' : 'your browser'

/** Asks for a file with all that Orvo knows, and hands it out once it is ready. */
export function ExportData({ asRow = false }: { asRow?: boolean }) {
  const current = useExportJob()
  const status = current.job?.status
  const progress =
    status === 'completed' ? (
      <ReadyExport current={current} />
    ) : status === 'queued' || status === 'running' ? (
      <WorkingExport current={current} />
    ) : null
  const Block = asRow ? SettingsBlock : PlainBlock
  const parts = (
    <>
      {status === 'failed' ? (
        <Block grouped={false}>
          <FailureLine>The export could not be made. Please try again.</FailureLine>
        </Block>
      ) : null}
      {progress ? (
        <Block grouped={false}>{progress}</Block>
      ) : (
        <NoExport current={current} asRow={asRow} />
      )}
      {current.startError ? (
        <Block>
          <FailureLine>{`Could not start the export. ${userMessageFor(current.startError)}`}</FailureLine>
        </Block>
      ) : null}
    </>
  )
  return asRow ? parts : <View style={styles.column}>{parts}</View>
}

/** Outside a group of the settings, all of it stands in one column. */
const PlainBlock = ({ children }: { grouped?: boolean; children: ReactNode }) => children

function NoExport({ current, asRow }: { current: Export; asRow: boolean }) {
  const label = current.job?.status === 'failed' ? 'Try the export again' : 'Export my data'
  return asRow ? (
    <SettingsRow
      label={current.starting ? PREPARING : label}
      hint={CONTENT}
      accessibilityLabel={label}
      disabled={current.starting}
      onPress={() => void current.start()}
    />
  ) : (
    <>
      <StartButton label={label} current={current} />
      <AppText variant="caption" tone="muted">
        {CONTENT}
      </AppText>
    </>
  )
}

const StartButton = ({ label, current }: { label: string; current: Export }) => (
  <Button
    label={label}
    icon="doc.text"
    loading={current.starting}
    accessibilityHint="Prepares a file with everything Orvo holds about you"
    onPress={() => void current.start()}
  />
)

function WorkingExport({ current }: { current: Export }) {
  const { colors } = useTheme()
  const isWaiting = !current.stalled && !current.checkError
  return (
    <>
      <View style={styles.line}>
        {isWaiting ? (
          <ActivityIndicator size="small" color={colors.muted} accessibilityLabel="Preparing" />
        ) : null}
        <AppText variant="small" style={styles.strong} accessibilityLiveRegion="polite">
          {PREPARING}
        </AppText>
      </View>
      <AppText variant="caption" tone="muted">
        It usually takes a few minutes. You can leave this screen; it keeps going.
      </AppText>
      {current.checkError ? (
        <FailureLine>{`Could not check the export. ${userMessageFor(current.checkError)}`}</FailureLine>
      ) : current.stalled ? (
        <AppText variant="small" tone="muted">
          This is taking longer than usual.
        </AppText>
      ) : null}
      {isWaiting ? null : (
        <Button label="Check again" variant="ghost" onPress={current.checkAgain} />
      )}
    </>
  )
}

function ReadyExport({ current }: { current: Export }) {
  const [isOpening, setOpening] = useState(false)
  async function download() {
    setOpening(true)
    await openDownload(current.freshDownloadUrl)
    setOpening(false)
  }
  return (
    <>
      <AppText variant="small" style={styles.strong}>
        Your export is ready
      </AppText>
      <Button
        label="Download export"
        variant="primary"
        icon="arrow.down.circle"
        loading={isOpening}
        onPress={() => void download()}
      />
      <AppText variant="caption" tone="muted">
        {`Opens in ${BROWSER}. Each link works for 15 minutes; the export is kept for 7 days.`}
      </AppText>
      <StartButton label="Make a new export" current={current} />
    </>
  )
}

async function openDownload(freshUrl: Export['freshDownloadUrl']): Promise<void> {
  const place = reserveLink()
  let url: string | null
  try {
    url = await freshUrl()
  } catch (error) {
    place.cancel()
    logFailure(
      '[account] could not get a download link for the export',
      error,
      'account.export_link',
    )
    showAlert({ title: 'Could not get the download', message: userMessageFor(error) })
    return
  }
  if (!url) {
    place.cancel()
    showAlert({
      title: 'This export has expired',
      message: 'Exports are kept for 7 days. Make a new one.',
    })
    return
  }
  const opened = await openUrl(url, 'the export download', place.open)
  if (!opened.ok) showAlert({ title: 'Could not open the download', message: 'Please try again.' })
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  strong: { fontWeight: '600' },
})
