import { Stack } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'

import { PlaybackDock } from '@/meetings/transcript/PlaybackDock'
import { PersonSheet } from '@/people/picker/PersonSheet'
import { meetingLayoutFor } from '@/ui/layout/contentColumn'
import { useContentColumn } from '@/ui/layout/useContentColumn'
import { Screen } from '@/ui/screen/Screen'
import { spacing } from '@/ui/theme/tokens'

import { WHO_WAS_THIS_WITH } from './header/useMeetingPeople'
import { MeetingViews } from './layout/MeetingViews'
import { RecapRail } from './layout/RecapRail'
import { RecapSummary } from './layout/RecapSummary'
import { RecapTabBar } from './layout/RecapTabBar'
import { summaryBadge } from './layout/summaryBadge'
import { ScrollToTop, TabScroll } from './layout/tabScroll'
import { MeetingHead } from './MeetingHead'
import { MeetingHeaderButtons } from './MeetingHeaderButtons'
import { type OpenSheet, RecapSheets } from './RecapSheets'
import { shownRecap } from './shownRecap'
import { MeetingState } from './states/MeetingState'
import { NoMeeting } from './states/NoMeeting'
import { TranscriptSection } from './TranscriptSection'
import { useMeetingActions } from './useMeetingActions'
import { useRecapPage } from './useRecapPage'
import type { PlaceInRecap } from './useRecapTab'

/** What the recap's address says. */
export type RecapScreenProps = PlaceInRecap & {
  meetingId: string
  /** "limit" when the recording stopped at its maximum length. */
  stopped?: string
}

/** All that the page remembers belongs to one meeting. */
export function RecapScreen(address: RecapScreenProps) {
  return <MeetingPage key={address.meetingId} {...address} />
}

function MeetingPage({ meetingId, stopped, ...address }: RecapScreenProps) {
  const page = useRecapPage(meetingId, address)
  const { query, userZone, today, tabs, rewrites, speakers, people, refresh } = page
  const { zone } = userZone
  const [sheet, setSheet] = useState<OpenSheet | null>(null)
  const [isRestored, setRestored] = useState(false)
  const [timesToTop, setTimesToTop] = useState(0)
  const [headHeight, setHeadHeight] = useState<number | null>(null)
  const layout = meetingLayoutFor(useContentColumn())

  function writeAgainAtTop() {
    rewrites.openForm('top')
    setTimesToTop((times) => times + 1)
  }
  const actions = useMeetingActions(meetingId, {
    detail: query.data,
    promises: page.promises,
    zone,
    today,
    refresh,
    writeAgain: writeAgainAtTop,
    showVersions() {
      setRestored(false)
      setSheet({ kind: 'versions' })
    },
  })
  const detail = actions.deletion === 'idle' ? query.data : null
  const recap = shownRecap(detail)
  const isTeam = recap?.content.kind === 'internal'
  // What opened over a recap must not come back by itself with the next one.
  if (!recap && (sheet?.kind === 'share' || sheet?.kind === 'versions')) setSheet(null)

  return (
    <Screen
      scrollEvents
      refreshing={query.refreshing}
      onRefresh={refresh}
      contentStyle={{ gap: spacing.xl }}
      maxWidth={layout.beside ? layout.maxWidth : undefined}
      footer={<PlaybackDock meetingId={meetingId} />}
      head={
        detail ? (
          <View onLayout={({ nativeEvent }) => setHeadHeight(nativeEvent.layout.height)}>
            <MeetingHead
              detail={detail}
              staleError={query.error}
              zone={zone}
              people={people}
              rewrites={rewrites}
              stopped={stopped}
              actions={actions}
              isRestored={isRestored}
            />
          </View>
        ) : null
      }
      sticky={
        recap ? (
          <RecapTabBar
            current={tabs.tab}
            onChange={tabs.chooseTab}
            badges={{ summary: isTeam ? null : summaryBadge(page.facts) }}
            internal={isTeam}
          />
        ) : null
      }
    >
      <Stack.Screen
        options={{
          title: 'Meeting',
          headerRight: () =>
            detail ? (
              <MeetingHeaderButtons
                onShare={recap && (() => setSheet({ kind: 'share' }))}
                onMore={actions.openMenu}
              />
            ) : null,
        }}
      />
      <ScrollToTop when={timesToTop} />
      <TabScroll tab={tabs.view} headHeight={recap && headHeight} />
      <MeetingViews
        view={tabs.view}
        layout={layout}
        rail={
          detail && recap ? (
            <RecapRail
              detail={detail}
              recap={recap}
              followup={page.followup}
              promises={page.promises}
              reminder={page.reminder}
              rewrites={rewrites}
              people={people}
              userZone={userZone}
              today={today}
              onSetNextStep={(person) => setSheet({ kind: 'nextStep', person })}
            />
          ) : null
        }
        transcript={
          detail ? (
            <TranscriptSection
              detail={detail}
              view={tabs.view}
              focus={page.focus}
              timesToTop={timesToTop}
              speakers={speakers}
            />
          ) : null
        }
      >
        {detail && recap ? (
          <RecapSummary
            detail={detail}
            recap={recap}
            speakers={speakers}
            rewrites={rewrites}
            userZone={userZone}
            onAddFeedback={(language) => {
              writeAgainAtTop()
              rewrites.setLanguage(language)
            }}
            onOpenQuote={tabs.openQuote}
          />
        ) : detail ? (
          <MeetingState
            detail={detail}
            isTakingLong={page.isTakingLong}
            speakers={speakers}
            rewrites={rewrites}
            zone={zone}
            today={today}
            refresh={refresh}
          />
        ) : (
          <NoMeeting
            meetingId={meetingId}
            deletion={actions.deletion}
            error={query.error}
            onRetry={() => void query.reload()}
          />
        )}
      </MeetingViews>
      {detail ? (
        // Here, so that it stays open when the recap gets ready under it.
        <PersonSheet
          {...people.picker}
          title={WHO_WAS_THIS_WITH}
          selectedId={null}
          allowNone={false}
        />
      ) : null}
      {detail ? (
        <RecapSheets
          detail={detail}
          userZone={userZone}
          today={today}
          sheet={sheet}
          onClose={() => setSheet(null)}
          onRestored={() => {
            setSheet(null)
            setRestored(true)
          }}
        />
      ) : null}
    </Screen>
  )
}
