import { Segmented } from '@/ui/controls/Segmented'
import { SettingsBlock } from '@/ui/settings/SettingsGroup'
import { setAppearancePreference, useAppearancePreference } from '@/ui/theme/appearance'

const OPTIONS = [
  { value: 'light', label: 'Light' },
  { value: 'dark', label: 'Dark' },
  { value: 'system', label: 'System' },
] as const

export const AppearanceSetting = () => (
  <SettingsBlock grouped={false}>
    <Segmented
      accessibilityLabel="Appearance"
      options={OPTIONS}
      value={useAppearancePreference()}
      onChange={setAppearancePreference}
    />
  </SettingsBlock>
)
