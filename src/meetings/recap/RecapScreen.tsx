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
import { FinishedRecap } from './layout/FinishedRecap'
import { RecapTabBar } from './layout/RecapTabBar'
import { summaryBadge } from './layout/summaryBadge'
import { ScrollToTop, TabScroll } from './layout/tabScroll'
import { MeetingHead } from './MeetingHead'
import { MeetingHeaderButtons } from './MeetingHeaderButtons'
import { type OpenSheet, RecapSheets } from './RecapSheets'
import { MeetingState } from './states/MeetingState'
import { useMeetingActions } from './useMeetingActions'
import { useRecapPage } from './useRecapPage'

/** What the recap's address says, as texts. */
export type RecapScreenProps = {
  meetingId: string
  /** The transcript opens on this line. */
  line?: string
  /** The learned fact whose quote stands out on that line. */
  fact?: string
  /** "limit" when the recording stopped at its maximum length. */
  stopped?: string
  tab?: string
}

/** All that the page remembers belongs to one meeting. */
export function RecapScreen(address: RecapScreenProps) {
  return <MeetingPage key={address.meetingId} {...address} />
}

function MeetingPage(address: RecapScreenProps) {
  const page = useRecapPage(address)
  const [sheet, setSheet] = useState<OpenSheet | null>(null)
  const [isRestored, setRestored] = useState(false)
  const [timesToTop, setTimesToTop] = useState(0)
  const [headHeight, setHeadHeight] = useState<number | null>(null)
  const layout = meetingLayoutFor(useContentColumn())

  function writeAgainAtTop() {
    page.rewrites.openForm('top')
    setTimesToTop((times) => times + 1)
  }
  const actions = useMeetingActions(page, {
    writeAgain: writeAgainAtTop,
    showVersions() {
      setRestored(false)
      setSheet({ kind: 'versions' })
    },
  })
  const detail = actions.deletion === 'idle' ? page.detail : null
  const recap = detail && page.recap
  // What opened over a recap must not come back by itself with the next one.
  if (!recap && (sheet?.kind === 'share' || sheet?.kind === 'versions')) setSheet(null)

  return (
    <Screen
      scrollEvents
      refreshing={page.query.refreshing}
      onRefresh={page.refresh}
      contentStyle={{ gap: spacing.xl }}
      maxWidth={layout.beside ? layout.maxWidth : undefined}
      footer={<PlaybackDock meetingId={page.meetingId} />}
      head={
        detail ? (
          <View onLayout={({ nativeEvent }) => setHeadHeight(nativeEvent.layout.height)}>
            <MeetingHead
              page={page}
              detail={detail}
              stopped={address.stopped}
              actions={actions}
              isRestored={isRestored}
            />
          </View>
        ) : null
      }
      sticky={
        recap ? (
          <RecapTabBar
            current={page.tabs.tab}
            onChange={page.tabs.chooseTab}
            badges={{ summary: summaryBadge(page) }}
            internal={!page.conversation}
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
      {detail && recap ? (
        <>
          <TabScroll tab={page.tabs.view} headHeight={headHeight} />
          <FinishedRecap
            page={page}
            detail={detail}
            recap={recap}
            layout={layout}
            onAddFeedback={(language) => {
              writeAgainAtTop()
              page.rewrites.setLanguage(language)
            }}
            onSetNextStep={(person) => setSheet({ kind: 'nextStep', person })}
          />
        </>
      ) : (
        <MeetingState page={page} deletion={actions.deletion} />
      )}
      {detail ? (
        // Here, so that it stays open when the recap gets ready under it.
        <PersonSheet
          {...page.people.picker}
          title={WHO_WAS_THIS_WITH}
          selectedId={null}
          allowNone={false}
        />
      ) : null}
      {detail ? (
        <RecapSheets
          page={page}
          detail={detail}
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
