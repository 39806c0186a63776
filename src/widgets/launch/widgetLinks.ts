import { SHORTEST_SECRET } from './tickets'

/** What a widget asks for by opening a link. Any other app can write such a link too. */
export type WidgetLink = {
  action: 'record' | 'debrief' | 'card'
  /** Shows that a widget of ours wrote the link. */
  key: string | null
  identityId: string | null
}

const CONTROL_LINK = /^orvo:\/\/control\/(record|debrief|card)\/?(?:\?([^#]*))?(?:#.*)?$/is

export function parseWidgetLink(text: string): WidgetLink | null {
  const [, action, query = ''] = CONTROL_LINK.exec(text.trim()) ?? []
  if (!action) return null
  const values = new Map(query.split('&').flatMap(readPiece))
  return {
    action: action.toLowerCase() as WidgetLink['action'],
    key: values.get('key') || null,
    identityId: values.get('identity') || null,
  }
}

function readPiece(piece: string): [string, string][] {
  const equals = piece.indexOf('=')
  if (equals <= 0) return []
  try {
    return [
      [decodeURIComponent(piece.slice(0, equals)), decodeURIComponent(piece.slice(equals + 1))],
    ]
  } catch {
    // A broken escape spoils its own piece only.
    return []
  }
}

export const keyMatches = (given: string | null, current: string | null): boolean =>
  given !== null && given.length >= SHORTEST_SECRET && given === current
