import { Image } from 'expo-image'
import { StyleSheet, View } from 'react-native'

import { textOnBrand } from '@/card/form/brandColor'
import type { PublicCard } from '@/foundations/api/accountRecords'
import { useReduceMotion } from '@/ui/controls/useReduceMotion'
import { AppText } from '@/ui/text/AppText'
import { initialsOf } from '@/ui/text/Avatar'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

/** Somebody's card as their code gave it, to be looked at before it is taken. */
export function ScannedCard({ card }: { card: PublicCard }) {
  const { colors } = useTheme()
  const brand = card.brandColor ?? colors.orvo
  const position = [card.role, card.company].filter(Boolean).join(' · ')
  return (
    <View style={[styles.card, { borderColor: colors.border, backgroundColor: colors.surface }]}>
      <View style={styles.face}>
        <CardLogo card={card} brand={brand} />
        <View>
          <AppText variant="heading" accessibilityRole="header">
            {card.displayName}
          </AppText>
          {position ? <AppText tone="inkSoft">{position}</AppText> : null}
          {card.headline ? (
            <AppText variant="small" tone="muted">
              {card.headline}
            </AppText>
          ) : null}
        </View>
      </View>
      <View style={[styles.stripe, { backgroundColor: brand }]} />
    </View>
  )
}

function CardLogo({ card, brand }: { card: PublicCard; brand: string }) {
  const { colors } = useTheme()
  const reduceMotion = useReduceMotion('scan')
  const logo = (!reduceMotion && card.logoAnimatedUrl) || card.logoUrl
  if (logo) {
    return (
      <Image
        source={{ uri: logo }}
        cachePolicy="memory"
        contentFit="contain"
        accessible={false}
        aria-hidden
        style={styles.logo}
      />
    )
  }
  return (
    <View aria-hidden style={[styles.logo, styles.initials, { backgroundColor: brand }]}>
      <AppText
        variant="heading"
        style={{ color: card.brandColor ? textOnBrand(card.brandColor) : colors.onOrvo }}
      >
        {initialsOf(card.displayName)}
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { minHeight: 212, borderWidth: 1, borderRadius: radius.xl, overflow: 'hidden' },
  face: { flex: 1, justifyContent: 'space-between', gap: spacing.xl, padding: spacing.lg },
  logo: { width: 52, height: 52, borderRadius: 13 },
  initials: { alignItems: 'center', justifyContent: 'center' },
  stripe: { height: 8 },
})
