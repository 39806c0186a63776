import { useEffect, useEffectEvent } from 'react'
import { StyleSheet, View } from 'react-native'

import { announce } from '@/platform/announce'
import { Button } from '@/ui/controls/Button'
import { useContentColumn } from '@/ui/layout/useContentColumn'
import { useScreenScroll } from '@/ui/screen/Screen'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { CARD_FIELD_LABELS, CARD_FORM_FIELDS } from '../form/cardForm'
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

/** Each refusal is read out once and leads to the first field that it names. */
function useRefusalHandling({ refusal, saveError }: CardEditor, places: FieldPlaces) {
  const scroll = useScreenScroll()
  const handle = useEffectEvent(() => {
    if (!refusal) return
    reportRuleDrift(saveError)
    announce(refusal.summary)
    const y = refusal.firstField && places.current.get(refusal.firstField)
    if (typeof y === 'number') {
      scroll?.current?.scrollTo({ y: Math.max(0, y - spacing.lg), animated: true })
    }
  })
  useEffect(() => {
    if (saveError) handle()
  }, [saveError])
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
