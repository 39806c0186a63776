import { type ConvexReactClient, useConvex } from 'convex/react'
import { useEffect, useRef, useState } from 'react'
import { Platform } from 'react-native'

import { api } from '@/foundations/api/functionReferences'
import { apiErrorFromThrown } from '@/foundations/errors/apiErrorFromThrown'
import { describeError } from '@/foundations/errors/errorTexts'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useIsOffline } from '@/foundations/queries/connection'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureException } from '@/foundations/reporting/reporting'
import { openUrl } from '@/ui/handoff/openUrl'

import { isWebUrl } from '../page/cardTexts'
import {
  isOffered,
  WALLET_COPY,
  type WalletAddResult,
  type WalletProvider,
  walletProviderFor,
} from './walletRules'

export const walletApi = {
  availability: api.cards.wallet.availability,
  apple: api.cards.wallet.createApplePassLink,
  google: api.cards.walletGoogle.createGoogleSaveLink,
}

export type WalletPass = {
  provider: WalletProvider
  adding: boolean
  add: () => Promise<WalletAddResult>
}

/** The way to put a card into this phone's wallet; null until the backend says that it makes passes. */
export function useWalletPass(identityId?: string): WalletPass | null {
  const provider = walletProviderFor(Platform.OS)
  const availability = useOrvoQuery(walletApi.availability, provider ? {} : 'skip')
  useFirstFailureInLog(availability.error)
  const convex = useConvex()
  const offline = useIsOffline()
  const [adding, setAdding] = useState(false)
  // A second press can come before the row shows that it is busy.
  const isInFlight = useRef(false)
  if (!provider || availability.status !== 'success' || !isOffered(provider, availability.data)) {
    return null
  }

  async function add(wallet: WalletProvider): Promise<WalletAddResult> {
    if (isInFlight.current) return { status: 'busy' }
    if (offline) {
      const { name } = WALLET_COPY[wallet]
      const error = new OrvoApiError('network', `No connection: the ${name} link was not requested`)
      console.warn(`[card] ${describeError(error)}`)
      return { status: 'failed', error }
    }
    isInFlight.current = true
    setAdding(true)
    const result = await openPass(convex, wallet, identityId)
    isInFlight.current = false
    setAdding(false)
    return result
  }

  return { provider, adding, add: () => add(provider) }
}

async function openPass(
  convex: ConvexReactClient,
  provider: WalletProvider,
  identityId: string | undefined,
): Promise<WalletAddResult> {
  const { name } = WALLET_COPY[provider]
  let url: unknown
  try {
    url = (await convex.action(walletApi[provider], identityId ? { identityId } : {}))?.url
  } catch (thrown) {
    const error = apiErrorFromThrown(thrown)
    logFailure(`[card] could not make the ${name} link`, error, 'card.wallet_link')
    return { status: 'failed', error }
  }
  if (typeof url === 'string' && isWebUrl(url)) {
    const { ok } = await openUrl(url, 'the Wallet pass')
    return { status: ok ? 'opened' : 'not_opened' }
  }
  const error = new OrvoApiError(
    'server',
    `The ${name} link from the backend is not an http(s) link`,
  )
  console.warn(`[card] ${describeError(error)}`)
  captureException(error, 'card.wallet_link')
  return { status: 'failed', error }
}

function useFirstFailureInLog(error: unknown) {
  const isLogged = useRef(false)
  useEffect(() => {
    if (!error || isLogged.current) return
    isLogged.current = true
    console.warn(
      `[card] could not check Wallet availability, the Wallet button stays hidden: ${describeError(error)}`,
    )
  }, [error])
}
