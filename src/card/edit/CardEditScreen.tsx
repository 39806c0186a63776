import { Stack } from 'expo-router'
import { useRef } from 'react'
import { StyleSheet } from 'react-native'

import type { Identity } from '@/foundations/api/accountRecords'
import { Button } from '@/ui/controls/Button'
import { PressArea } from '@/ui/controls/PressArea'
import { WebForm } from '@/ui/forms/WebForm'
import { HeaderStart } from '@/ui/navigation/header/HeaderStart'
import { Screen } from '@/ui/screen/Screen'
import { SessionKeyboard } from '@/ui/screen/SessionKeyboard'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { ActionSlot } from '@/ui/states/Section'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { AppText } from '@/ui/text/AppText'
import { hitSize } from '@/ui/theme/tokens'

import { ActiveIdentity, CARD_LOAD_FAILED, CARD_LOADING } from '../ActiveIdentity'
import { CARD_PURPOSE } from '../page/cardTexts'
import { CardFields } from './CardFields'
import type { FieldPlaces } from './FieldPlace'
import { LogoRow } from './LogoRow'
import { SaveFooter } from './SaveFooter'
import { type CardEditor, useCardEditor } from './useCardEditor'

export const CardEditScreen = () => (
  <ActiveIdentity>
    {(identity) => <IdentityCardEditScreen key={identity.id} identity={identity} />}
  </ActiveIdentity>
)

function IdentityCardEditScreen({ identity }: { identity: Identity }) {
  const editor = useCardEditor(identity)
  const { query, isLoaded, isNew } = editor
  return (
    <>
      <Stack.Screen
        options={{
          title: !isLoaded ? 'Your card' : isNew ? 'Set up your card' : 'Edit card',
          headerBackVisible: false,
          headerLeft: () => <CancelButton disabled={editor.isSaving} onPress={editor.cancel} />,
          // A swipe leaves before anybody can be asked.
          gestureEnabled: !editor.isChanged && !editor.isSaving,
        }}
      />
      {isLoaded ? (
        <LoadedEditor editor={editor} />
      ) : (
        <Screen>
          {query.status === 'error' ? (
            <ErrorView
              title={CARD_LOAD_FAILED}
              error={query.error}
              onRetry={() => void query.reload()}
            />
          ) : (
            <LoadingView label={CARD_LOADING} />
          )}
        </Screen>
      )}
    </>
  )
}

function LoadedEditor({ editor }: { editor: CardEditor }) {
  const places: FieldPlaces = useRef(new Map())
  return (
    <SessionKeyboard>
      <WebForm onSubmit={editor.submit}>
        <Screen footer={<SaveFooter editor={editor} places={places} />}>
          {editor.isStale ? (
            <StaleNotice error={editor.query.error}>
              {/* Saving waits for it, and to leave and come back would lose what was typed. */}
              <ActionSlot>
                <Button
                  label="Try again"
                  variant="ghost"
                  size="small"
                  block={false}
                  onPress={() => void editor.query.reload()}
                />
              </ActionSlot>
            </StaleNotice>
          ) : null}
          {editor.isNew ? <AppText tone="inkSoft">{CARD_PURPOSE}</AppText> : null}
          <LogoRow editor={editor} />
          <CardFields editor={editor} places={places} />
        </Screen>
      </WebForm>
    </SessionKeyboard>
  )
}

const CancelButton = ({ disabled, onPress }: { disabled: boolean; onPress: () => void }) => (
  <HeaderStart>
    <PressArea
      accessibilityRole="button"
      accessibilityLabel="Cancel"
      accessibilityState={{ disabled }}
      hitSlop={8}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.cancel, { opacity: disabled ? 0.4 : pressed ? 0.6 : 1 }]}
    >
      <AppText variant="bodyStrong" tone="brand">
        Cancel
      </AppText>
    </PressArea>
  </HeaderStart>
)

const styles = StyleSheet.create({
  cancel: { minWidth: hitSize, minHeight: hitSize, justifyContent: 'center' },
})
