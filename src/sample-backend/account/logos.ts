/*
 * Plays the logo service: uploads, colour suggestions and logos found on a website. An upload
 * takes three steps in order: `prepareLogoUpload` notes it as pending, `receiveFile` marks it
 * uploaded, and `completeLogoUpload` puts a sample image on the identity. For websites,
 * `suggestWebsiteLogos` lists candidates and keeps their full images for `fetchWebsiteLogo`. No
 * website is read; certain words in the address choose the outcome.
 */
import type {
  Identity,
  UploadTicket,
  WebsiteLogo,
  WebsiteLogoCandidate,
} from '@/foundations/api/accountRecords'
import type { LogoUpload } from '@/foundations/api/operations'
import { LOGO_UPLOAD_LIMITS } from '@/foundations/limits/limits'

import type { Frame } from '../frame'
import { idOfTicket, LOGO_STORAGE } from '../sampleAddresses'
import {
  MOCK_SITE_GIF,
  MOCK_SITE_ICON,
  MOCK_SITE_SHARE,
  MOCK_SITE_WORDMARK,
  SAMPLE_LOGO,
} from './siteImages'

/**
 * Typed as plain strings so that `includes` accepts whatever content type a caller sends.
 */
const LOGO_TYPES: readonly string[] = ['image/png', 'image/jpeg', 'image/gif']
const LOGO_MIN_BYTES = 512
const TICKET_LIFETIME_MS = 10 * 60_000
const CANDIDATE_LIFETIME_MS = 15 * 60_000
const LOOKUP_RETRY_MS = 20 * 60_000

const LOGO_COLORS = ['#2469d9', '#e35d4f']
const WEBSITE_COLORS = ['#2469d9', '#4285f4']
const PUBLIC_WEBSITE = /^https?:\/\/[^/\s]+\.[^/\s]+/i

/**
 * `previewDataUrl` goes out with the list of candidates; `dataUrl` is held back until one is
 * fetched. They are the same for still images and differ for the GIF.
 */
type SiteImage = Pick<
  WebsiteLogoCandidate,
  'source' | 'width' | 'height' | 'bytes' | 'contentType' | 'animated' | 'previewDataUrl'
> & { dataUrl: string }

const stillImage = (
  source: SiteImage['source'],
  width: number,
  height: number,
  bytes: number,
  dataUrl: string,
): SiteImage => ({
  source,
  width,
  height,
  bytes,
  contentType: 'image/png',
  animated: false,
  previewDataUrl: dataUrl,
  dataUrl,
})

/** What every website shows. */
const SITE_IMAGES: readonly SiteImage[] = [
  stillImage('apple-touch-icon', 192, 192, 2973, MOCK_SITE_ICON),
  stillImage('img', 360, 120, 3818, MOCK_SITE_WORDMARK),
  stillImage('og:image', 240, 126, 1895, MOCK_SITE_SHARE),
  {
    source: 'img',
    width: 64,
    height: 64,
    bytes: 643,
    contentType: 'image/gif',
    animated: true,
    previewDataUrl: MOCK_SITE_ICON,
    dataUrl: MOCK_SITE_GIF,
  },
]

export type Logos = ReturnType<typeof createLogos>

