import { useRouter } from 'expo-router'
import { Fragment } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Fact, FactGroup, FactsAccess } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { Button } from '@/ui/controls/Button'
import { Chip } from '@/ui/controls/Chip'
import { ListDivider, ListRow } from '@/ui/lists/ListRow'
import { FailureLine } from '@/ui/states/Failure'
import { QuietAction } from '@/ui/states/QuietAction'
import { ActionSlot, DocSection } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { PERSON_FACTS_PAGE, usePersonFacts } from './factQueries'
import { FACT_GROUP_LABELS, factLineFor, mentionLabel, mentionSides } from './factWording'
import { MemoryPermission, useMemoryPermissionOffer } from './MemoryPermission'
import { useFactActions } from './useFactActions'
import { useFactSheet } from './useFactSheet'
import { useOpenFactInTranscript } from './useOpenFactInTranscript'

const HEADING = 'What I know'
const MEMORY_EMPTY =
  'Nothing yet. When you record a conversation, Orvo notes what people tell you about themselves.'
const MEMORY_OFF = 'Relationship memory is off, so Orvo is not learning anything new.'

export type WhatIKnowProps = { personId: string; zone: string; now: Date; pageSize?: number }

/** What people told about themselves, on their own page. */
export function WhatIKnow({ personId, zone, now, pageSize = PERSON_FACTS_PAGE }: WhatIKnowProps) {
  const known = usePersonFacts(personId, pageSize)
  const { first, access, groups, hasMore, loading, error, loadMore } = known
  const actions = useFactActions()
  const offer = useMemoryPermissionOffer()
  const sheet = useFactSheet(
    groups.flatMap(({ facts }) => facts),
    { actions, zone, now, onOpenTranscript: useOpenFactInTranscript() },
  )

  if (first.status === 'error' && !first.data) {
    return <LoadFailure error={first.error} onRetry={() => void first.reload()} />
  }
  const isEmpty = groups.length === 0
  if (!access?.available || (!access.consentCovers && !offer && isEmpty)) return null

  const today = calendarDateInZone(now, zone)
  return (
    <DocSection label={HEADING}>
      <MemoryNotice access={access} canAsk={offer !== null} isEmpty={isEmpty} />
      {groups.map((group) => (
        <FactGroupRows
          key={group.predicate}
          group={group}
          personId={personId}
          today={today}
          onOpen={sheet.open}
        />
      ))}
      {error ? <FailureLine>{`Could not load more. ${userMessageFor(error)}`}</FailureLine> : null}
      {hasMore || loading || error ? (
        <QuietAction
          label="Show more"
          accessibilityLabel="Show more of what Orvo knows"
          loading={loading}
          onPress={loadMore}
        />
      ) : null}
      {sheet.element}
    </DocSection>
  )
}

function LoadFailure({ error, onRetry }: { error: unknown; onRetry: () => void }) {
  return (
    <DocSection label={HEADING}>
      <FailureLine>{`Could not load what Orvo knows. ${userMessageFor(error)}`}</FailureLine>
      <QuietAction
        label="Try again"
        accessibilityLabel="Load what Orvo knows again"
        onPress={onRetry}
      />
    </DocSection>
  )
}

type MemoryNoticeProps = {
  access: FactsAccess
  /** There is a permission to ask for. */
  canAsk: boolean
  isEmpty: boolean
}

/** Why there is nothing, or nothing new. */
function MemoryNotice({ access, canAsk, isEmpty }: MemoryNoticeProps) {
  const router = useRouter()
  if (access.consentCovers && access.memoryEnabled) {
    return isEmpty ? (
      <AppText variant="small" tone="muted">
        {MEMORY_EMPTY}
      </AppText>
    ) : null
  }
  if (!access.consentCovers && !canAsk) return null
  return (
    <View style={!isEmpty && styles.notice}>
      {access.consentCovers ? (
        <>
          <AppText variant="small" tone="muted">
            {MEMORY_OFF}
          </AppText>
          <ActionSlot>
            <Button
              label="Open Settings"
              variant="ghost"
              size="small"
              block={false}
              onPress={() => router.push('/settings')}
            />
          </ActionSlot>
        </>
      ) : (
        <MemoryPermission />
      )}
    </View>
  )
}

type FactGroupRowsProps = {
  group: FactGroup
  personId: string
  today: string
  onOpen: (factId: string) => void
}

function FactGroupRows({ group, personId, today, onOpen }: FactGroupRowsProps) {
  const label = FACT_GROUP_LABELS[group.predicate]
  return (
    <View>
      <AppText variant="caption" tone="muted" accessibilityRole="header">
        {label}
      </AppText>
      <View style={styles.rows}>
        {group.facts.map((fact, index) => (
          <Fragment key={fact.id}>
            {index > 0 ? <ListDivider /> : null}
            <FactRow
              fact={fact}
              groupLabel={label}
              line={factLineFor(fact, personId, today)}
              onPress={() => onOpen(fact.id)}
            />
          </Fragment>
        ))}
      </View>
    </View>
  )
}

type FactRowProps = { fact: Fact; groupLabel: string; line: string; onPress: () => void }

function FactRow({ fact, groupLabel, line, onPress }: FactRowProps) {
  const isSuggested = fact.status === 'suggested'
  const [mention] = mentionSides(fact)
  const spoken = `${groupLabel}: ${line}${isSuggested ? ', suggested' : ''}`
  return (
    <ListRow
      accessibilityLabel={`${spoken}. Shows where this came from`}
      onPress={onPress}
      trailing={isSuggested ? <Chip label="Suggested" tone="warn" /> : undefined}
    >
      <View>
        <AppText variant="small" style={isSuggested && styles.suggested}>
          {line}
        </AppText>
        {fact.detail && !fact.editedText ? (
          <AppText variant="small" tone="muted">
            {fact.detail}
          </AppText>
        ) : null}
        {mention ? (
          <AppText variant="small" tone="muted">
            {mentionLabel(mention.name)}
          </AppText>
        ) : null}
      </View>
    </ListRow>
  )
}

const styles = StyleSheet.create({
  notice: { marginBottom: spacing.sm },
  // The text of a row lines up with the heading above it.
  rows: { marginHorizontal: -spacing.md },
  // Only the fact itself: muted lines would become too faint to read.
  suggested: { opacity: 0.65 },
})
