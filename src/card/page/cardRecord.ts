import type { Card } from '@/foundations/api/accountRecords'

import type { CheckedCard } from '../form/cardForm'

/** A card as it is written: whole. A null among the changes clears its field. */
export function cardToInput(card: Card, changes: Partial<CheckedCard> = {}): CheckedCard {
  return {
    handle: card.handle,
    displayName: card.displayName,
    callName: card.callName,
    headline: card.headline,
    company: card.company,
    role: card.role,
    email: card.email,
    phone: card.phone,
    whatsapp: card.whatsapp,
    linkedinUrl: card.linkedinUrl,
    websiteUrl: card.websiteUrl,
    brandColor: card.brandColor,
    isPublished: card.isPublished,
    ...changes,
  }
}

/** The newer of the card that the backend told of and the one that a save just gave back. */
export function latestCard(queried: Card | null, saved: Card | null): Card | null {
  if (!queried || !saved) return queried ?? saved
  return Date.parse(saved.updatedAt) >= Date.parse(queried.updatedAt) ? saved : queried
}
