import { StyleSheet, View } from 'react-native'

import type { RecapRevision } from '@/foundations/api/meetingRecords'
import { readInstant } from '@/foundations/time/readInstant'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

type RecapVersionProps = {
  revision: RecapRevision
  revisions: readonly RecapRevision[]
  zone: string
  disabled: boolean
  onRestore: () => void
}

export function RecapVersion(row: RecapVersionProps) {
  const { revision, revisions, zone, disabled, onRestore } = row
  const { colors } = useTheme()
  const { version, createdAt, isCurrent } = revision
  const written = readInstant('[recap] revision.createdAt', () => dateAndTime(createdAt, zone))
  return (
    <View style={[styles.version, { borderColor: colors.line }]}>
      <View style={styles.words}>
        <AppText variant="bodyStrong" accessibilityRole="header">
          {isCurrent ? `Version ${version} · Current` : `Version ${version}`}
        </AppText>
        <AppText variant="small">{revisionOrigin(revision, revisions)}</AppText>
        {written ? (
          <AppText variant="small" tone="muted">
            {written}
          </AppText>
        ) : null}
      </View>
      {isCurrent ? null : (
        <Button
          label="Restore"
          size="small"
          block={false}
          accessibilityLabel={`Restore version ${version}`}
          disabled={disabled}
          onPress={onRestore}
        />
      )}
    </View>
  )
}

export function revisionOrigin(
  { origin, restoredFromRevisionId }: RecapRevision,
  revisions: readonly RecapRevision[],
): string {
  if (origin === 'generated') return 'Written by Orvo'
  if (origin === 'edited') return 'Edited by you'
  const source = revisions.find(({ id }) => id === restoredFromRevisionId)
  return source ? `Restored from version ${source.version}` : 'Restored from an earlier version'
}

const dateAndTime = (instant: string, timeZone: string) =>
  new Intl.DateTimeFormat(undefined, { dateStyle: 'medium', timeStyle: 'short', timeZone }).format(
    new Date(instant),
  )

const styles = StyleSheet.create({
  version: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: spacing.md,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: radius.md,
  },
  words: { flex: 1, gap: spacing.xxs },
})
