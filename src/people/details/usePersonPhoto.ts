import { useConvex } from 'convex/react'
import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef, useState } from 'react'

import { useViewerReadiness } from '@/foundations/api/backendContext'
import { api } from '@/foundations/api/functionReferences'
import { useViewerStatus } from '@/foundations/api/viewerReadiness'
import { apiErrorFromThrown } from '@/foundations/errors/apiErrorFromThrown'
import { describeError } from '@/foundations/errors/errorTexts'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureMessage } from '@/foundations/reporting/reporting'

import {
  afterFailure,
  isMissingFunction,
  type PhotoState,
  photoVersion,
  readPhotoAnswer,
  shouldFetchPhoto,
  visiblePhotoUrl,
  withoutLinks,
} from './photoLink'

export type PersonPhoto = {
  /** Null: show initials. */
  url: string | null
  /** Names the photo rather than its link, so that a renewed link loads nothing again. */
  cacheKey: string | null
  onImageError: (event: { error?: string }) => void
  /** Asks again after a failure; otherwise does nothing. */
  reload: () => void
}

const withoutPhotos = new WeakSet<object>()
let hasWarnedOfNoPhotos = false

/** The person's selfie with the user. Every failure ends in initials, and the user hears of none. */
export function usePersonPhoto(
  personId: string | null,
  updatedAt: string | null,
  now: Date,
): PersonPhoto {
  const convex = useConvex()
  const isReady = useViewerStatus(useViewerReadiness()).state === 'ready'
  const version = personId && updatedAt ? photoVersion(personId, updatedAt) : null
  const [state, setState] = useState<PhotoState | null>(null)
  const [brokenUrl, setBrokenUrl] = useState<string | null>(null)
  const [checks, setChecks] = useState(0)
  const checkAgain = () => setChecks((count) => count + 1)
  // What answers that arrive late are measured against.
  const latest = useRef({ version, state })
  useEffect(() => {
    latest.current = { version, state }
  })
  const request = useRef({ inFlight: '', loggedFor: '', isForced: false })

  useFocusEffect(useCallback(() => setChecks((count) => count + 1), []))
  useEffect(() => {
    const asked = request.current
    if (!isReady || !personId || !version || withoutPhotos.has(convex)) return
    if (asked.inFlight === version) return
    const isForced = asked.isForced
    asked.isForced = false
    if (!shouldFetchPhoto(latest.current.state, version, now.getTime(), isForced)) return

    const settle = (next: PhotoState) => {
      if (asked.inFlight === version) asked.inFlight = ''
      if (latest.current.version === version) setState(next)
    }
    const fail = (failure: unknown) => {
      if (isMissingFunction(failure)) {
        withoutPhotos.add(convex)
        warnOfNoPhotos(failure)
      } else if (isForced || asked.loggedFor !== version) {
        asked.loggedFor = version
        logFailure(
          '[people] could not get the selfie link; showing initials',
          apiErrorFromThrown(failure),
          'people.selfie_link',
        )
      }
      settle(afterFailure(latest.current.state, version, personId))
    }
    asked.inFlight = version
    convex
      .action(api.cards.selfieViews.photoUrl, { personId })
      .then((answer) => settle({ version, personId, link: readPhotoAnswer(answer), failed: false }))
      .catch(fail)
  }, [convex, isReady, personId, version, now, checks])

  const link = visiblePhotoUrl(state, personId)
  const url = link === brokenUrl ? null : link
  return {
    url,
    cacheKey: url && state ? `orvo-selfie:${state.version}` : null,
    onImageError({ error }) {
      if (!url) return
      setBrokenUrl(url)
      const message = withoutLinks(error?.trim() ?? '') || '(no message)'
      console.warn(`[people] the selfie did not load; showing initials: ImageLoadError: ${message}`)
      captureMessage('people.selfie_load')
    },
    reload() {
      if (!state?.failed) return
      request.current.isForced = true
      checkAgain()
    },
  }
}

function warnOfNoPhotos(failure: unknown) {
  if (hasWarnedOfNoPhotos) return
  hasWarnedOfNoPhotos = true
  console.warn(
    `[people] this backend has no selfie photos; showing initials (${describeError(failure)})`,
  )
}
