import { useState } from 'react'

import type { PersonDetail } from '@/foundations/api/meetingRecords'
import { reminderChip } from '@/foundations/words/chips'
import { personHeadline } from '@/foundations/words/peopleWords'
import { keepInTouchValue } from '@/foundations/words/rhythmWords'
import { WhatIKnow } from '@/people/facts/WhatIKnow'
import { KeepWarmButton } from '@/people/keepWarm/KeepWarmButton'
import { KeepWarmHost } from '@/people/keepWarm/KeepWarmHost'
import { useRecordingStore } from '@/recording/store/recordingStore'
import { DeviceZoneNote } from '@/ui/controls/DeviceZoneNote'
import { useDeleteFlow } from '@/ui/deletion/useDeleteFlow'
import { contactActions } from '@/ui/handoff/contactActions'
import { openContactAction } from '@/ui/handoff/openContactAction'
import { meetingLayoutFor } from '@/ui/layout/contentColumn'
import { useContentColumn } from '@/ui/layout/useContentColumn'
import { Screen } from '@/ui/screen/Screen'
import { EmptyView } from '@/ui/states/EmptyView'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { ActionSlot, DocSection } from '@/ui/states/Section'
import { StaleNotice } from '@/ui/states/StaleNotice'

import { PersonBriefSection } from '../brief/PersonBriefSection'
import { usePageBrief } from '../brief/usePageBrief'
import { HabitsError, openRhythmChoices, PriorityStar, usePersonHabits } from '../details/habits'
import { PersonAvatar } from '../details/PersonAvatar'
import { PersonDetails } from '../details/PersonDetails'
import { HEAD_AVATAR, PersonHead, PersonToolbar } from '../details/PersonHead'
import { deletePersonEverywhere } from '../list/deletePersonEverywhere'
import { BesideRail } from './BesideRail'
import { PersonActivity } from './PersonActivity'
import { PersonMeetings } from './PersonMeetings'
import { PersonPromisesSection } from './PersonPromisesSection'
import { PersonRecordControls } from './PersonRecordControls'
import { usePersonHeader } from './usePersonHeader'
import { type PersonRecords, usePersonRecords } from './usePersonRecords'

export const PersonScreen = ({ personId }: { personId: string }) =>
  personId ? (
    <Person key={personId} personId={personId} />
  ) : (
    <EmptyView title="Person not found" body="Go back to People and pick someone." />
  )

function Person({ personId }: { personId: string }) {
  const records = usePersonRecords(personId)
  const recordings = useRecordingStore()
  const deletion = useDeleteFlow({
    record: { kind: 'person', id: personId },
    label: 'deletePerson',
    failureTitle: 'Could not delete this person',
    run: (api) => deletePersonEverywhere(api, recordings, personId),
  })
  const isLeaving = deletion.phase !== 'idle'
  const { person, failure, isReady, refreshing, refresh, retry } = records
  const isShown = !isLeaving && !failure && isReady
  usePersonHeader(isShown ? person : null, deletion.start)

  // First of all, because a person who has just been deleted can no longer be loaded either.
  if (isLeaving) {
    return <LoadingView label={deletion.phase === 'deleted' ? 'Deleted' : 'Deleting…'} />
  }
  if (isShown && person) return <PersonPage person={person} records={records} />
  return (
    <Screen refreshing={refreshing} onRefresh={refresh}>
      {failure ? (
        <ErrorView title="Could not load this person" error={failure} onRetry={retry} />
      ) : (
        <LoadingView label="Loading" />
      )}
    </Screen>
  )
}

type PersonPageProps = { person: PersonDetail; records: PersonRecords }

function PersonPage({ person, records }: PersonPageProps) {
  const { userZone, now, photo, nextReminder, meetings, timeline } = records
  const { id, displayName } = person
  const { zone } = userZone
  const about = { personId: id, zone, now }
  const habits = usePersonHabits(id)
  const change = (patch: Parameters<typeof habits.mutate>[0]) => void habits.mutate(patch)
  const brief = usePageBrief(id)
  const isQuiet = useWentQuiet(person, now)
  const layout = meetingLayoutFor(useContentColumn())
  const chip = nextReminder && reminderChip(nextReminder.dueAt, zone, now)

  const details = (
    <DocSection label="Details" measure={false}>
      <PersonDetails
        person={person}
        zone={zone}
        now={now}
        briefLastMetAt={brief?.lastMeeting?.at}
        onContact={(action) => void openContactAction(action)}
        keepInTouch={{
          value: keepInTouchValue(person, zone, now),
          onPress: () => openRhythmChoices(person, change),
        }}
      />
      {isQuiet ? (
        <ActionSlot quiet={false}>
          <KeepWarmButton person={person} />
        </ActionSlot>
      ) : null}
    </DocSection>
  )
  return (
    <KeepWarmHost quietIds={isQuiet ? [id] : []}>
      <Screen
        refreshing={records.refreshing}
        onRefresh={records.refresh}
        maxWidth={layout.beside ? layout.maxWidth : undefined}
      >
        {records.staleError ? <StaleNotice error={records.staleError} /> : null}
        <DeviceZoneNote userZone={userZone} />
        <PersonHead
          avatar={
            <PersonAvatar personId={id} name={displayName} photo={photo} size={HEAD_AVATAR} />
          }
          name={displayName}
          star={
            <PriorityStar
              person={person}
              busy={habits.state.status === 'running'}
              onChange={change}
            />
          }
          meta={personHeadline(person)}
          reminder={chip && { ...chip, label: `Reminder ${chip.label}` }}
          toolbar={
            <PersonToolbar
              actions={contactActions(person)}
              onContact={(action) => void openContactAction(action)}
              record={<PersonRecordControls person={person} />}
            />
          }
        />
        {habits.state.status === 'error' ? <HabitsError error={habits.state.error} /> : null}
        <BesideRail layout={layout} rail={details}>
          <PersonBriefSection brief={brief} nextStep={nextReminder} {...about} />
          {layout.beside ? null : details}
          <WhatIKnow {...about} />
          <PersonPromisesSection personName={displayName} {...about} />
          <PersonMeetings meetings={meetings} zone={zone} now={now} />
          <PersonActivity timeline={timeline} zone={zone} now={now} />
        </BesideRail>
      </Screen>
    </KeepWarmHost>
  )
}

/** Once true it stays: writing to the person moves the date, and must not take the note away. */
function useWentQuiet({ rhythmDays, rhythmDueAt }: PersonDetail, now: Date): boolean {
  const [wentQuiet, setWentQuiet] = useState(false)
  const isQuiet = Boolean(rhythmDays && rhythmDueAt && Date.parse(rhythmDueAt) <= now.getTime())
  if (isQuiet && !wentQuiet) setWentQuiet(true)
  return wentQuiet || isQuiet
}
