import { StyleSheet } from 'react-native'

import { useIdentityMenu } from '@/card/identities/useIdentityMenu'
import { useIdentities } from '@/foundations/account/useIdentities'
import { FormRow } from '@/ui/forms/FormRow'
import { AppText } from '@/ui/text/AppText'
import { useControlMetrics } from '@/ui/theme/controlMetrics'

export type IdentityFieldProps = { identityId: string; onChange: (identityId: string) => void }

export function IdentityField({ identityId, onChange }: IdentityFieldProps) {
  const { identities, active, switchable } = useIdentities()
  const openMenu = useIdentityMenu()
  const { controlText } = useControlMetrics()
  const shown = identities.find((identity) => identity.id === identityId) ?? active
  if (!switchable || !shown) return null
  return (
    <FormRow
      label="Recording as"
      layout="end-wrap"
      chevron={false}
      accessibilityLabel={`Recording as ${shown.label}. Change recording identity`}
      onPress={() => openMenu(shown.id, onChange, 'Record as')}
    >
      <AppText tone="muted" align="right" style={[controlText, styles.name]}>
        {shown.label}
      </AppText>
      <AppText tone="orvo" style={controlText}>
        Change
      </AppText>
    </FormRow>
  )
}

const styles = StyleSheet.create({ name: { flexShrink: 1, minWidth: 0 } })
