import { useState } from 'react'

import { isDueSoon } from '@/foundations/words/promiseWords'
import { TODAY_SECTIONS } from '@/foundations/words/todayWords'

import { AllPromisesRow, PromiseRow } from '../rows/PromiseRow'
import { RowError } from '../rows/Row'
import { Section, SectionNote } from '../Section'
import type { usePromiseChanges } from './usePromiseChanges'

type PromisesSectionProps = {
  changes: ReturnType<typeof usePromiseChanges>
  today: string
  zone: string
  now: Date
}

/** The promises that matter soon, or all of them. */
export function PromisesSection({ changes, today, zone, now }: PromisesSectionProps) {
  const { promises, change, error } = changes
  const [isExpanded, setIsExpanded] = useState(false)
  if (promises.length === 0) return null

  const isShown = ({ row, closed }: (typeof promises)[number]) =>
    isExpanded || closed !== null || isDueSoon(row.dueDate, today)
  const hasMore = isExpanded || !promises.every(isShown)
  return (
    <Section title={TODAY_SECTIONS[2]}>
      {promises.map((promise, position) =>
        isShown(promise) ? (
          <PromiseRow
            key={promise.row.id}
            row={promise.row}
            closed={promise.closed}
            today={today}
            zone={zone}
            now={now}
            onChange={(row, status) => change(row, status, position)}
          />
        ) : null,
      )}
      {hasMore ? (
        <AllPromisesRow
          total={promises.length}
          expanded={isExpanded}
          onPress={() => setIsExpanded(!isExpanded)}
        />
      ) : null}
      {error ? (
        <SectionNote>
          <RowError error={error} what="update the promise" />
        </SectionNote>
      ) : null}
    </Section>
  )
}
