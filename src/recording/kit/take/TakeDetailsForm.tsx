import { View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { PersonPicker } from '@/people/picker/PersonPicker'
import { FormGroup } from '@/ui/forms/FormGroup'
import { FailureLine } from '@/ui/states/Failure'

import type { RecordingSession } from '../../recorder/useRecordingSession'
import { ConsentRow } from '../ConsentRow'
import { ContextField } from '../ContextField'
import { IdentityField } from '../IdentityField'
import { MeetingKindChoice } from '../MeetingKindChoice'
import type { TakeDetails } from './useTakeDetails'

export type TakeDetailsFormProps = {
  session: Pick<RecordingSession, 'details' | 'setDetails'>
  take: TakeDetails
  contextPlaceholder?: string
  /** Someone else is being recorded. */
  asksConsent?: boolean
}

/** What the conversation is. It can be filled in before and during the take. */
export function TakeDetailsForm({
  session: { details, setDetails },
  take,
  contextPlaceholder,
  asksConsent = false,
}: TakeDetailsFormProps) {
  return (
    <FormGroup>
      {take.identityId ? (
        <IdentityField identityId={take.identityId} onChange={take.setIdentityId} />
      ) : null}
      <View>
        <PersonPicker person={take.person} loading={take.loading} onChange={take.choose} />
        {take.loadError ? (
          <FailureLine>
            {`Could not load this person. ${userMessageFor(take.loadError)} Choose again above.`}
          </FailureLine>
        ) : null}
      </View>
      <MeetingKindChoice value={details.kind} onChange={(kind) => setDetails({ kind })} />
      <ContextField
        context={details.context}
        placeholder={contextPlaceholder}
        onChangeContext={(context) => setDetails({ context })}
      />
      {asksConsent ? (
        <ConsentRow
          personName={take.person?.name ?? null}
          value={details.consentConfirmed}
          onChange={(consentConfirmed) => setDetails({ consentConfirmed })}
        />
      ) : null}
    </FormGroup>
  )
}
