/*
 * Stores the user's cards in the shared `cards` map, keyed by identity id, so an identity has at
 * most one. Both `getMyCard` and `putMyCard` let `identities.resolve` pick the identity, which is
 * the one in force when none is named. A save checks everything first and writes last, so a
 * refusal leaves the old card as it was. The public lookup does not read that map; it knows a
 * single fixed card.
 */
import type {
  Card,
  CardContactFields,
  CardInput,
  PublicCard,
} from '@/foundations/api/accountRecords'
import type { CardChoice } from '@/foundations/api/operations'
import { HANDLE_INPUT_PATTERN, isReservedHandle } from '@/foundations/limits/cardFields'
import { cardPageUrl } from '@/foundations/limits/publicAddresses'

import type { Frame } from '../frame'
import { SAMPLE_CAST, TAKEN_HANDLES } from '../state/sampleCast'
import type { Identities } from './identities'

/**
 * '#13A477' passes and is saved in lower case; the short form '#fff' is refused.
 */
const BRAND_COLOR = /^#[0-9a-f]{6}$/i

const { meetupProspect } = SAMPLE_CAST
/**
 * Lower case, like the handles `putMyCard` saves, because the lookup compares exactly.
 */
const sampleHandle = meetupProspect.firstName.toLowerCase()

/** The one card of somebody else that can be found. */
const SAMPLE_PUBLIC_CARD: PublicCard = {
  handle: sampleHandle,
  logoUrl: null,
  logoAnimatedUrl: null,
  displayName: meetupProspect.displayName,
  callName: meetupProspect.firstName,
  headline: 'Calm operations for busy teams',
  company: meetupProspect.company,
  role: meetupProspect.role,
  email: meetupProspect.email,
  phone: meetupProspect.phone,
  whatsapp: meetupProspect.phone,
  linkedinUrl: 'https://www.linkedin.com/in/lena-okafor-brightfin',
  websiteUrl: 'https://brightfin.example',
  brandColor: '#13a477',
  vcardUrl: `${cardPageUrl(sampleHandle)}.vcf`,
}

/**
 * A save replaces these fields as a whole: one left out becomes null and loses its stored value.
 * The defaults step in for undefined only, so other values pass through unchanged.
 */
const givenOrNull = ({
  headline = null,
  company = null,
  role = null,
  email = null,
  phone = null,
  whatsapp = null,
  linkedinUrl = null,
  websiteUrl = null,
}: CardInput): Omit<CardContactFields, 'callName'> => ({
  headline,
  company,
  role,
  email,
  phone,
  whatsapp,
  linkedinUrl,
  websiteUrl,
})

export function createCards(frame: Frame, identities: Identities) {
  const { state, iso, newId, problem } = frame
  const { cards } = state

  // Expects a handle already trimmed and in lower case. `ownHandle` lets a card keep a handle from
  // `TAKEN_HANDLES` that it already has; the reserved check comes first and grants no such
  // exception.
  function checkHandle(handle: string, identityId: string, ownHandle: string | undefined) {
    const refused = (reason: string) => ({ details: [{ path: 'handle', reason }] })
    if (isReservedHandle(handle)) {
      throw problem('handle_reserved', 'This handle is reserved.', refused('is reserved'))
    }
    // Cards are compared by identity, so saving a card again under its own handle does not clash
    // with itself.
    const isTaken =
      (TAKEN_HANDLES.includes(handle) && handle !== ownHandle) ||
      [...cards.values()].some((card) => card.identityId !== identityId && card.handle === handle)
    if (isTaken) {
      throw problem('handle_taken', 'This handle is already taken.', refused('is already taken'))
    }
  }

  return {
    lookUpPublicCard: (handle: string): PublicCard | null =>
      handle === SAMPLE_PUBLIC_CARD.handle ? SAMPLE_PUBLIC_CARD : null,

    getMyCard({ identityId }: CardChoice = {}): Card {
      const card = cards.get(identities.resolve(identityId).id)
      if (!card) throw problem('not_found', 'You have no card yet')
      return card
    },

    putMyCard(input: CardInput): Card {
      const identityId = identities.resolve(input.identityId).id
      const existing = cards.get(identityId)
      const refuse = (message: string) => problem('validation_failed', message)

      // The check is made at run time because an absent flag would otherwise be stored as
      // undefined.
      if (typeof input.isPublished !== 'boolean') throw refuse('isPublished is required')
      // A missing handle becomes an empty text and goes through the same pattern check; ' Lena '
      // becomes 'lena'.
      const handle = String(input.handle ?? '')
        .trim()
        .toLowerCase()
      if (!HANDLE_INPUT_PATTERN.test(handle)) throw refuse('Not a valid handle')
      const { brandColor, callName } = input
      if (brandColor != null && !BRAND_COLOR.test(brandColor)) {
        throw refuse('brandColor must be a colour written #rrggbb')
      }
      checkHandle(handle, identityId, existing?.handle)
      const displayName = String(input.displayName ?? '').trim()
      if (!displayName) throw refuse('displayName is required')

      // One instant serves both dates, so they are equal on a first save.
      const updatedAt = iso()
      // `callName` and `brandColor` differ from the fields of `givenOrNull`: left out, they keep
      // the stored value, and null clears them. A `callName` of only spaces also ends as null. The
      // id and `createdAt` outlive every save of the same identity.
      const card: Card = {
        id: existing?.id ?? newId('crd'),
        identityId,
        handle,
        url: cardPageUrl(handle),
        displayName,
        callName: callName === undefined ? (existing?.callName ?? null) : callName?.trim() || null,
        ...givenOrNull(input),
        brandColor:
          brandColor === undefined
            ? (existing?.brandColor ?? null)
            : (brandColor?.toLowerCase() ?? null),
        isPublished: input.isPublished,
        createdAt: existing?.createdAt ?? updatedAt,
        updatedAt,
      }
      cards.set(identityId, card)
      return card
    },
  }
}