export function createLogos(frame: Frame) {
  const { now, iso, problem, changed } = frame
  // Keyed by identity id, so preparing a second upload replaces the first and sets `uploaded` back
  // to false.
  const pendingLogos = new Map<string, { uploaded: boolean; animated: boolean }>()
  /** What the latest look at a website found; the look before it is forgotten. */
  const logoCandidates = new Map<string, WebsiteLogo>()
  // Not reset between lookups, so an id from an earlier look cannot come to mean a newer image.
  let candidateCounter = 0

  const inFuture = (milliseconds: number) => new Date(now() + milliseconds).toISOString()

  function requireLiveIdentity(identityId: string): Identity {
    const identity = frame.requireIdentity(identityId)
    if (identity.archivedAt) throw problem('validation_failed', 'Choose a live identity.')
    return identity
  }

  // `otherwise` is the advice that ends the message, as each caller offers another way out. An
  // address containing 'unreachable', in any case, stands for a site that fails.
  function checkWebsite(url: string, otherwise: string) {
    if (!PUBLIC_WEBSITE.test(url)) {
      throw problem('validation_failed', 'Orvo can only read a public website on http or https.')
    }
    if (/unreachable/i.test(url)) {
      throw problem(
        'validation_failed',
        `Orvo couldn't read that website. Check the address, or ${otherwise}.`,
      )
    }
  }

  // Sets both addresses at once, so an old animated logo does not outlive a new still one. It also
  // drops any pending upload, including when the logo is removed.
  function setLogo(identity: Identity, logoUrl: string | null, logoAnimatedUrl: string | null) {
    Object.assign(identity, { logoUrl, logoAnimatedUrl, updatedAt: iso() })
    pendingLogos.delete(identity.id)
    changed()
    return identity
  }

  const operations = {
    prepareLogoUpload({ identityId, contentType, contentLength }: LogoUpload): UploadTicket {
      requireLiveIdentity(identityId)
      const animated = contentType === 'image/gif'
      const maxBytes = animated ? LOGO_UPLOAD_LIMITS.gifMaxBytes : LOGO_UPLOAD_LIMITS.maxBytes
      // Both bounds are inclusive. GIFs have a limit of their own, which is why `animated` is
      // settled first.
      const fits = contentLength >= LOGO_MIN_BYTES && contentLength <= maxBytes
      if (!LOGO_TYPES.includes(contentType) || !fits) {
        throw problem(
          'validation_failed',
          'Upload a PNG or JPEG of up to 2 MiB, or a GIF of up to 5 MiB.',
        )
      }
      // Reached only after the checks, so a refused request leaves an earlier pending upload in
      // place.
      pendingLogos.set(identityId, { uploaded: false, animated })
      return {
        method: 'PUT',
        url: `${LOGO_STORAGE}${identityId}`,
        headers: { 'Content-Type': contentType },
        expiresAt: inFuture(TICKET_LIFETIME_MS),
      }
    },

    completeLogoUpload(identityId: string): Identity {
      // Checked again because the identity may have been archived since the upload was prepared.
      const identity = requireLiveIdentity(identityId)
      const pending = pendingLogos.get(identityId)
      // Covers both an upload that was never prepared and one whose file has not arrived.
      if (!pending?.uploaded) throw problem('validation_failed', 'Upload a logo first.')
      return setLogo(identity, SAMPLE_LOGO, pending.animated ? SAMPLE_LOGO : null)
    },

    removeLogo: (identityId: string): Identity =>
      setLogo(requireLiveIdentity(identityId), null, null),

    suggestLogoColors: (identityId: string): { colors: string[] } => ({
      colors: requireLiveIdentity(identityId).logoUrl === null ? [] : LOGO_COLORS,
    }),

    suggestWebsiteColors(url: string): { colors: string[] } {
      checkWebsite(url, 'type your colour code')
      return { colors: WEBSITE_COLORS }
    },

    suggestWebsiteLogos(url: string): { candidates: WebsiteLogoCandidate[] } {
      checkWebsite(url, 'upload your logo')
      // Comes before the clearing below, so a refused lookup leaves the earlier candidates
      // available.
      if (/busy/i.test(url)) {
        throw problem('rate_limited', 'Too many website lookups. Try again later.', {
          retryAfterMs: LOOKUP_RETRY_MS,
        })
      }
      // Also runs when nothing is found: after a 'nologo' address the ids of the look before are
      // gone.
      logoCandidates.clear()
      if (/nologo/i.test(url)) return { candidates: [] }

      const expiresAt = inFuture(CANDIDATE_LIFETIME_MS)
      // `dataUrl` is split off so that it stays out of the answer and goes only into the stored
      // entry.
      const candidates = SITE_IMAGES.map(({ dataUrl, ...image }, place) => {
        candidateCounter += 1
        // Eight digits of counter, three zeros and one digit of place fill the twelve of a UUID's
        // last group: the first image of the first lookup ends in 000000010000, the second in
        // 000000020001. The place must stay a single digit, so the list can hold ten images at
        // most.
        const number = String(candidateCounter).padStart(8, '0')
        const id = `00000000-0000-4000-8000-${number}000${place}`
        const { contentType, animated, width, height, bytes } = image
        logoCandidates.set(id, { id, contentType, animated, width, height, bytes, dataUrl })
        return { id, ...image, expiresAt }
      })
      return { candidates }
    },

    fetchWebsiteLogo(candidateId: string): WebsiteLogo {
      const candidate = logoCandidates.get(candidateId)
      if (!candidate) throw problem('not_found', 'That image is no longer available.')
      return candidate
    },
  }

  return {
    operations,

    /** Storage's side of a logo upload; the file itself is not looked at. */
    receiveFile(
      ticket: UploadTicket,
      fileAddress: string,
      onProgress?: (fraction: number) => void,
    ) {
      // The ticket's address ends in the identity id, which is the key of the pending upload.
      const pending = pendingLogos.get(idOfTicket(ticket.url))
      if (!pending || !fileAddress) throw problem('validation_failed', 'No pending logo upload.')
      pending.uploaded = true
      // Progress is reported once, as complete.
      onProgress?.(1)
    },
  }
}
