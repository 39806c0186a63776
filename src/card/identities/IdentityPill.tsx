import { Image } from 'expo-image'
import { StyleSheet, View } from 'react-native'

import { useIdentities } from '@/foundations/account/useIdentities'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { PressArea } from '@/ui/controls/PressArea'
import { HeaderStart } from '@/ui/navigation/header/HeaderStart'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { logoNoun } from '../logo/logoNoun'
import { useIdentityMenu } from './useIdentityMenu'

export const renderIdentityPill = () => <IdentityPill />

/** Says whose card is shown and leads to the others; nothing for people with one identity. */
export function IdentityPill() {
  const { colors } = useTheme()
  const { active, switchable } = useIdentities()
  const openMenu = useIdentityMenu()
  const change = useApiMutation('setActiveIdentity', (api, identityId: string) =>
    api.setActiveIdentity(identityId),
  )
  if (!switchable || !active) return null
  const isChanging = change.state.status === 'running'
  return (
    <HeaderStart>
      <View style={styles.place}>
        <PressArea
          accessibilityRole="button"
          accessibilityLabel={`Switch identity, ${active.label}`}
          accessibilityState={{ disabled: isChanging }}
          disabled={isChanging}
          onPress={() => openMenu(active.id, (identityId) => void change.mutate(identityId))}
          style={styles.pill}
        >
          {active.logoUrl ? (
            <Image
              source={active.logoUrl}
              cachePolicy="disk"
              contentFit="contain"
              accessible
              accessibilityLabel={`${active.label} ${logoNoun(active)}`}
              style={styles.logo}
            />
          ) : null}
          <AppText variant="bodyStrong" tone="orvo" numberOfLines={1} style={styles.label}>
            {active.label}
          </AppText>
          <Icon name="chevron.down" size={13} color={colors.orvo} />
        </PressArea>
        {change.state.error ? (
          <AppText
            variant="caption"
            tone="bad"
            accessibilityRole="alert"
            style={[styles.failure, { backgroundColor: colors.badSoft }]}
          >
            {userMessageFor(change.state.error)}
          </AppText>
        ) : null}
      </View>
    </HeaderStart>
  )
}

const styles = StyleSheet.create({
  place: { maxWidth: 160 },
  pill: { flexDirection: 'row', alignItems: 'center', minHeight: hitSize, gap: spacing.xs },
  logo: { width: 22, height: 22, borderRadius: 4 },
  label: { flexShrink: 1 },
  // A phone's header keeps its height, so this hangs over the page below.
  failure: {
    position: 'absolute',
    top: hitSize,
    width: 240,
    paddingVertical: spacing.xs,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.sm,
  },
})
