import { useEffect, useEffectEvent } from 'react'
import { StyleSheet, View } from 'react-native'

import { announce } from '@/platform/notices/announce'
import { Button } from '@/ui/controls/Button'
import { useContentColumn } from '@/ui/layout/useContentColumn'
import { useScreenScroll } from '@/ui/screen/Screen'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { CARD_FIELD_LABELS, CARD_FORM_FIELDS, type CardFormField } from '../form/cardForm'
import { reportRuleDrift } from '../form/saveRefusal'
import { logoNoun } from '../logo/logoNoun'
import type { FieldPlaces } from './FieldPlace'
import type { CardEditor } from './useCardEditor'

type SaveFooterProps = { editor: CardEditor; places: FieldPlaces }

/** Stays in sight below the form: the save button, and whatever stands in its way. */
export function SaveFooter({ editor, places }: SaveFooterProps) {
  const { colors } = useTheme()
  const { wide, maximum } = useContentColumn()
  useRefusalHandling(editor, places)
  const { isNew, isStale, isChangingLogo } = editor
  return (
    <View style={[styles.footer, { borderColor: colors.line }]}>
      <View style={[styles.column, wide && { maxWidth: maximum }]}>
        <RefusalBox editor={editor} />
        {isStale ? <Waiting>Saving waits until your card refreshes.</Waiting> : null}
        {isChangingLogo ? (
          <Waiting>{`Saving waits until your ${logoNoun(editor.identity)} is done.`}</Waiting>
        ) : null}
        <Button
          label={isNew ? 'Create card' : 'Save card'}
          variant="primary"
          loading={editor.isSaving}
          disabled={isStale || isChangingLogo || editor.isBlocked}
          onPress={editor.submit}
        />
      </View>
    </View>
  )
}

/** Leads to what stands in the way of a save, and reads out each refusal once. */
function useRefusalHandling(editor: CardEditor, places: FieldPlaces) {
  const { obstacle, refusal, saveError } = editor
  const scroll = useScreenScroll()
  const showField = useEffectEvent((field: CardFormField | null) => {
    const y = field && places.current.get(field)
    if (typeof y !== 'number') return
    scroll?.current?.scrollTo({ y: Math.max(0, y - spacing.lg), animated: true })
  })
  const tellOfRefusal = useEffectEvent(() => {
    if (!refusal) return
    reportRuleDrift(saveError)
    announce(refusal.summary)
    showField(refusal.firstField)
  })
  useEffect(() => {
    if (saveError) tellOfRefusal()
  }, [saveError])
  useEffect(() => {
    if (obstacle) showField(obstacle.field)
  }, [obstacle])
}

function RefusalBox({ editor }: { editor: CardEditor }) {
  const { refusal, isStillRefused } = editor
  if (!refusal) return null
  const refused = CARD_FORM_FIELDS.filter(isStillRefused)
  if (refusal.firstField && refused.length === 0) return null
  const lines = refusal.firstField
    ? refused.map((field) => `${CARD_FIELD_LABELS[field]}: ${refusal.fields[field]}`)
    : refusal.lines
  return (
    <View
      accessible
      accessibilityRole="alert"
      accessibilityLabel={['Your card was not saved.', ...lines].join(' ')}
    >
      <AppText variant="smallStrong" tone="bad" align="center">
        Your card was not saved
      </AppText>
      {lines.map((line) => (
        <AppText key={line} variant="small" tone="bad" align="center">
          {line}
        </AppText>
      ))}
    </View>
  )
}

const Waiting = ({ children }: { children: string }) => (
  <AppText variant="small" tone="muted" align="center">
    {children}
  </AppText>
)

const styles = StyleSheet.create({
  footer: {
    borderTopWidth: StyleSheet.hairlineWidth,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  column: { width: '100%', alignSelf: 'center', gap: spacing.sm },
})
