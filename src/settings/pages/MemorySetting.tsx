import { useRouter } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import { useMe } from '@/foundations/account/useMe'
import { aiProcessingOf } from '@/foundations/consent/disclosures'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useMemorySettings } from '@/people/facts/factQueries'
import { learningLine } from '@/people/facts/factWording'
import { Toggle } from '@/ui/controls/Toggle'
import { SettingsBlock, SettingsGroup } from '@/ui/settings/SettingsGroup'
import { SettingsRow } from '@/ui/settings/SettingsRow'
import { FailureNote } from '@/ui/states/Failure'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { FORGET_ROW, MEMORY_WORDING } from './memoryWording'

export const useMemoryAvailable = (): boolean => useMemorySettings().data?.available === true

/** Turns relationship memory on and off. It rests on AI processing, so it is off without that. */
export function MemorySetting() {
  const router = useRouter()
  const memory = useMemorySettings()
  const me = useMe()
  const change = useApiMutation('setMemory', (backend, enabled: boolean) =>
    backend.setMemory(enabled),
  )
  const settings = memory.data
  const aiAllowed = me.data ? aiProcessingOf(me.data)?.allowed : undefined
  if (settings && !settings.available) return null
  return (
    <View style={styles.column}>
      <SettingsGroup>
        <SettingsRow
          label="Relationship memory"
          hint={aiAllowed === false ? MEMORY_WORDING.hintWithoutAi : MEMORY_WORDING.hint}
          control={
            <Toggle
              accessibilityLabel="Relationship memory"
              value={aiAllowed !== false && settings?.enabled === true}
              disabled={!settings || !aiAllowed || change.state.status === 'running'}
              onValueChange={(enabled) => void change.mutate(enabled)}
            />
          }
        />
        {settings?.learning && aiAllowed ? (
          <SettingsBlock>
            <AppText variant="small" tone="muted" accessibilityLiveRegion="polite">
              {learningLine(settings.learning)}
            </AppText>
          </SettingsBlock>
        ) : null}
        <SettingsRow
          label={FORGET_ROW}
          chevron
          accessibilityLabel={FORGET_ROW}
          onPress={() => router.push('/settings/memory')}
        />
      </SettingsGroup>
      {memory.status === 'error' ? (
        <FailureNote>{`Could not load this setting. ${userMessageFor(memory.error)}`}</FailureNote>
      ) : null}
      {aiAllowed && settings?.enabled && !settings.consentCovers ? (
        <Note tone="muted" icon="info.circle">
          {MEMORY_WORDING.waitsForPermission}
        </Note>
      ) : null}
      {change.state.status === 'error' ? (
        <FailureNote>
          {`Could not change this setting. ${userMessageFor(change.state.error)}`}
        </FailureNote>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({ column: { gap: spacing.sm } })
