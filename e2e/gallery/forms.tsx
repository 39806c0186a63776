import { useState } from 'react'

import { Chip } from '@/ui/controls/Chip'
import { Segmented } from '@/ui/controls/Segmented'
import { FormGroup } from '@/ui/forms/FormGroup'
import { FormRow } from '@/ui/forms/FormRow'
import { FormTextRow } from '@/ui/forms/FormTextRow'
import { TextBox } from '@/ui/forms/TextBox'
import { TextField } from '@/ui/forms/TextField'
import { AppText } from '@/ui/text/AppText'
import { useControlMetrics } from '@/ui/theme/controlMetrics'

import { GalleryPage, Specimen } from '../galleryPage'

const LENGTHS = [
  { value: 'short', label: 'Short' },
  { value: 'long', label: 'Long' },
]

export default function FormsPage() {
  const [name, setName] = useState('Ada Lovelace')
  const [length, setLength] = useState('short')
  const recapLength = (
    <Segmented
      accessibilityLabel="Recap length"
      options={LENGTHS}
      value={length}
      onChange={setLength}
    />
  )
  return (
    <GalleryPage title="Forms">
      <Specimen title="Rows">
        <FormGroup>
          <FormRow label="Language">
            <Value>English</Value>
          </FormRow>
          <FormRow label="Time zone" onPress={() => {}} accessibilityHint="Opens the list of zones">
            <Value>Amsterdam</Value>
          </FormRow>
          <FormRow label="Calendars" onPress={() => {}} hint="Orvo reads titles and guests only." />
          <FormRow label="Not available" onPress={() => {}} disabled />
          <FormRow label="Recap length" layout="wrap">
            {recapLength}
          </FormRow>
          <FormRow
            label="Mac in the study, the one by the window"
            layout="end-wrap"
            onPress={() => {}}
          >
            <Chip label="Last seen on Tuesday" tone="neutral" />
          </FormRow>
          <FormRow label="Recap length" layout="column" hint="Applies to new recordings.">
            {recapLength}
          </FormRow>
        </FormGroup>
      </Specimen>
      <Specimen title="Text rows">
        <FormGroup>
          <FormTextRow label="Name" value={name} onChangeText={setName} />
          <FormTextRow
            label="Website"
            prefix="https://"
            defaultValue="orvo.example"
            hint="Shown on your card."
          />
          <FormTextRow
            label="Email"
            defaultValue="ada@"
            error="This is not a whole email address."
            hint="Unseen"
          />
          <FormTextRow label="Role" placeholder="What you do" layout="above" />
          <FormTextRow
            label="About"
            layout="column"
            multiline
            defaultValue={'First line\nSecond line\nThird line\nFourth line'}
          />
          <FormTextRow label="Account" defaultValue="ada@orvo.example" editable={false} />
        </FormGroup>
      </Specimen>
      <Specimen title="Boxes and fields">
        <TextBox accessibilityLabel="Small box" size="sm" placeholder="Small" />
        <TextBox accessibilityLabel="Large box" size="lg" placeholder="Large" />
        <TextField
          label="Next step"
          placeholder="Send the slides"
          hint="One thing, in your own words."
        />
        <TextField
          label="Card address"
          prefix="orvo.example/"
          defaultValue="ada"
          error="Someone has this address already."
        />
        <TextField label="Locked" prefix="https://" defaultValue="ada.example" editable={false} />
      </Specimen>
    </GalleryPage>
  )
}

function Value({ children }: { children: string }) {
  return (
    <AppText tone="muted" style={useControlMetrics().controlText}>
      {children}
    </AppText>
  )
}
