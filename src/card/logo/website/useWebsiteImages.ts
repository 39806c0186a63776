import { useEffect, useEffectEvent, useRef, useState } from 'react'

import type { WebsiteLogo, WebsiteLogoCandidate } from '@/foundations/api/accountRecords'
import { useApi } from '@/foundations/api/backendContext'
import { isRefusal } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'

import type { LogoNoun } from '../logoNoun'
import { websiteLogosFailure } from './websiteLogosFailure'

export type WebsiteImages =
  | { status: 'ask' }
  | { status: 'reading'; url: string }
  | { status: 'found'; url: string; candidates: readonly WebsiteLogoCandidate[] }
  | { status: 'failed'; url: string; message: string }

export type PickWebsiteLogo = (image: WebsiteLogo, stillOnly: boolean) => void

/** Looks for images on a website and gets the one that is picked. Only the latest look counts. */
export function useWebsiteImages(website: string | null, noun: LogoNoun, onPick: PickWebsiteLogo) {
  const api = useApi()
  const [images, setImages] = useState<WebsiteImages>(
    website ? { status: 'reading', url: website } : { status: 'ask' },
  )
  const [fetchingId, setFetchingId] = useState<string | null>(null)
  const [pickError, setPickError] = useState<string | null>(null)
  const latest = useRef<symbol>(undefined)

  async function read(url: string) {
    const look = Symbol(url)
    latest.current = look
    const tell = (next: WebsiteImages) => {
      if (latest.current === look) setImages(next)
    }
    try {
      const { candidates } = await api.suggestWebsiteLogos(url)
      tell({ status: 'found', url, candidates })
    } catch (error) {
      logFailure('[logo] could not read logos from the website', error, 'logo.website_lookup')
      tell({ status: 'failed', url, message: websiteLogosFailure(error, url) })
    }
  }

  function lookUp(url: string) {
    setPickError(null)
    setImages({ status: 'reading', url })
    void read(url)
  }

  const readGivenWebsite = useEffectEvent(() => {
    if (website) void read(website)
  })
  useEffect(() => {
    readGivenWebsite()
    return () => void (latest.current = undefined)
  }, [])

  function askAgain() {
    latest.current = undefined
    setFetchingId(null)
    setPickError(null)
    setImages({ status: 'ask' })
  }

  async function pick(candidate: WebsiteLogoCandidate, url: string) {
    if (fetchingId) return
    const look = latest.current
    setFetchingId(candidate.id)
    setPickError(null)
    try {
      const image = await api.fetchWebsiteLogo(candidate.id)
      // The tile stays marked: another step takes this one's place.
      if (latest.current === look) onPick(image, candidate.animated && !image.animated)
    } catch (error) {
      logFailure('[logo] could not get the chosen website image', error, 'logo.website_fetch')
      if (latest.current !== look) return
      setFetchingId(null)
      setPickError(
        isRefusal(error, 'validation')
          ? `That image can’t be used as a ${noun}. Pick another one, or upload your ${noun}.`
          : websiteLogosFailure(error, url),
      )
    }
  }

  return { images, fetchingId, pickError, lookUp, askAgain, pick }
}
