import { StyleSheet, View } from 'react-native'

import { Toggle } from '@/ui/controls/Toggle'
import { FormRow } from '@/ui/forms/FormRow'
import { FormTextRow } from '@/ui/forms/FormTextRow'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { BrandColorField } from '../form/BrandColorField'
import { CARD_FIELD_LABELS } from '../form/cardForm'
import { useLogoColors } from '../form/useLogoColors'
import { useWebsiteColors } from '../form/useWebsiteColors'
import { cardWebsite } from './cardWebsite'
import { FieldPlace, type FieldPlaces } from './FieldPlace'
import { type CardTextField, FIELD_INPUTS, fieldHelp, handleProblem } from './fieldRules'
import type { CardEditor } from './useCardEditor'

type FieldsProps = { editor: CardEditor; places: FieldPlaces }

export function CardFields(fields: FieldsProps) {
  const text = (field: CardTextField) => <CardTextRow key={field} field={field} {...fields} />
  return (
    <>
      {(['displayName', 'callName', 'handle', 'headline', 'company', 'role'] as const).map(text)}
      <Heading>Contact</Heading>
      {(['email', 'phone', 'whatsapp'] as const).map(text)}
      <Heading>Links</Heading>
      {(['linkedinUrl', 'websiteUrl'] as const).map(text)}
      <BrandColorRow {...fields} />
      <PublicPageSwitch editor={fields.editor} />
    </>
  )
}

const Heading = ({ children }: { children: string }) => (
  <AppText variant="section" accessibilityRole="header" style={styles.heading}>
    {children}
  </AppText>
)

function CardTextRow({ field, editor, places }: FieldsProps & { field: CardTextField }) {
  const { form } = editor
  return (
    <FieldPlace field={field} places={places}>
      <FormTextRow
        label={CARD_FIELD_LABELS[field]}
        layout="column"
        {...FIELD_INPUTS[field]}
        {...fieldHelp(field, form)}
        value={form[field]}
        onChangeText={(typed) => editor.type(field, typed)}
        onBlur={() => editor.touch(field)}
        error={editor.errorFor(field) ?? (field === 'handle' ? handleProblem(form) : undefined)}
        editable={!editor.isSaving}
      />
    </FieldPlace>
  )
}

function BrandColorRow({ editor, places }: FieldsProps) {
  const { identity, form } = editor
  const website = cardWebsite(form)
  const websiteColors = useWebsiteColors()
  return (
    <FieldPlace field="brandColor" places={places}>
      <BrandColorField
        value={form.brandColor}
        onChange={(color) => editor.edit('brandColor', color)}
        onBlur={() => editor.touch('brandColor')}
        error={editor.errorFor('brandColor') ?? null}
        editable={!editor.isSaving}
        suggestions={useLogoColors(identity)}
        hasLogo={identity.logoUrl !== null}
        website={website}
        websiteColors={websiteColors.state}
        onFindWebsiteColors={() => {
          if (website) websiteColors.find(website)
        }}
      />
    </FieldPlace>
  )
}

const PublicPageSwitch = ({ editor }: { editor: CardEditor }) => (
  <FormRow label="Card page" layout="column">
    <View style={styles.switch}>
      <AppText variant="small" tone="muted" style={styles.note}>
        {editor.form.isPublished
          ? 'Anyone with your link or QR code can see your card.'
          : 'Your card page stays off until you publish it.'}
      </AppText>
      <Toggle
        accessibilityLabel="Card page"
        value={editor.form.isPublished}
        disabled={editor.isSaving}
        onValueChange={(isPublished) => editor.edit('isPublished', isPublished)}
      />
    </View>
  </FormRow>
)

const styles = StyleSheet.create({
  heading: { marginTop: spacing.lg },
  switch: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  note: { flex: 1 },
})
