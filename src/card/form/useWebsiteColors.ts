import { useEffect, useRef, useState } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { isRefusal } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'

import { websiteHost } from './brandColor'

/** `url` is the address that was looked at. */
export type WebsiteColorsState =
  | { status: 'idle' }
  | { status: 'reading'; url: string }
  | { status: 'read'; url: string; colors: readonly string[] }
  | { status: 'failed'; url: string; message: string }

/** Looks for brand colours on a website, when asked to. Only the latest look counts. */
export function useWebsiteColors() {
  const api = useApi()
  const [state, setState] = useState<WebsiteColorsState>({ status: 'idle' })
  const latest = useRef<symbol>(undefined)
  useEffect(() => () => void (latest.current = undefined), [])

  async function find(url: string) {
    const look = Symbol(url)
    latest.current = look
    const tell = (next: WebsiteColorsState) => {
      if (latest.current === look) setState(next)
    }
    tell({ status: 'reading', url })
    try {
      const { colors } = await api.suggestWebsiteColors(url)
      tell({ status: 'read', url, colors })
    } catch (error) {
      logFailure(
        '[card] could not read colours from the website, so none are suggested',
        error,
        'card.website_colors',
      )
      tell({ status: 'failed', url, message: messageFor(error, url) })
    }
  }

  return { state, find: (url: string) => void find(url) }
}

const messageFor = (error: unknown, url: string): string =>
  isRefusal(error, 'validation')
    ? `Orvo couldn't read colours from ${websiteHost(url)}. Check the address, or type your colour code.`
    : userMessageFor(error)
