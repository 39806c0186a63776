import { Button } from '@/ui/controls/Button'
import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'
import { EmptyView } from '@/ui/states/EmptyView'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { Notice } from '@/ui/states/Notice'
import { ActionSlot, CountedSection, DocSection } from '@/ui/states/Section'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { AppText } from '@/ui/text/AppText'

import { GalleryPage, Specimen } from '../galleryPage'

const TEXT =
  'We agreed on the garden plan. Mara draws the beds before Friday, and the neighbours hear of it at the next meeting.'

export default function StatesPage() {
  return (
    <GalleryPage title="States">
      <Specimen title="Loading">
        <LoadingView />
        <LoadingView label="Loading your meetings" />
      </Specimen>
      <Specimen title="Failed">
        <ErrorView
          error={new Error('a test')}
          title="Could not load this person"
          onRetry={() => {}}
        />
        <ErrorView error={new Error('a test')} />
      </Specimen>
      <Specimen title="Empty">
        <EmptyView
          title="No meetings yet"
          body="Record a conversation and its recap appears here."
          action={<Button label="Record" variant="primary" icon="mic.fill" block={false} />}
        />
        <EmptyView title="No results" />
      </Specimen>
      <Specimen title="Stale">
        <StaleNotice error={new Error('a test')} />
        <StaleNotice title="Reminders are off">
          <AppText variant="small">Switch them on in the settings of this phone.</AppText>
        </StaleNotice>
      </Specimen>
      <Specimen title="Notices">
        <Notice
          icon="bell"
          title="Reminders are off"
          clearRecord
          actions={
            <>
              <Button label="Switch them on" size="small" block={false} />
              <Button label="Not now" variant="quiet" size="small" block={false} />
            </>
          }
        >
          <AppText variant="small" tone="muted">
            This phone does not let Orvo remind you of what you promised.
          </AppText>
        </Notice>
        <Notice icon="laptopcomputer" title="Your Mac is signed in" />
      </Specimen>
      <Specimen title="Sections">
        <DocSection
          label="Follow-up"
          dot
          spoken="not sent yet"
          tools={
            <HeaderIconButton icon="doc.on.doc" accessibilityLabel="Copy" onPress={() => {}} />
          }
        >
          <AppText>{TEXT}</AppText>
          <ActionSlot>
            <Button label="Write a reply" variant="ghost" size="small" block={false} />
          </ActionSlot>
        </DocSection>
        <DocSection label="Promises" count={128}>
          <AppText>{TEXT}</AppText>
        </DocSection>
        <CountedSection label="Meetings" count={0}>
          <AppText tone="muted">None so far.</AppText>
        </CountedSection>
        <CountedSection label="Details" count={null}>
          <AppText tone="muted">Still counting.</AppText>
        </CountedSection>
      </Specimen>
    </GalleryPage>
  )
}
