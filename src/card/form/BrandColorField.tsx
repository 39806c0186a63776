import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { FormRow } from '@/ui/forms/FormRow'
import { FormTextRow } from '@/ui/forms/FormTextRow'
import { FailureLine } from '@/ui/states/Failure'
import { ActionSlot } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import {
  brandColorFromBox,
  type LogoColors,
  ORVO_BRAND_COLOR,
  suggestionNote,
  textOnBrand,
  websiteHost,
} from './brandColor'
import { Swatch } from './Swatch'
import type { WebsiteColorsState } from './useWebsiteColors'

export type BrandColorFieldProps = {
  /** The colour code exactly as typed. */
  value: string
  onChange: (value: string) => void
  onBlur: () => void
  error: string | null
  editable: boolean
  suggestions: LogoColors
  hasLogo: boolean
  /** The card's website, if it can be read. */
  website: string | null
  websiteColors: WebsiteColorsState
  onFindWebsiteColors: () => void
}

export const PREVIEW_CAPTION = 'Your card page’s button will look like this'

/** The colour of a card: chosen from its logo and website, or typed. */
export function BrandColorField(props: BrandColorFieldProps) {
  const { value, onChange, onBlur, error, editable, website, websiteColors } = props
  const { colors } = useTheme()
  const typed = brandColorFromBox(value)
  const isEmpty = value.trim() === ''
  const preview = typed ?? (isEmpty ? ORVO_BRAND_COLOR : null)
  // What was found on another address says nothing about this one.
  const look =
    website && websiteColors.status !== 'idle' && websiteColors.url === website
      ? websiteColors
      : null
  const isReading = look?.status === 'reading'
  const found = look?.status === 'read' ? { host: websiteHost(look.url), ...look } : null
  const swatches = new Set([
    ...(props.suggestions ?? []),
    ...(found?.colors ?? []),
    ...(typed ? [typed] : []),
  ])

  return (
    <>
      <FormRow label="Brand colour" layout="column">
        <AppText variant="small" tone="muted">
          Your card page and Wallet pass use it in place of Orvo’s colour.
        </AppText>
        <View
          accessibilityRole="radiogroup"
          accessibilityLabel="Brand colour"
          style={styles.swatches}
        >
          <Swatch
            color={ORVO_BRAND_COLOR}
            label="Use Orvo’s colour"
            selected={isEmpty}
            disabled={!editable}
            onPress={() => onChange('')}
          />
          {[...swatches].map((color) => (
            <Swatch
              key={color}
              color={color}
              label={`Use ${color}`}
              selected={typed === color}
              disabled={!editable}
              onPress={() => onChange(color)}
            />
          ))}
        </View>
        <AppText variant="small" tone="muted">
          {suggestionNote(props.suggestions, props.hasLogo, found)}
        </AppText>
        {website && !found ? (
          <ActionSlot>
            <Button
              label={
                isReading
                  ? `Reading ${websiteHost(website)}…`
                  : `Find colours on ${websiteHost(website)}`
              }
              variant="quiet"
              size="small"
              // Beside the label, which says what is taking its time.
              icon={isReading ? <ActivityIndicator size="small" color={colors.inkSoft} /> : 'globe'}
              block={false}
              disabled={!editable || isReading}
              accessibilityState={{ disabled: !editable || isReading, busy: isReading }}
              onPress={props.onFindWebsiteColors}
            />
          </ActionSlot>
        ) : null}
        {look?.status === 'failed' ? <FailureLine>{look.message}</FailureLine> : null}
      </FormRow>
      <FormTextRow
        label="Colour code"
        layout="column"
        placeholder="#2469d9"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        maxLength={12}
        value={value}
        onChangeText={onChange}
        onBlur={onBlur}
        error={error ?? undefined}
        editable={editable}
        after={preview ? <ButtonPreview color={preview} /> : null}
      />
    </>
  )
}

const ButtonPreview = ({ color }: { color: string }) => (
  <View
    accessible
    accessibilityRole="image"
    accessibilityLabel={`${PREVIEW_CAPTION}. A small Save contact button in this colour.`}
    style={styles.preview}
  >
    <View style={[styles.button, { backgroundColor: color }]}>
      <AppText variant="small" style={{ color: textOnBrand(color) }}>
        Save contact
      </AppText>
    </View>
    <AppText variant="caption" tone="muted">
      {PREVIEW_CAPTION}
    </AppText>
  </View>
)

const styles = StyleSheet.create({
  // The rings of the first and last swatch stand in line with the text, not their larger targets.
  swatches: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -spacing.xs },
  preview: { alignItems: 'flex-start', gap: spacing.xs, paddingTop: spacing.xs },
  button: { paddingVertical: spacing.xs, paddingHorizontal: spacing.md, borderRadius: radius.md },
})
