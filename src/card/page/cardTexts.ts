import type { Card, Identity } from '@/foundations/api/accountRecords'

import { logoNoun, type LogoNoun } from '../logo/logoNoun'

type TitledCard = Pick<Card, 'displayName' | 'headline' | 'role' | 'company'>

export const CARD_PURPOSE = 'Your card is what people see when they scan your QR or open your link.'

/** What its owner does, in their own words or by role and company. */
export function cardSubtitle(card: Omit<TitledCard, 'displayName'>): string | null {
  const [headline, role, company] = [card.headline, card.role, card.company].map(
    (text) => text?.trim() || null,
  )
  return headline ?? (role && company ? `${role} at ${company}` : (role ?? company ?? null))
}

export function cardTitleLine(card: TitledCard): string {
  const name = card.displayName.trim()
  const subtitle = cardSubtitle(card)
  return subtitle ? `${name} · ${subtitle}` : name
}

export const shareMessage = (
  card: TitledCard & Pick<Card, 'url'>,
  { includeUrl }: { includeUrl: boolean },
): string => `${cardTitleLine(card)}. Save my contact${includeUrl ? `: ${card.url}` : ''}`

/** For the chat of a video meeting, where the address stands on a line of its own. */
export const zoomChatText = (card: TitledCard & Pick<Card, 'url'>): string =>
  `${cardTitleLine(card)}\nSave my contact: ${card.url}`

/** An address as people read it. */
export const displayUrl = (address: string): string =>
  address.replace(/^https?:\/\//i, '').replace(/\/$/, '')

export const isWebUrl = (text: string): boolean => /^https?:\/\/[^\s/]/i.test(text)

export const logoSavesNote = (noun: LogoNoun): string =>
  `${noun === 'logo' ? 'Logo' : 'Photo'} changes save straight away, so Cancel won’t undo them.`

/** What is worth knowing about an identity's logo; nothing while it stands still. */
export function logoCaption(
  identity: Pick<Identity, 'kind' | 'logoUrl' | 'logoAnimatedUrl'>,
): string | null {
  if (identity.logoUrl) {
    return identity.logoAnimatedUrl
      ? `Your ${logoNoun(identity)} moves on your card page and in the app. Link previews and Wallet passes show a still frame.`
      : null
  }
  return identity.kind === 'business'
    ? 'Each identity has its own logo. Add one so this card looks like your business card.'
    : 'Add a photo so people remember whose card this is.'
}
