import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { api } from '@/foundations/api/functionReferences'
import type { RecapRevision } from '@/foundations/api/meetingRecords'
import type { RecapRestore } from '@/foundations/api/operations'
import { useOneAtATime } from '@/foundations/background/useOneAtATime'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { Button } from '@/ui/controls/Button'
import { type CloseSheet, Sheet } from '@/ui/sheet/Sheet'
import { useIsHeld } from '@/ui/sheet/useIsHeld'
import { ErrorView } from '@/ui/states/ErrorView'
import { FailureLine } from '@/ui/states/Failure'
import { LoadingView } from '@/ui/states/LoadingView'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { RecapVersion } from './RecapVersion'

export type RecapVersionsProps = {
  meetingId: string
  /** Of the recap on the screen. */
  currentVersion: number
  zone: string
  onClose: () => void
  onRestored: () => void
}

type PendingRestore = { revision: RecapRevision; expectedVersion: number }

/** Every version of a recap, with a way back to each. */
export function RecapVersions(versions: RecapVersionsProps) {
  const { meetingId, currentVersion, zone, onClose, onRestored } = versions
  const list = useOrvoQuery(api.recap.recaps.listRevisions, { meetingId })
  const restore = useApiMutation('restoreRecapRevision', (backend, wanted: RecapRestore) =>
    backend.restoreRecapRevision(wanted),
  )
  const [pending, setPending] = useState<PendingRestore | null>(null)
  const oneAtATime = useOneAtATime()
  const running = restore.state.status === 'running'
  const isHeld = useIsHeld(running)

  async function restorePending(close: CloseSheet) {
    if (!pending) return
    const { revision, expectedVersion } = pending
    const restored = await restore.mutate({ meetingId, revisionId: revision.id, expectedVersion })
    if (restored) return close(onRestored)
    setPending(null)
    void list.reload()
  }

  return (
    <Sheet
      title="Recap versions"
      message="Restoring keeps every version. Your email and WhatsApp drafts stay as they are."
      locked={isHeld}
      onDismissed={(after = onClose) => after()}
    >
      {(close) => (
        <View style={styles.content}>
          {restore.state.status === 'error' ? (
            <FailureLine>{userMessageFor(restore.state.error)}</FailureLine>
          ) : null}
          {pending ? (
            <Confirmation
              version={pending.revision.version}
              running={running}
              onRestore={() => void oneAtATime(() => restorePending(close))}
              onCancel={() => setPending(null)}
            />
          ) : null}
          {list.status === 'loading' ? <LoadingView label="Loading versions" /> : null}
          {list.status === 'error' ? (
            <ErrorView
              title="Could not load versions"
              error={list.error}
              onRetry={() => void list.reload()}
            />
          ) : null}
          {list.data?.length === 0 ? <AppText tone="muted">No versions yet.</AppText> : null}
          {list.data?.map((revision) => (
            <RecapVersion
              key={revision.id}
              revision={revision}
              revisions={list.data ?? []}
              zone={zone}
              disabled={running || pending !== null || list.status === 'error'}
              onRestore={() => {
                restore.reset()
                setPending({ revision, expectedVersion: currentVersion })
              }}
            />
          ))}
          <Button
            label="Close versions"
            variant="ghost"
            disabled={isHeld}
            onPress={() => close()}
          />
        </View>
      )}
    </Sheet>
  )
}

type ConfirmationProps = {
  version: number
  running: boolean
  onRestore: () => void
  onCancel: () => void
}

function Confirmation({ version, running, onRestore, onCancel }: ConfirmationProps) {
  const { colors } = useTheme()
  return (
    <View style={[styles.confirmation, { backgroundColor: colors.panel }]}>
      <AppText variant="bodyStrong" accessibilityRole="header">
        {`Restore version ${version}?`}
      </AppText>
      <AppText variant="small" tone="muted">
        Your current version stays in the history.
      </AppText>
      <View style={styles.buttons}>
        <Button
          label="Restore version"
          variant="primary"
          block={false}
          loading={running}
          onPress={onRestore}
        />
        <Button
          label="Cancel restore"
          variant="ghost"
          block={false}
          disabled={running}
          onPress={onCancel}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  content: { gap: spacing.md, padding: spacing.lg, paddingTop: spacing.sm },
  confirmation: { gap: spacing.sm, borderRadius: radius.md, padding: spacing.md },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
})
