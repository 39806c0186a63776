import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react'
import { Platform, StyleSheet, type TextInput, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { PressArea } from '@/ui/controls/PressArea'
import { TextBox } from '@/ui/forms/TextBox'
import { Panel } from '@/ui/lists/Panel'
import { FailureNote } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { hitSize, spacing } from '@/ui/theme/tokens'

import { RECAP_FEEDBACK_MAX, WRITE_AGAIN_LINK } from './rewriteWording'
import type { RecapRewrites } from './useRecapRewrites'

const OPENS_FORM = 'Opens a short form to ask Orvo for a new recap, email and WhatsApp draft'

/** Leads to the form: a button, or the `link` that stands quietly under the drafts. */
export function WriteAgain({ link = false, onOpen }: { link?: boolean; onOpen: () => void }) {
  if (!link) {
    return (
      <Button
        label="Write again with feedback"
        icon="arrow.clockwise"
        accessibilityHint={OPENS_FORM}
        onPress={onOpen}
      />
    )
  }
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={WRITE_AGAIN_LINK}
      accessibilityHint={OPENS_FORM}
      onPress={onOpen}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <AppText variant="small" tone="muted">
        {'Not quite right? '}
        <AppText variant="small" tone="orvo" style={styles.underlined}>
          Write again with feedback
        </AppText>
      </AppText>
    </PressArea>
  )
}

/** Asks for a new recap, with a word on what should change. */
export function WriteAgainForm({ rewrites }: { rewrites: RecapRewrites }) {
  const { running, note, openForm, sendForm } = rewrites
  const text = useSyncExternalStore(note.subscribe, note.get, note.get)
  const refusal = rewrites.refusalOf('panel')
  const box = useRef<TextInput>(null)
  // What opened the form has left the page, and a keyboard's focus with it. Not `autoFocus`: a menu
  // that closes with the same press would take the focus back.
  const focusNewForm = useEffectEvent(() => {
    if (rewrites.takesFocus() && Platform.OS === 'web') box.current?.focus()
  })
  useEffect(() => focusNewForm(), [])
  return (
    <Panel label="Write this recap again" style={styles.form}>
      <AppText variant="small" tone="muted">
        Orvo writes the recap, the email and the WhatsApp draft again from the transcript, using
        your note if you add one.
      </AppText>
      <TextBox
        ref={box}
        value={text}
        onChangeText={note.set}
        placeholder="What should change? (optional)"
        accessibilityLabel="What should change? (optional)"
        multiline
        maxLength={RECAP_FEEDBACK_MAX}
        editable={!running}
        style={styles.note}
      />
      {refusal ? <FailureNote>{`Could not write it again. ${refusal}`}</FailureNote> : null}
      <View style={styles.buttons}>
        <Button
          label="Write it again"
          variant="primary"
          block={false}
          loading={running}
          onPress={sendForm}
        />
        <Button
          label="Cancel"
          variant="ghost"
          block={false}
          disabled={running}
          dataSet={{ orvoOpenedBy: WRITE_AGAIN_LINK }}
          onPress={() => {
            openForm(null)
            note.set('')
          }}
        />
      </View>
    </Panel>
  )
}

const styles = StyleSheet.create({
  link: { minHeight: hitSize, justifyContent: 'center', alignSelf: 'flex-start' },
  pressed: { opacity: 0.6 },
  underlined: { textDecorationLine: 'underline' },
  form: { gap: spacing.md },
  note: { minHeight: 2 * hitSize },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
})
