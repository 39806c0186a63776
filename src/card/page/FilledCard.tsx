import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Card } from '@/foundations/api/accountRecords'
import { Button } from '@/ui/controls/Button'
import { useContentColumn } from '@/ui/layout/useContentColumn'
import { spacing } from '@/ui/theme/tokens'

import type { LogoSlotValue } from '../logo/LogoSlot'
import { WalletButton } from '../wallet/WalletButton'
import { CardPreview } from './CardPreview'
import { CardActionRow, CardList } from './CardRows'
import { PublicPageRow } from './PublicPageRow'
import { useCardHandout } from './useCardHandout'
import { useOpenEditor } from './useOpenEditor'

type FilledCardProps = {
  identityId: string
  logo: LogoSlotValue
  logoNote: ReactNode
  card: Card
  saving: boolean
  locked: boolean
  onTurnOff: () => void
  onPublish: () => void
}

/** A card to hold out, and what can be done with it. */
export function FilledCard({ identityId, logo, logoNote, card, ...page }: FilledCardProps) {
  const openEditor = useOpenEditor()
  const { wide, desk } = useContentColumn('card')
  const handout = useCardHandout(card)
  const isCopied = handout.copied === 'card'
  return (
    <View style={[styles.column, desk ? styles.desk : wide && cardColumn]}>
      <View style={[styles.part, desk && styles.preview]}>
        <CardPreview
          card={card}
          logo={logo}
          onOpen={handout.open}
          onCopy={handout.copyForChat}
          copied={handout.copied === 'link'}
        />
        {logoNote}
      </View>
      <View style={[styles.part, desk && styles.actions]}>
        <Button
          label={isCopied ? 'Copied' : 'Share card'}
          icon={isCopied ? 'checkmark' : 'square.and.arrow.up'}
          variant="primary"
          onPress={handout.share}
        />
        <CardList>
          <PublicPageRow published={card.isPublished} {...page} />
          <CardActionRow
            icon="pencil"
            label="Edit card"
            hint="Change your name, handle, contact details and links"
            disabled={page.saving || page.locked}
            onPress={openEditor}
          />
          <WalletButton identityId={identityId} />
        </CardList>
      </View>
    </View>
  )
}

/** A card alone in a wide window. */
export const cardColumn = { width: '100%', maxWidth: 480, alignSelf: 'center' } as const

const styles = StyleSheet.create({
  column: { gap: spacing.lg },
  desk: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    // Its edges line up with the header's.
    justifyContent: 'space-between',
  },
  part: { gap: spacing.md },
  preview: { width: 400 },
  actions: { width: 320 },
})
