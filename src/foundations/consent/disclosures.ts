import type { AiProcessing, Me } from '@/foundations/api/accountRecords'

export const AI_DISCLOSURE_VERSION_2026_10_16 = '2026-10-16'
export const AI_DISCLOSURE_VERSION_2026_11_14 = '2026-11-14'
/** The current one. */
export const AI_DISCLOSURE_VERSION = '2026-11-15'
export const AI_DISCLOSURE_VERSIONS = [
  AI_DISCLOSURE_VERSION_2026_10_16,
  AI_DISCLOSURE_VERSION_2026_11_14,
  AI_DISCLOSURE_VERSION,
] as const
/** What the phone remembers for any granted version; older builds read nothing else. */
export const AI_DISCLOSURE_VERSION_LEGACY_FIELD = '2026-10-16'

export type AiDisclosureVersion = (typeof AI_DISCLOSURE_VERSIONS)[number]
export type DisclosureToGrant = { version: AiDisclosureVersion; text: string }

// The review shows each sentence in a block of its own, so the number of sentences is part of a text.
const WITHDRAWAL =
  'You can withdraw in Your account. Existing recaps stay; new recordings will not be processed until you allow this again.'
const SERVICES_2026_11_14 =
  'Orvo sends your audio, and the names of people and companies you have saved, to ElevenLabs to turn it into a transcript. Orvo sends the transcript and names to an AI service, Anthropic or BytePlus ModelArk, to create recaps and follow-up drafts.'

export const AI_PROCESSING_DISCLOSURE_2026_10_16 = `Orvo sends your audio to ElevenLabs to turn it into a transcript. Orvo sends the transcript and names to BytePlus ModelArk, an AI service, to create recaps and follow-up drafts. ${WITHDRAWAL}`
export const AI_PROCESSING_DISCLOSURE_2026_11_14 = `${SERVICES_2026_11_14} ${WITHDRAWAL}`
export const AI_PROCESSING_DISCLOSURE = `${SERVICES_2026_11_14} The AI service also picks out facts about the people you meet from what was said; Orvo keeps them in your account so that you can recall them later, and uses the ones you confirmed when you ask it to write a note. You can see, correct and delete each fact and turn this off in Settings. ${WITHDRAWAL}`

/** The disclosure to show, with the version that a grant then sends. */
export function disclosureToGrant(latestVersion: string | null | undefined): DisclosureToGrant {
  if (!latestVersion || latestVersion === AI_DISCLOSURE_VERSION_2026_11_14) {
    return {
      version: AI_DISCLOSURE_VERSION_2026_11_14,
      text: AI_PROCESSING_DISCLOSURE_2026_11_14,
    }
  }
  return { version: AI_DISCLOSURE_VERSION, text: AI_PROCESSING_DISCLOSURE }
}

/** An older consent keeps working; Settings then offers the newer one beside it. */
export function offersUpdatedPermission(
  state: Pick<AiProcessing, 'allowed' | 'version' | 'latestVersion'> | null | undefined,
): boolean {
  return (
    state?.allowed === true &&
    state.latestVersion === AI_DISCLOSURE_VERSION &&
    state.version !== AI_DISCLOSURE_VERSION
  )
}

export const aiProcessingOf = (me: Me): AiProcessing => me.aiProcessing

export const latestVersionOf = (
  state: Pick<AiProcessing, 'latestVersion'> | null | undefined,
): string | undefined => state?.latestVersion || undefined
