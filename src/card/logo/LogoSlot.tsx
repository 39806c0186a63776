import { Image } from 'expo-image'
import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { PressArea } from '@/ui/controls/PressArea'
import { useReduceMotion } from '@/ui/controls/useReduceMotion'
import { FailureLine } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { hitSize, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { LogoNoun } from './logoNoun'

/** The logo that a slot shows, and what pressing it does. */
export type LogoSlotValue = {
  /** The still picture; without one there is no logo, whatever moves. */
  url: string | null
  animatedUrl: string | null
  noun: LogoNoun
  /** This logo is being changed. */
  busy: boolean
  /** No change can be taken now. */
  disabled?: boolean
  onPress: () => void
}

const TILE = 52

/** Shows an identity's logo and lets it be changed. Quiet, it stands back on a card's face. */
export function LogoSlot({ logo, quiet = false }: { logo: LogoSlotValue; quiet?: boolean }) {
  const { colors } = useTheme()
  const reduceMotion = useReduceMotion('card')
  const { busy, disabled = false, noun } = logo
  const picture = logo.url && logo.animatedUrl && !reduceMotion ? logo.animatedUrl : logo.url
  const add = `Add ${noun}`
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={picture ? `Change ${noun}` : add}
      accessibilityState={{ busy, disabled: busy || disabled }}
      disabled={busy || disabled}
      onPress={logo.onPress}
      style={({ pressed }) => [styles.slot, { opacity: disabled ? 0.4 : pressed ? 0.6 : 1 }]}
    >
      <View
        style={[
          styles.tile,
          !picture && quiet && [styles.circle, { borderColor: colors.line }],
          !picture && !quiet && [styles.dashed, { borderColor: colors.orvo }],
          !picture && { backgroundColor: quiet ? colors.panel : colors.orvoSoft },
        ]}
      >
        {picture ? (
          <Image
            source={picture}
            cachePolicy="disk"
            contentFit="contain"
            accessibilityIgnoresInvertColors
            style={styles.picture}
          />
        ) : (
          <Icon
            name="plus"
            size={quiet ? 20 : 22}
            color={quiet ? colors.muted : colors.orvo}
            fallback="+"
          />
        )}
        {busy ? (
          <View style={styles.cover}>
            <View style={[styles.cover, styles.veil, { backgroundColor: colors.surface }]} />
            <ActivityIndicator color={colors.orvo} accessibilityLabel={`Updating ${noun}`} />
          </View>
        ) : null}
      </View>
      {picture ? null : (
        <AppText variant={quiet ? 'small' : 'smallStrong'} tone="orvo">
          {add}
        </AppText>
      )}
    </PressArea>
  )
}

/** What is worth knowing about a logo, and why its last change failed. */
export function LogoNote({ caption, error }: { caption?: string | null; error?: unknown }) {
  if (!caption && !error) return null
  return (
    <View style={styles.note}>
      {caption ? (
        <AppText variant="small" tone="muted">
          {caption}
        </AppText>
      ) : null}
      {error ? <FailureLine>{userMessageFor(error)}</FailureLine> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  slot: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    minHeight: hitSize,
    gap: spacing.sm,
  },
  tile: {
    width: TILE,
    height: TILE,
    borderRadius: 13,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  circle: { width: hitSize, height: hitSize, borderRadius: hitSize / 2, borderWidth: 1 },
  dashed: { borderWidth: 1.5, borderStyle: 'dashed' },
  picture: { width: TILE, height: TILE },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  veil: { opacity: 0.85 },
  note: { gap: spacing.xs },
})
