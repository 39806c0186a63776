import { StyleSheet, View } from 'react-native'

import type { Card } from '@/foundations/api/accountRecords'
import { AppText } from '@/ui/text/AppText'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { elevation, useTheme } from '@/ui/theme/useTheme'

import { LogoSlot, type LogoSlotValue } from '../logo/LogoSlot'
import { CardAddress } from './CardAddress'
import { CardQr } from './CardQr'
import { OrvoMark } from './OrvoMark'

export type CardPreviewProps = {
  /** Null while the identity has no card. */
  card: Card | null
  logo?: LogoSlotValue
  onOpen?: () => void
  onCopy?: () => void
  copied?: boolean
}

/** The face of a card, as it is held out to somebody. */
export function CardPreview({ card, logo, ...address }: CardPreviewProps) {
  const { colors } = useTheme()
  return (
    <View style={[styles.card, { backgroundColor: colors.raised }, elevation(colors)]}>
      <View style={styles.face}>
        <View style={styles.top}>
          {logo ? <LogoSlot logo={logo} quiet /> : <OrvoMark size={28} />}
          <StatusChip card={card} />
        </View>
        {card ? <Owner card={card} /> : <OwnerToCome />}
        {card ? (
          <View style={styles.code}>
            <CardQr url={card.url} />
            <CardAddress url={card.url} {...address} />
          </View>
        ) : (
          <CodeToCome />
        )}
      </View>
      <View style={[styles.stripe, { backgroundColor: card?.brandColor ?? colors.orvo }]} />
    </View>
  )
}

function StatusChip({ card }: { card: Card | null }) {
  const { colors } = useTheme()
  const isPublic = card?.isPublished ?? false
  return (
    <View style={[styles.chip, { backgroundColor: isPublic ? colors.orvoSoft : colors.panel }]}>
      <AppText variant="caption" tone={isPublic ? 'orvo' : 'muted'}>
        {card ? (isPublic ? 'Public' : 'Off') : 'Not set up'}
      </AppText>
    </View>
  )
}

const Owner = ({ card }: { card: Card }) => (
  <View style={styles.owner}>
    <AppText variant="title" accessibilityRole="header">
      {card.displayName}
    </AppText>
    <AppText tone="inkSoft">
      {[card.role, card.company].filter(Boolean).join(' · ') || card.handle}
    </AppText>
    {card.headline ? (
      <AppText variant="small" tone="muted">
        {card.headline}
      </AppText>
    ) : null}
  </View>
)

function OwnerToCome() {
  const { colors } = useTheme()
  const bar = { backgroundColor: colors.line, borderRadius: radius.pill }
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel="Your card identity appears here"
      style={styles.bars}
    >
      <View style={[bar, { width: '60%', height: 20 }]} />
      <View style={[bar, { width: '40%', height: 12 }]} />
    </View>
  )
}

function CodeToCome() {
  const { colors } = useTheme()
  return (
    <View style={[styles.codeToCome, { backgroundColor: colors.panel, borderColor: colors.line }]}>
      <OrvoMark size={72} />
      <AppText variant="small" tone="muted">
        Your QR appears here
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.xl, overflow: 'hidden' },
  face: { padding: spacing.xl, gap: spacing.xl },
  top: {
    minHeight: hitSize,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.md,
  },
  chip: {
    borderRadius: radius.pill,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
  },
  owner: { gap: spacing.xs },
  bars: { gap: spacing.md },
  code: { gap: spacing.sm },
  codeToCome: {
    width: 220,
    maxWidth: '100%',
    height: 220,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.md,
    borderWidth: 1,
    borderRadius: radius.lg,
  },
  stripe: { height: 8 },
})
