import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { NoNextStepItem } from '@/foundations/api/meetingRecords'
import { KeepWarmHost } from '@/people/keepWarm/KeepWarmHost'
import { NextStepSheet } from '@/people/nextStep/NextStepSheet'
import { HeaderAccountButton } from '@/settings/HeaderAccountButton'
import { HeaderRefresh } from '@/ui/navigation/header/HeaderRefresh'
import { ListHeaderRight } from '@/ui/navigation/header/ListHeaderRight'
import { PaneOpenerProvider } from '@/ui/navigation/panes/paneOpener'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { spacing } from '@/ui/theme/tokens'

import { TodayLists } from './TodayLists'
import { TodayNotices } from './TodayNotices'
import { TodayPage } from './TodayPage'
import { useToday } from './useToday'

/** What deserves the user today; each thing can be dealt with on the spot. */
export function TodayScreen() {
  const today = useToday()
  const { query, date, userZone, now } = today
  const [agreeing, setAgreeing] = useState<NoNextStepItem | null>(null)

  function refresh() {
    void query.refresh()
    if (userZone.fallback === 'error') void userZone.reload()
  }
  const page = { refreshing: query.refreshing, onRefresh: refresh }
  const notices = <TodayNotices today={today} />

  return (
    <PaneOpenerProvider>
      {/* The sheets stay open when their rows leave the list, also when the day turns. */}
      <KeepWarmHost quietIds={query.data?.quiet.map(({ person }) => person.id) ?? []}>
        <View style={styles.fill}>
          <TodayHeader onRefresh={refresh} />
          {query.data && date ? (
            <TodayLists
              payload={query.data}
              date={date}
              zone={userZone.zone}
              now={now}
              page={page}
              notices={notices}
              onSetNextStep={setAgreeing}
            />
          ) : (
            <TodayPage {...page} contentStyle={styles.notices}>
              {notices}
              {query.status === 'error' ? (
                <ErrorView
                  title="Could not load Today"
                  error={query.error}
                  onRetry={() => void query.reload()}
                />
              ) : (
                <LoadingView label="Loading Today" />
              )}
            </TodayPage>
          )}
        </View>
      </KeepWarmHost>
      {agreeing ? (
        <NextStepSheet
          meetingId={agreeing.meetingId}
          person={agreeing.person}
          suggestedRhythmDays={agreeing.suggestedRhythmDays}
          userZone={userZone}
          onClose={() => setAgreeing(null)}
        />
      ) : null}
    </PaneOpenerProvider>
  )
}

function TodayHeader({ onRefresh }: { onRefresh: () => void }) {
  const controls = () => (
    <View style={styles.header}>
      <HeaderRefresh what="Today" onRefresh={onRefresh} />
      <HeaderAccountButton />
    </View>
  )
  return <ListHeaderRight render={controls} />
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center' },
  notices: { gap: spacing.sm },
})
