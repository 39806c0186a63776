import { ANDROID_PACKAGE, SHARED_IMPORTS_DIRECTORY } from './sharedSettings'

export const UNNAMED_SHARE = 'Shared recording'
const NAME_LENGTH = 120

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

const withoutQuery = (address: string) => address.split(/[?#]/, 1)[0] ?? ''
const lastOf = (path: string, separator: string | RegExp) => path.split(separator).at(-1) ?? ''

const CONTENT_ADDRESS =
  /^content:\/\/(?:\d{1,9}@)?([\w-]+(?:\.[\w-]+)*)((?:[/?][\w.~!$&'()*+,;=:%/?@-]*)?)$/
const DOT_SEGMENT = /^(?:\.|%2e){1,2}$/i

/**
 * The address when the app may read it, else null. Another app could name one of this app's own
 * providers, or climb out of the folder that it was given leave to share.
 */
export function canonicalContentUri(address: string, ownPackage = ANDROID_PACKAGE): string | null {
  const [, authority = '', rest = ''] = CONTENT_ADDRESS.exec(address) ?? []
  if (!authority) return null
  const own = ownPackage.toLowerCase()
  if (`${authority.toLowerCase()}.`.startsWith(`${own}.`)) return null

  const escapes = rest.split('%').slice(1)
  const isPrintable = (escape: string) => {
    const value = /^[\da-f]{2}/i.test(escape) ? parseInt(escape.slice(0, 2), 16) : -1
    return value >= 32 && value !== 127
  }
  if (!escapes.every(isPrintable)) return null

  const segments = (rest.split('?', 1)[0] ?? '').split('/').slice(1)
  const isPlain = (segment: string, index: number) =>
    !DOT_SEGMENT.test(segment) && (segment !== '' || index === segments.length - 1)
  return segments.every(isPlain) ? address : null
}

export const isAcceptableContentUri = (address: string): boolean =>
  canonicalContentUri(address) !== null

export const fileNameFromUri = (address: string): string =>
  decoded(lastOf(withoutQuery(address), '/'))

const UNSPEAKABLE = /[\u0000-\u001f\u007f-\u009f:]/g

/** A name that another app gave, made fit to be shown and to be sent on. */
export function cleanSharedName(name: unknown): string {
  if (typeof name !== 'string') return UNNAMED_SHARE
  const clean = lastOf(name, /[/\\]/).replace(UNSPEAKABLE, '').trim().slice(0, NAME_LENGTH)
  return /^\.{0,2}$/.test(clean) ? UNNAMED_SHARE : clean
}

/** Many apps end their addresses in a number, which is no name. */
export function androidShareName(address: string): string {
  const name = cleanSharedName(fileNameFromUri(address))
  return /\.[a-z\d]{1,5}$/i.test(name) ? name : UNNAMED_SHARE
}

/** One form for every way in which the system writes the path of a file. */
export function normalizeFilePath(address: string): string {
  const path = decoded(withoutQuery(address.trim().replace(/^file:\/\//i, '')))
  const segments: string[] = []
  for (const segment of path.split('/')) {
    if (segment === '..') segments.pop()
    else if (segment !== '' && segment !== '.') segments.push(segment)
  }
  return `/${segments.join('/')}`.replace(/^\/private(?=\/var\/)/, '')
}

export function isInsideContainer(address: string, folder: string): boolean {
  const outer = normalizeFilePath(folder)
  return outer !== '/' && normalizeFilePath(address).startsWith(`${outer}/`)
}

const SHARED_FILE = /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}\.[a-z\d]{1,5}$/i

/** Whether a share extension left this file, with a note beside it. */
export function isSharedImport(address: string, container: string): boolean {
  const folder = `${normalizeFilePath(container)}/${SHARED_IMPORTS_DIRECTORY}/`
  const path = normalizeFilePath(address)
  return path.startsWith(folder) && SHARED_FILE.test(path.slice(folder.length))
}

export const noteUriFor = (address: string): string =>
  withoutQuery(address).replace(/\.[^.]*$/, '.json')

export type ShareNote = { name: string; size: number | null; tooLarge: boolean }

export function parseShareNote(text: string): ShareNote | null {
  let note: unknown
  try {
    note = JSON.parse(text)
  } catch {
    return null
  }
  if (typeof note !== 'object' || note === null) return null
  const { name, size, tooLarge } = note as Record<string, unknown>
  return {
    name: cleanSharedName(name),
    size: typeof size === 'number' && Number.isFinite(size) && size >= 0 ? size : null,
    tooLarge: tooLarge === true,
  }
}
