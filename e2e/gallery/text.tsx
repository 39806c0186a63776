import { useState } from 'react'

import { Note } from '@/ui/states/Note'
import { AppText, type TextTone } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'
import { type TextVariant, typography } from '@/ui/theme/tokens'

import { GalleryPage, Row, Specimen } from '../galleryPage'

const TONES: TextTone[] = [
  'ink',
  'inkSoft',
  'muted',
  'link',
  'brand',
  'brandText',
  'ok',
  'warn',
  'bad',
]
const PEOPLE = [
  'Ada Lovelace',
  'Grace Hopper',
  'Mary',
  'Alan M Turing',
  'Zoë Ångström',
  'Li Wei',
  '🦊 Fox',
]
const PHOTO =
  'data:image/svg+xml,' +
  encodeURIComponent(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><rect width="40" height="40" fill="#9db8a3"/><circle cx="20" cy="16" r="7" fill="#f4e3d3"/><path d="M6 40c1-11 7-15 14-15s13 4 14 15z" fill="#31473a"/></svg>',
  )

export default function TextPage() {
  const [all, setAll] = useState(false)
  return (
    <GalleryPage title="Text, people and notes">
      <Specimen title="Variants">
        {(Object.keys(typography) as TextVariant[]).map((variant) => (
          <AppText key={variant} variant={variant}>
            {variant === 'display' ? '12:48' : `${variant}: Coffee with Ada on Tuesday`}
          </AppText>
        ))}
      </Specimen>
      <Specimen title="Tones">
        <Row>
          {TONES.map((tone) => (
            <AppText key={tone} tone={tone}>
              {tone}
            </AppText>
          ))}
        </Row>
        <AppText tone="link" onPress={() => setAll(true)}>
          Show more
        </AppText>
        {all ? <AppText variant="small">Everything is shown</AppText> : null}
      </Specimen>
      <Specimen title="Avatars">
        <Row>
          {PEOPLE.map((name) => (
            <Avatar key={name} name={name} />
          ))}
          <Avatar name="Ada Lovelace" photoUrl={PHOTO} />
        </Row>
        <Row>
          {[24, 32, 40, 56, 72].map((size) => (
            <Avatar key={size} name="Grace Hopper" size={size} />
          ))}
        </Row>
      </Specimen>
      <Specimen title="Notes">
        <Note tone="ok" icon="checkmark.circle">
          Saved to your card.
        </Note>
        <Note tone="bad" icon="exclamationmark.triangle.fill">
          The recap could not be written. The recording is safe on this phone, and Orvo tries again
          as soon as you are back online.
        </Note>
        <Note tone="muted" icon="info.circle">
          Only you can see this.
        </Note>
        <Note>Without an icon.</Note>
      </Specimen>
    </GalleryPage>
  )
}
