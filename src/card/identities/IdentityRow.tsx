import { Image } from 'expo-image'
import { StyleSheet, View } from 'react-native'

import type { Identity } from '@/foundations/api/accountRecords'
import { Chip } from '@/ui/controls/Chip'
import { GroupRow } from '@/ui/settings/SettingsRow'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { logoNoun } from '../logo/logoNoun'

type IdentityRowProps = {
  identity: Identity
  isActive: boolean
  disabled: boolean
  onPress: () => void
}

export function IdentityRow({ identity, isActive, disabled, onPress }: IdentityRowProps) {
  const { colors } = useTheme()
  const { label, kind, company, isDefault } = identity
  return (
    <GroupRow
      accessibilityLabel={`Actions for ${label}`}
      disabled={disabled}
      onPress={onPress}
      leading={<IdentityLogo identity={identity} />}
      trailing={
        isDefault || isActive ? (
          <View style={styles.marks}>
            {isDefault ? (
              // The rows lie on the neutral chip's own colour.
              <Chip
                label="Default"
                tone="neutral"
                style={[styles.mark, { backgroundColor: colors.selected }]}
              />
            ) : null}
            {isActive ? (
              <AppText variant="small" tone="brand" accessibilityLabel="Active identity">
                ✓ Active
              </AppText>
            ) : null}
          </View>
        ) : undefined
      }
    >
      <AppText variant="bodyStrong" numberOfLines={1}>
        {label}
      </AppText>
      <AppText variant="small" tone="muted">
        {kind === 'personal' ? 'Personal' : 'Business'}
      </AppText>
      {company ? (
        <AppText variant="small" tone="muted" numberOfLines={1}>
          {company}
        </AppText>
      ) : null}
    </GroupRow>
  )
}

function IdentityLogo({ identity }: { identity: Identity }) {
  const { colors } = useTheme()
  const { label, logoUrl } = identity
  const name = `${label} ${logoNoun(identity)}`
  if (logoUrl) {
    return (
      <Image
        source={{ uri: logoUrl }}
        contentFit="contain"
        cachePolicy="disk"
        accessibilityLabel={name}
        style={styles.logo}
      />
    )
  }
  return (
    <View
      accessibilityRole="image"
      accessibilityLabel={`${name} placeholder`}
      style={[styles.logo, styles.placeholder, { backgroundColor: colors.orvoSoft }]}
    >
      <AppText aria-hidden variant="bodyStrong" tone="orvo">
        {[...label][0]?.toLocaleUpperCase()}
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  marks: { alignItems: 'flex-end', gap: spacing.xs },
  mark: { alignSelf: 'flex-end' },
  logo: { width: 40, height: 40, borderRadius: radius.md },
  placeholder: { alignItems: 'center', justifyContent: 'center' },
})
