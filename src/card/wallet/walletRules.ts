import { userMessageFor } from '@/foundations/errors/errorTexts'
import type { OrvoApiError } from '@/foundations/errors/orvoApiError'

export type WalletProvider = 'apple' | 'google'
export type WalletAvailability = { appleWallet: boolean; googleWallet: boolean }
export type WalletAddResult =
  { status: 'opened' | 'not_opened' | 'busy' } | { status: 'failed'; error: OrvoApiError }
export type WalletAlert = { title: string; message: string }

export const WALLET_COPY = {
  apple: {
    name: 'Apple Wallet',
    label: 'Add to Apple Wallet',
    hint: 'Opens your card as a pass for Apple Wallet',
    failedTitle: 'Could not add to Apple Wallet',
    offBody: 'Orvo cannot make Wallet passes right now.',
  },
  google: {
    name: 'Google Wallet',
    label: 'Add to Google Wallet',
    hint: 'Opens your card as a pass for Google Wallet',
    failedTitle: 'Could not add to Google Wallet',
    offBody: 'Orvo cannot make Google Wallet passes right now.',
  },
} as const

/** A browser has no wallet that takes passes. */
export const walletProviderFor = (platform: string): WalletProvider | null =>
  platform === 'ios' ? 'apple' : platform === 'android' ? 'google' : null

export const isOffered = (provider: WalletProvider, availability: WalletAvailability): boolean =>
  provider === 'apple' ? availability.appleWallet : availability.googleWallet

/** The backend lacks what it needs to make passes, so trying again will not help. */
export const isWalletUnavailable = ({ problem, message }: OrvoApiError): boolean =>
  problem === 'service_unavailable' &&
  /^(WalletPassNotConfiguredError|WalletPassSigningError|GoogleWalletSigningError|ConfigurationError):/.test(
    message,
  )

/** What to tell of an attempt to add a pass; nothing when there is nothing to tell. */
export function walletAlertFor(
  provider: WalletProvider,
  result: WalletAddResult,
): WalletAlert | null {
  if (result.status === 'not_opened') {
    return { title: 'Could not open the pass', message: 'Please try again.' }
  }
  if (result.status !== 'failed') return null
  const { error } = result
  const { name, failedTitle, offBody } = WALLET_COPY[provider]
  if (isWalletUnavailable(error)) return { title: `${name} is not available`, message: offBody }
  if (error.problem === 'not_found') {
    return {
      title: 'Set up your card first',
      message: `Orvo could not find your card, so there is no pass to add to ${name}.`,
    }
  }
  if (error.code === 'rate_limited') {
    return {
      title: 'Try again later',
      message: 'You asked for many passes in the last hour. Wait a few minutes, then try again.',
    }
  }
  return { title: failedTitle, message: userMessageFor(error) }
}
