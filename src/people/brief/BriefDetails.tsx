import { useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Brief } from '@/foundations/api/meetingRecords'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { isOverdue, owesYouLabel, YOU_OWE } from '@/foundations/words/promiseWords'
import { usePersonFacts } from '@/people/facts/factQueries'
import { useFactActions } from '@/people/facts/useFactActions'
import { useFactSheet } from '@/people/facts/useFactSheet'
import { useOpenFactInTranscript } from '@/people/facts/useOpenFactInTranscript'
import { PressArea } from '@/ui/controls/PressArea'
import { usePaneOpener } from '@/ui/navigation/panes/paneOpener'
import { useRecordRoutes } from '@/ui/navigation/recordRoutes'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import {
  BRIEF_FACT_GROUPS,
  briefFactLine,
  type BriefNextStep,
  briefNextStepLine,
  briefPromiseLine,
  lastMetLine,
} from './briefWording'

export type BriefDetailsProps = {
  personId: string
  personName?: string
  brief: Brief
  zone: string
  now: Date
  /** The summary already stands above. */
  skipSummary?: boolean
  /** Promises and facts have places of their own on the page. */
  lastMetOnly?: boolean
  nextStep?: BriefNextStep | null
}

export function BriefDetails({
  personId,
  personName = '',
  brief,
  zone,
  now,
  skipSummary = false,
  lastMetOnly = false,
  nextStep = null,
}: BriefDetailsProps) {
  const today = calendarDateInZone(now, zone)
  const step = nextStep && briefNextStepLine(nextStep, zone, now)
  return (
    <View style={styles.details}>
      {brief.lastMeeting ? (
        <LastMeeting meeting={brief.lastMeeting} {...{ zone, now, skipSummary }} />
      ) : null}
      {step ? (
        <Group label="Next step">
          <Line isLate={step.overdue}>{step.line}</Line>
        </Group>
      ) : null}
      {lastMetOnly ? null : (
        <>
          <Promises label={YOU_OWE} promises={brief.myPromises} today={today} />
          <Promises label={owesYouLabel(personName)} promises={brief.theirPromises} today={today} />
          <BriefFacts personId={personId} brief={brief} zone={zone} now={now} />
        </>
      )}
    </View>
  )
}

type LastMeetingProps = Pick<BriefDetailsProps, 'zone' | 'now' | 'skipSummary'> & {
  meeting: NonNullable<Brief['lastMeeting']>
}

function LastMeeting({ meeting, zone, now, skipSummary }: LastMeetingProps) {
  const router = useRouter()
  const routes = useRecordRoutes()
  const { meetingId } = meeting
  const { mark } = usePaneOpener({ kind: 'recap', id: meetingId })
  const line = lastMetLine(meeting, zone, now)
  const summary = skipSummary ? '' : meeting.summary?.trim()
  return (
    <PressableLine
      role="link"
      label={`${line}. Opens the recap`}
      onPress={() => {
        mark()
        router.push({ pathname: routes.recap, params: { meetingId } })
      }}
    >
      <AppText variant="caption" tone="muted">
        {line}
      </AppText>
      {summary ? (
        <AppText variant="small" numberOfLines={3}>
          {summary}
        </AppText>
      ) : null}
    </PressableLine>
  )
}

type PromisesProps = { label: string; promises: Brief['myPromises']; today: string }

function Promises({ label, promises, today }: PromisesProps) {
  if (promises.length === 0) return null
  return (
    <Group label={label}>
      {promises.map((promise) => (
        <Line key={promise.id} isLate={isOverdue(promise.due, today)}>
          {briefPromiseLine(promise, today)}
        </Line>
      ))}
    </Group>
  )
}

type BriefFactsProps = Pick<BriefDetailsProps, 'personId' | 'brief' | 'zone' | 'now'>

/** What the person told; a fact that is still known opens where it came from. */
function BriefFacts({ personId, brief, zone, now }: BriefFactsProps) {
  const facts = usePersonFacts(personId).groups.flatMap((group) => group.facts)
  const sheet = useFactSheet(facts, {
    actions: useFactActions(),
    zone,
    now,
    onOpenTranscript: useOpenFactInTranscript(),
  })
  const today = calendarDateInZone(now, zone)
  return (
    <>
      {BRIEF_FACT_GROUPS.filter(({ key }) => brief[key].length > 0).map(({ key, label }) => (
        <Group key={key} label={label}>
          {brief[key].map((fact) => {
            const line = briefFactLine(fact, today)
            return facts.some(({ id }) => id === fact.factId) ? (
              <PressableLine
                key={fact.factId}
                role="button"
                label={`${label}: ${line}. Shows where this came from`}
                onPress={() => sheet.open(fact.factId)}
              >
                <Line>{line}</Line>
              </PressableLine>
            ) : (
              <Line key={fact.factId}>{line}</Line>
            )
          })}
        </Group>
      ))}
      {sheet.element}
    </>
  )
}

const Group = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.group}>
    <AppText variant="caption" tone="muted" accessibilityRole="header">
      {label}
    </AppText>
    {children}
  </View>
)

const Line = ({ isLate = false, children }: { isLate?: boolean; children: string }) => (
  <AppText variant="small" tone={isLate ? 'bad' : 'ink'}>
    {children}
  </AppText>
)

type PressableLineProps = {
  role: 'link' | 'button'
  label: string
  onPress: () => void
  children: ReactNode
}

function PressableLine({ role, label, onPress, children }: PressableLineProps) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  return (
    <PressArea
      accessibilityRole={role}
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed, hovered }) => [
        styles.pressable,
        !compact && { minHeight: hitSize },
        (pressed || hovered) && { backgroundColor: colors.hover },
      ]}
    >
      <View style={styles.texts}>{children}</View>
      <Icon name="chevron.right" size={14} color={colors.muted} fallback="›" />
    </PressArea>
  )
}

const styles = StyleSheet.create({
  details: { gap: spacing.md },
  group: { gap: spacing.xxs },
  pressable: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    marginHorizontal: -spacing.sm,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderRadius: radius.sm,
  },
  texts: { flex: 1, minWidth: 0, gap: spacing.xxs },
})
