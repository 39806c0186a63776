import { useState } from 'react'
import { View } from 'react-native'

import { api } from '@/foundations/api/functionReferences'
import type { PromiseRecord } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useOrvoPages } from '@/foundations/queries/useOrvoPages'
import { calendarDateInZone, relativeDate } from '@/foundations/time/calendarDates'
import { owesYouLabel, promiseDue, promiseText, YOU_OWE } from '@/foundations/words/promiseWords'
import { FailureLine } from '@/ui/states/Failure'
import { QuietAction } from '@/ui/states/QuietAction'
import { DocSection } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'

import { PromiseTickRow } from './PromiseTickRow'

/** How many promises of each side show before "Show all". */
export const PERSON_PROMISES_SHOWN = 5
const PAGE_SIZE = 50

type PersonPromisesSectionProps = { personId: string; personName: string; zone: string; now: Date }

/** What the user and the person owe each other; nothing while there is no promise. */
export function PersonPromisesSection({
  personId,
  personName,
  zone,
  now,
}: PersonPromisesSectionProps) {
  const [showsAll, setShowsAll] = useState(false)
  const pages = useOrvoPages<PromiseRecord>(api.followup.promises.list, {
    personId,
    limit: PAGE_SIZE,
  })
  const { first, items, hasMore, loading, error, loadMore } = pages
  const today = calendarDateInZone(now, zone)

  if (first.status === 'error' && !first.data) {
    return (
      <DocSection label="Promises">
        <FailureLine>{`Could not load promises. ${userMessageFor(first.error)}`}</FailureLine>
        <QuietAction label="Try again" onPress={() => void first.reload()} />
      </DocSection>
    )
  }
  if (items.length === 0) return null

  const own = items.filter(({ direction }) => direction === 'mine')
  const theirs = items.filter(({ direction }) => direction !== 'mine')
  const isFolded = !showsAll && [own, theirs].some(({ length }) => length > PERSON_PROMISES_SHOWN)
  const hasFurtherPage = hasMore || loading || error !== null

  function showAll() {
    setShowsAll(true)
    if (hasFurtherPage) loadMore()
  }

  const groupProps = { count: showsAll ? Infinity : PERSON_PROMISES_SHOWN, today, zone }
  return (
    <DocSection label="Promises">
      <PromiseGroup label={YOU_OWE} promises={own} {...groupProps} />
      <PromiseGroup label={owesYouLabel(personName)} promises={theirs} {...groupProps} />
      {error ? (
        <FailureLine>{`Could not load more promises. ${userMessageFor(error)}`}</FailureLine>
      ) : null}
      {isFolded || hasFurtherPage ? (
        <QuietAction
          label="Show all"
          accessibilityLabel="Show all promises"
          loading={loading}
          onPress={showAll}
        />
      ) : null}
    </DocSection>
  )
}

type PromiseGroupProps = {
  label: string
  promises: readonly PromiseRecord[]
  count: number
  today: string
  zone: string
}

function PromiseGroup({ label, promises, count, today, zone }: PromiseGroupProps) {
  if (promises.length === 0) return null
  return (
    <View>
      <AppText variant="caption" tone="muted" accessibilityRole="header">
        {label}
      </AppText>
      {promises.slice(0, count).map((promise) => (
        <PromiseTickRow
          key={promise.id}
          promise={promise}
          detail={personPromiseDetail(promise, today, zone)}
          small
        >
          {promiseText(promise.text)}
        </PromiseTickRow>
      ))}
    </View>
  )
}

export function personPromiseDetail(
  { status, closedAt, dueDate }: Pick<PromiseRecord, 'status' | 'closedAt' | 'dueDate'>,
  today: string,
  zone: string,
): string {
  if (status !== 'done') return promiseDue(dueDate, today)
  return closedAt ? `Done ${relativeDate(calendarDateInZone(closedAt, zone), today)}` : 'Done'
}
