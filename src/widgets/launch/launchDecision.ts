import { isRecordingPath } from '@/ui/navigation/recordingPaths'

import type { WidgetLink } from './widgetLinks'

export type LaunchRequest = {
  action: WidgetLink['action']
  /** A widget of ours has asked, and not just anybody who can open a link. */
  trusted: boolean
  identityId?: string | null
}

/** The app at the moment of the request. */
export type LaunchContext = {
  signedIn: boolean
  /** The path of the screen that shows. */
  pathname: string
  recording: boolean
}

export type LaunchDecision =
  | { open: 'record' | 'debrief' | 'press_recorder' }
  | { open: 'card'; switchTo: string | null }
  | { open: 'nothing'; reason: 'signed_out' | 'busy' | 'untrusted' }

export function launchBlocked(context: LaunchContext): 'signed_out' | 'busy' | null {
  if (!context.signedIn) return 'signed_out'
  return context.recording || isRecordingPath(context.pathname) ? 'busy' : null
}

export function decideLaunch(
  { action, trusted, identityId = null }: LaunchRequest,
  context: LaunchContext,
): LaunchDecision {
  const untrusted = { open: 'nothing', reason: 'untrusted' } as const
  // The record screen knows best what one more press on "record" means, also while it records.
  if (context.signedIn && action === 'record' && context.pathname === '/record') {
    return trusted ? { open: 'press_recorder' } : untrusted
  }
  const reason = launchBlocked(context)
  if (reason) return { open: 'nothing', reason }
  if (action === 'card') return { open: 'card', switchTo: trusted ? identityId : null }
  return trusted ? { open: action } : untrusted
}
