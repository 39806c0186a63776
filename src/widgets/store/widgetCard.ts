import { BRAND_COLOR_PATTERN } from '@/card/form/brandColor'
import { isWebUrl } from '@/card/page/cardTexts'
import type { Card, Identity } from '@/foundations/api/accountRecords'

/** A business card as the widgets read it. */
export type WidgetCard = {
  id: string
  label: string
  name: string
  title: string | null
  company: string | null
  url: string
  color: string | null
}

/** null for a card that a widget cannot show. */
export function widgetCard(identity: Pick<Identity, 'id' | 'label'>, card: Card | null) {
  const name = card?.displayName?.trim()
  if (!card || !name || !isWebUrl(card.url)) return null
  return {
    id: identity.id,
    label: identity.label,
    name,
    title: card.headline?.trim() || card.role?.trim() || null,
    company: card.company?.trim() || null,
    url: card.url,
    color: colorOf(card),
  } satisfies WidgetCard
}

function colorOf({ brandColor }: Card): string | null {
  const color = brandColor?.trim() ?? ''
  return BRAND_COLOR_PATTERN.test(color) ? color.toLowerCase() : null
}
