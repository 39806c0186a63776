import { extractExpoPathFromURL } from 'expo-router/build/fork/extractPathFromURL'

import { heldPage } from '@/foundations/heldPage'
import { closeWhatPageOpened } from '@/ui/stores/resetOpenStores'

/** What follows an address's scheme up to the path: the place a link names first. */
const ADDRESS = /^[a-z][a-z0-9+.-]*:\/\/([^/?#]*)/i

/**
 * Links that the platform's own features open, and pages that a link from outside may never open: a web
 * page must not be able to start the microphone or a Mac's sign-in.
 */
const HELD_BACK = new Set([
  'expo-sharing',
  'live-activity',
  'control',
  'record',
  'debrief',
  'mac-sign-in',
])

/** Pages beside the app: they open above a recording, and lead back to it. */
const BESIDE_APP = new Set(['link', 'oauth'])

export function hostOf(address: string): string | null {
  const authority = ADDRESS.exec(address.trim())?.[1]
  if (authority === undefined) return null
  const host = authority.slice(authority.lastIndexOf('@') + 1).split(':')[0] ?? ''
  return host.toLowerCase() || null
}

function decoded(piece: string): string {
  try {
    return decodeURIComponent(piece).toLowerCase()
  } catch (error) {
    if (error instanceof URIError) return piece.toLowerCase()
    throw error
  }
}

/** As the router reads a path: "(group)" pieces add nothing, "." stays and ".." goes back. */
const isGroup = (piece: string) => piece.startsWith('(') && piece.endsWith(')')

export function firstSegmentOf(link: string): string | null {
  const text = link.trim()
  const path = text.replace(ADDRESS, '').split(/[?#]/)[0] ?? ''
  const pieces = [hostOf(text) ?? '', ...path.split('/')]
    .map(decoded)
    .flatMap((piece) => piece.split('/'))

  const resolved: string[] = []
  for (const piece of pieces) {
    if (piece === '..') resolved.pop()
    else if (piece && piece !== '.') resolved.push(piece)
  }
  return resolved.find((piece) => !isGroup(piece)) ?? null
}

/**
 * Where the router itself takes a link. It reads more into one than anybody writes on purpose: backslashes,
 * tabs inside a word, a scheme without slashes, and links inside those of development tools.
 */
function pathInRouter(link: string): string {
  try {
    return new URL(extractExpoPathFromURL([], link), 'file:').pathname
  } catch {
    // What is no address to the router opens the first page.
    return '/'
  }
}

const isHeldBack = (link: string) => HELD_BACK.has(firstSegmentOf(link) ?? '')

/**
 * Asked for every link that opens or reaches the app: the path to open, or null to stay where we are. A
 * recording is only left by a press in Orvo.
 */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }) {
  const inRouter = pathInRouter(path)
  if (isHeldBack(path) || isHeldBack(inRouter)) return initial ? '/' : null
  if (heldPage() && !BESIDE_APP.has(firstSegmentOf(inRouter) ?? '')) return null
  closeWhatPageOpened()
  return path
}
