import type { AiProcessing } from '@/foundations/api/accountRecords'
import {
  AI_DISCLOSURE_VERSION,
  AI_DISCLOSURE_VERSION_2026_11_14,
  AI_DISCLOSURE_VERSIONS,
} from '@/foundations/consent/disclosures'

import type { StoredConsent } from './mockState'

/** Where a version stands among the disclosures; -1 for one that never was. */
export const disclosureRank = (version: string | undefined) =>
  (AI_DISCLOSURE_VERSIONS as readonly (string | undefined)[]).indexOf(version)

/** The stored consent as the account and the simulators read it. */
export function mockAiProcessing(consent: StoredConsent | null): AiProcessing {
  const rank = disclosureRank(consent?.version)
  const allowed = rank >= 0
  const coversSecondVersion = allowed && rank >= disclosureRank(AI_DISCLOSURE_VERSION_2026_11_14)
  return {
    version: consent?.version ?? null,
    grantedAt: consent?.grantedAt ?? null,
    allowed,
    covers: {
      nameHints: coversSecondVersion,
      anthropic: coversSecondVersion,
      relationshipMemory: consent?.version === AI_DISCLOSURE_VERSION,
    },
    newerAvailable: allowed && !coversSecondVersion,
    latestVersion: AI_DISCLOSURE_VERSION,
  }
}
