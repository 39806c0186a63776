import type { Card, Identity } from '@/foundations/api/accountRecords'
import { cardPageUrl } from '@/foundations/limits/publicAddresses'

import { addBaseSample } from './baseSample'
import type { MockState } from './mockState'
import { ACCOUNT_HOLDER } from './sampleCast'

const PERSONAL_IDENTITY_ID = 'idn_personal'

/** A new state: the bare account, or one that looks as if it had been in use for weeks. */
export function createState(seed: boolean, now: number, zone: string, firstId = 1): MockState {
  const createdAt = new Date(now).toISOString()
  const identity: Identity = {
    id: PERSONAL_IDENTITY_ID,
    label: 'Personal',
    kind: 'personal',
    company: null,
    logoUrl: null,
    logoAnimatedUrl: null,
    isDefault: true,
    archivedAt: null,
    createdAt,
    updatedAt: createdAt,
  }
  const handle = ACCOUNT_HOLDER.firstName.toLowerCase()
  const card: Card = {
    id: `crd_${handle}`,
    identityId: PERSONAL_IDENTITY_ID,
    handle,
    url: cardPageUrl(handle),
    displayName: ACCOUNT_HOLDER.displayName,
    callName: null,
    headline: 'Building Orvo · Kestu',
    company: ACCOUNT_HOLDER.company,
    role: 'Founder',
    email: ACCOUNT_HOLDER.email,
    phone: ACCOUNT_HOLDER.phone,
    whatsapp: ACCOUNT_HOLDER.phone,
    linkedinUrl: 'https://www.linkedin.com/in/nadia-rahman-kestu',
    websiteUrl: null,
    brandColor: null,
    isPublished: true,
    createdAt,
    updatedAt: createdAt,
  }
  const state: MockState = {
    identities: new Map([[identity.id, identity]]),
    me: {
      activeIdentityId: identity.id,
      user: {
        id: 'user_mock',
        email: ACCOUNT_HOLDER.email,
        displayName: ACCOUNT_HOLDER.displayName,
        timezone: zone,
        locale: 'en-MY',
        audioRetentionDays: 30,
        outputLanguage: { recap: 'english', drafts: 'meeting' },
        aiProcessingConsent: null,
        createdAt,
      },
      card: null,
    },
    people: new Map(),
    meetings: new Map(),
    recordings: new Map(),
    reminders: new Map(),
    events: [],
    shareBackIdentities: new Map(),
    cards: new Map([[identity.id, card]]),
    prepareReplies: new Map(),
    completeReplies: new Map(),
    nextId: firstId,
  }
  if (seed) addBaseSample(state, now, zone)
  return state
}
