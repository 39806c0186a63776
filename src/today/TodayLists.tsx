import { useRouter } from 'expo-router'
import { type ComponentProps, type ReactNode, useDeferredValue } from 'react'
import { StyleSheet, View } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'

import { api } from '@/foundations/api/functionReferences'
import type { NoNextStepItem, TodayPayload } from '@/foundations/api/meetingRecords'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { yoursFirst } from '@/foundations/words/promiseWords'
import { TODAY_SECTIONS, todayCount, todaySummary } from '@/foundations/words/todayWords'
import { RecordInMenuBarNote } from '@/mac/window/recordGuard'
import { NudgeCard } from '@/reminders/nudge/NudgeCard'
import { Button } from '@/ui/controls/Button'
import { openRecorder } from '@/ui/navigation/openRecorder'
import { RecordFab, ROOM_FOR_RECORD_FAB, useIsFabShown } from '@/ui/navigation/RecordFab'
import { useCanRecordHere } from '@/ui/navigation/useCanRecordHere'
import { EmptyView } from '@/ui/states/EmptyView'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { ComingUp } from './comingUp/ComingUp'
import { PromisesSection } from './promises/PromisesSection'
import { usePromiseChanges } from './promises/usePromiseChanges'
import { MetRow } from './rows/MetRow'
import { NextStepRow } from './rows/NextStepRow'
import { NoNextStepRow } from './rows/NoNextStepRow'
import { QuietRow } from './rows/QuietRow'
import { Section } from './Section'
import { TODAY_INSET, TodayPage } from './TodayPage'

const [YOU_MET, NEXT_STEPS_DUE, , NO_NEXT_STEP, GONE_QUIET] = TODAY_SECTIONS

type TodayListsProps = {
  payload: TodayPayload
  date: string
  zone: string
  now: Date
  page: Pick<ComponentProps<typeof TodayPage>, 'refreshing' | 'onRefresh'>
  notices: ReactNode
  onSetNextStep: (row: NoNextStepItem) => void
}

export function TodayLists(lists: TodayListsProps) {
  const { payload, date, zone, now, page, notices, onSetNextStep } = lists
  const { met, nextSteps, noNextStep, quiet } = payload
  const changes = usePromiseChanges(yoursFirst(payload.promises))
  const hasMeetings = useHasMeetings()
  const count = todayCount(payload)
  const isEmpty = count === 0 && changes.promises.length === 0
  const isFirstRun = isEmpty && hasMeetings === false
  const hasRecordButton = useIsFabShown() && !isFirstRun
  const summary = todaySummary(payload, date)
  const clock = { zone, now }

  return (
    <>
      <TodayPage
        {...page}
        contentStyle={[styles.sections, hasRecordButton && styles.aboveRecordButton]}
      >
        <View style={styles.top}>
          {summary ? (
            <AppText variant="small" tone="muted" style={styles.inset}>
              {summary}
            </AppText>
          ) : null}
          {notices}
        </View>
        <NudgeCard hasRows={count > 0} />
        <ComingUp />
        {isFirstRun ? <FirstRun /> : null}
        {isEmpty && hasMeetings ? <EmptyView title="Nothing needs you today" /> : null}
        {met.length > 0 ? (
          <Section title={YOU_MET}>
            {met.map((row) => (
              <MetRow key={row.meetingId} row={row} {...clock} />
            ))}
          </Section>
        ) : null}
        <FurtherDown>
          {nextSteps.length > 0 ? (
            <Section title={NEXT_STEPS_DUE}>
              {nextSteps.map((row) => (
                <NextStepRow key={row.id} row={row} {...clock} />
              ))}
            </Section>
          ) : null}
          <PromisesSection changes={changes} today={date} {...clock} />
          {noNextStep.length > 0 ? (
            <Section title={NO_NEXT_STEP}>
              {noNextStep.map((row) => (
                <NoNextStepRow key={row.meetingId} row={row} onSetOne={onSetNextStep} {...clock} />
              ))}
            </Section>
          ) : null}
          {quiet.length > 0 ? (
            <Section title={GONE_QUIET}>
              {quiet.map((row) => (
                <QuietRow key={row.person.id} row={row} {...clock} />
              ))}
            </Section>
          ) : null}
        </FurtherDown>
      </TodayPage>
      {hasRecordButton ? (
        <SafeAreaView edges={['bottom']} style={styles.overPage}>
          <RecordFab bottom={spacing.lg} />
        </SafeAreaView>
      ) : null}
    </>
  )
}

/** Follows a moment later, so that it does not hold up the rows that are seen first. */
function FurtherDown({ children }: { children: ReactNode }) {
  return useDeferredValue(true, false) ? children : null
}

/** Whether the account has any meeting; null while that is not known. */
function useHasMeetings(): boolean | null {
  const { data } = useOrvoQuery(api.recording.meetings.list, { limit: 1 })
  return data && data.items.length > 0
}

function FirstRun() {
  const router = useRouter()
  const canRecord = useCanRecordHere()
  return (
    <EmptyView
      title="Your follow-ups will show up here"
      body="Record a conversation and Orvo writes the recap and a follow-up you can send."
      action={
        canRecord ? (
          <Button
            label="Record a conversation"
            variant="primary"
            icon="mic.fill"
            block={false}
            onPress={() => openRecorder(router)}
          />
        ) : (
          <RecordInMenuBarNote />
        )
      }
    />
  )
}

const styles = StyleSheet.create({
  sections: { gap: spacing.xl },
  aboveRecordButton: { paddingBottom: ROOM_FOR_RECORD_FAB },
  top: { gap: spacing.sm },
  inset: { paddingHorizontal: TODAY_INSET },
  overPage: { position: 'absolute', right: 0, bottom: 0, left: 0, pointerEvents: 'box-none' },
})
