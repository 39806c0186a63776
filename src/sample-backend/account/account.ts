/*
 * Answers the calls about the signed-in user from memory: profile, AI consent, data exports and
 * account deletion. Profile and consent live in the state shared through `frame`, and each write
 * there is followed by `changed`. Exports live in a map private to one `createAccount` call. No
 * timer moves an export along: its status is worked out from the clock whenever it is read, so
 * every path that returns a stored export to a later caller goes through `exportNow`.
 */
import type { AccountJob, AppVersion, LegacyAiConsent, Me } from '@/foundations/api/accountRecords'
import type { AccountChanges } from '@/foundations/api/operations'
import { AI_DISCLOSURE_VERSION_LEGACY_FIELD } from '@/foundations/consent/disclosures'

import type { Frame } from '../frame'
import { EXPORT_DOWNLOADS } from '../sampleAddresses'
import { disclosureRank, mockAiProcessing } from '../state/aiProcessing'
import type { StoredConsent } from '../state/mockState'
import type { Identities } from './identities'

const DOWNLOAD_LIFETIME_MS = 15 * 60_000

/**
 * `readyAt` is an instant in milliseconds, kept beside the job so that callers, who get only the
 * job, do not see it.
 */
type ExportJob = { job: AccountJob; readyAt: number }

export function createAccount(frame: Frame, identities: Identities, exportDelayMs: number) {
  const { state, now, iso, newId, problem, changed, changeAt } = frame
  // Taken once and then changed in place. Putting a new object in `state.me.user` would leave
  // these methods working on the old one.
  const { user } = state.me
  const exportJobs = new Map<string, ExportJob>()

  // The card shown is that of the identity in force, which is the default one when the active
  // identity is archived. Spreading `user` lets the view carry the legacy consent while the stored
  // one keeps its real version.
  function meView(): Me {
    const card = state.cards.get(identities.inForce().id)
    return {
      activeIdentityId: state.me.activeIdentityId,
      user: { ...user, aiProcessingConsent: legacyConsent(user.aiProcessingConsent) },
      card: card ? { handle: card.handle, url: card.url, isPublished: card.isPublished } : null,
      aiProcessing: mockAiProcessing(user.aiProcessingConsent),
    }
  }

  const newJob = (kind: AccountJob['kind']): AccountJob => ({
    id: newId('job'),
    kind,
    status: 'queued',
    createdAt: iso(),
    updatedAt: iso(),
    completedAt: null,
    download: null,
  })

  /** An export as it stands now. The stored job never holds a link: each reading gets a fresh one. */
  function exportNow({ job, readyAt }: ExportJob): AccountJob {
    const instant = now()
    if (instant < readyAt) {
      // With a delay of 10,000 ms an export reads as queued before 5,000, running from there and
      // completed at 10,000. The status check lets only the first reading in the second half set
      // `updatedAt`. An export not read in that half goes straight from queued to completed.
      if (job.status === 'queued' && instant >= readyAt - exportDelayMs / 2) {
        job.status = 'running'
        job.updatedAt = iso()
      }
      return job
    }
    job.status = 'completed'
    // Dated by `readyAt`, not by the reading, so later readings write the same values again.
    job.updatedAt = job.completedAt = new Date(readyAt).toISOString()
    const expiresAt = new Date(instant + DOWNLOAD_LIFETIME_MS).toISOString()
    return { ...job, download: { url: `${EXPORT_DOWNLOADS}${job.id}.zip`, expiresAt } }
  }

  return {
    getMe: meView,

    updateMe({ timezone, outputLanguage }: AccountChanges): Me {
      if (timezone !== undefined) {
        try {
          // Built only for its check: the constructor throws a RangeError on a zone it does not
          // know. This runs before any write, so a refused call changes nothing.
          new Intl.DateTimeFormat('en', { timeZone: timezone })
        } catch (error) {
          const name = error instanceof Error ? error.name : 'Error'
          throw problem('validation_failed', `Invalid time zone (${name}).`)
        }
        user.timezone = timezone
      }
      // Later spreads win: defaults, then stored choices, then the new ones. Changing only
      // `drafts` therefore keeps the stored `recap`.
      if (outputLanguage !== undefined) {
        user.outputLanguage = {
          recap: 'meeting',
          drafts: 'meeting',
          ...user.outputLanguage,
          ...outputLanguage,
        }
      }
      changed()
      return meView()
    },

    grantAiProcessingConsent(version: string): LegacyAiConsent | null {
      const rank = disclosureRank(version)
      // A negative rank means a version that is not among the known disclosures.
      if (rank < 0) throw problem('consent_required', 'Please read the current AI disclosure.')
      // A device that still shows an older text takes nothing back.
      if (disclosureRank(user.aiProcessingConsent?.version) <= rank) {
        // Agreeing again to the same version also lands here and renews `grantedAt`.
        user.aiProcessingConsent = { grantedAt: iso(), version }
        changed()
      }
      return legacyConsent(user.aiProcessingConsent)
    },

    withdrawAiProcessingConsent(): null {
      user.aiProcessingConsent = null
      changed()
      return null
    },

    getAppVersion: (): AppVersion => ({ ios: { latest: null, minimum: null } }),

    // At most one export is unfinished at a time. Reading each entry through `exportNow` first
    // brings its status up to date, so one whose time has passed does not block a new request.
    requestExport(): AccountJob {
      for (const entry of exportJobs.values()) {
        const job = exportNow(entry)
        if (job.status === 'queued' || job.status === 'running') return job
      }
      const entry = { job: newJob('export'), readyAt: now() + exportDelayMs }
      exportJobs.set(entry.job.id, entry)
      // These are the two instants at which `exportNow` starts to answer differently.
      changeAt(entry.readyAt - exportDelayMs / 2)
      changeAt(entry.readyAt)
      return entry.job
    },

    getExport(jobId: string): AccountJob {
      const entry = exportJobs.get(jobId)
      if (!entry) throw problem('not_found', `Export ${jobId} not found`)
      return exportNow(entry)
    },

    // The job is not kept, so `getExport` does not find its id.
    requestDeletion(): AccountJob {
      frame.markDeletionRequested()
      return newJob('deletion')
    },
  }
}

/** Older apps know only the first disclosure, so any later one reads as that one to them. */
const legacyConsent = (consent: StoredConsent | null): LegacyAiConsent | null =>
  consent && {
    grantedAt: consent.grantedAt,
    version:
      disclosureRank(consent.version) >= 0 ? AI_DISCLOSURE_VERSION_LEGACY_FIELD : consent.version,
  }
