import type { OutputLanguages } from '@/foundations/api/accountRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { SettingsGroup, SettingsNote } from '@/ui/settings/SettingsGroup'
import { SettingsHeader } from '@/ui/settings/SettingsHeader'
import { SettingsPage } from '@/ui/settings/SettingsPage'
import { SettingsRow } from '@/ui/settings/SettingsRow'

import {
  LANGUAGE_FIELDS,
  LANGUAGES,
  RECAP_DRAFTS_NOTE,
  useOutputLanguages,
} from './outputLanguages'

export const LanguagesScreen = () => (
  <SettingsPage>
    <SettingsHeader />
    <RecapLanguageSetting />
  </SettingsPage>
)

/** The language of the recaps one reads, and that of the drafts for the other person. */
export function RecapLanguageSetting() {
  const chosen = useOutputLanguages()
  const { state, mutate } = useApiMutation(
    'Recap language',
    (backend, outputLanguage: Partial<OutputLanguages>) => backend.updateMe({ outputLanguage }),
  )
  return (
    <>
      {LANGUAGE_FIELDS.map(({ field, title, hint }) => (
        <SettingsGroup
          key={field}
          title={`${title} — ${hint}`}
          note={field === 'recap' ? RECAP_DRAFTS_NOTE : undefined}
        >
          {LANGUAGES.map(({ value, label }) => (
            <SettingsRow
              key={value}
              label={label}
              selected={chosen[field] === value}
              accessibilityLabel={`${title}: ${label}`}
              onPress={() => {
                if (chosen[field] !== value) void mutate({ [field]: value })
              }}
            />
          ))}
        </SettingsGroup>
      ))}
      {state.status === 'error' ? (
        <SettingsNote tone="bad">{userMessageFor(state.error)}</SettingsNote>
      ) : null}
    </>
  )
}
