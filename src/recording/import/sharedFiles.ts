import { randomUUID } from 'expo-crypto'
import { Platform } from 'react-native'

import { RECORDING_LIMITS } from '@/foundations/limits/limits'
import { files } from '@/platform/storage/files'
import { filesNow } from '@/platform/storage/filesNow'

import { activeTakes } from '../store/activeTakes'
import { describeFsError } from '../store/recordingErrors'
import {
  androidShareName,
  canonicalContentUri,
  cleanSharedName,
  fileNameFromUri,
  isAcceptableContentUri,
  isInsideContainer,
  isSharedImport,
  normalizeFilePath,
  noteUriFor,
  parseShareNote,
  UNNAMED_SHARE,
} from './sharedAddresses'
import type { FileProbe } from './sharedItems'
import { APP_GROUP_ID, SHARED_IMPORTS_DIRECTORY } from './sharedSettings'

const STAGING_FOLDER = `${files.cache}shared-import/`
/** Where the system's document picker leaves its copies. */
const PICKER_FOLDER = `${files.cache}DocumentPicker/`

/** The copies that the import screen is working on, whatever route lies above it. */
const wantedCopies = new Set<string>()
export const keepCopy = (address: string): void => void wantedCopies.add(address)
export const letGoOfCopy = (address: string): void => void wantedCopies.delete(address)

let warnedOfAddress = false

/** What lies at an address that another app handed over on Android. */
export function statContentUri(address: string): FileProbe {
  if (!isAcceptableContentUri(address)) return notOurs()
  const name = androidShareName(address)
  return probe(name, () => {
    const { exists, sizeInBytes } = filesNow.stat(address)
    return exists ? { size: sizeInBytes, modifiedAt: null } : null
  })
}

/** The same on an iPhone, where the share extension leaves a copy in the shared container. */
function statContainerFile(address: string): FileProbe {
  const container = filesNow.sharedContainer(APP_GROUP_ID)
  if (!container || !isInsideContainer(address, container)) return notOurs()
  const note = isSharedImport(address, container) ? readNote(noteUriFor(address)) : null
  return probe(note?.name ?? cleanSharedName(fileNameFromUri(address)), () => {
    // A file that was too large to be copied is only known by its note.
    if (note?.tooLarge) return { size: RECORDING_LIMITS.maxBytes + 1, modifiedAt: null }
    const { exists, sizeInBytes, modifiedAt } = filesNow.stat(address)
    return exists ? { size: sizeInBytes ?? note?.size ?? null, modifiedAt } : null
  })
}

export const statSharedFile = (address: string): FileProbe =>
  Platform.OS === 'ios' ? statContainerFile(address) : statContentUri(address)

function notOurs(): FileProbe {
  if (!warnedOfAddress) {
    console.warn('[share] a shared payload is not a content address Orvo may read; it was ignored')
  }
  warnedOfAddress = true
  return { state: 'missing', name: UNNAMED_SHARE }
}

function probe(
  name: string,
  look: () => { size: number | null; modifiedAt: number | null } | null,
): FileProbe {
  try {
    const found = look()
    if (!found) return { state: 'missing', name }
    const { size, modifiedAt } = found
    return { state: 'present', name, size: size && size > 0 ? size : null, modifiedAt }
  } catch (error) {
    return { state: 'unreadable', name, error }
  }
}

function readNote(address: string) {
  try {
    return filesNow.stat(address).exists ? parseShareNote(filesNow.readText(address)) : null
  } catch {
    return null
  }
}

function mayRead(address: string): boolean {
  if (Platform.OS !== 'ios') return canonicalContentUri(address) !== null
  const container = filesNow.sharedContainer(APP_GROUP_ID)
  return container !== null && isInsideContainer(address, container)
}

/** Copies a shared file to a place of our own, before the other app takes it back. */
export function stageSharedFile(
  address: string,
  extension: string,
): { ok: true; uri: string; size: number | null } | { ok: false; error: unknown } {
  const target = `${STAGING_FOLDER}${randomUUID()}${extension}`
  try {
    filesNow.makeFolder(STAGING_FOLDER)
    if (!mayRead(address)) throw new Error('the shared address is not one Orvo may read')
    filesNow.copy(address, target)
    return { ok: true, uri: target, size: filesNow.stat(target).sizeInBytes }
  } catch (error) {
    try {
      if (filesNow.stat(target).exists) filesNow.remove(target)
    } catch (failure) {
      warn('could not delete a half-copied staged file', failure)
    }
    return { ok: false, error }
  }
}

export const discardStagedRecording = (address: string): void =>
  discard(
    address,
    STAGING_FOLDER,
    'a staged recording outside the staging folder was not deleted',
    'could not delete a staged recording',
  )

export const discardPickerCopy = (address: string): void =>
  discard(
    address,
    PICKER_FOLDER,
    "a picked file outside the picker's folder was not deleted",
    'could not delete a picked copy',
  )

function discard(address: string, folder: string, refusal: string, problem: string): void {
  if (!isInsideContainer(address, folder)) return console.warn(`[share] ${refusal}`)
  try {
    if (filesNow.stat(address).exists) filesNow.remove(address)
  } catch (error) {
    warn(problem, error)
  }
}

export const sweepStaging = (keep: readonly string[]): void =>
  sweep('staging', STAGING_FOLDER, keep)

/** Deletes what the document picker left behind, but for one file that is still wanted. */
export const sweepPickerCopies = (keep: string | null): void =>
  sweep('picker', PICKER_FOLDER, keep ? [keep] : [])

/** Deletes what share extensions left behind. All else that is shared with them lies in folders. */
export function sweepContainer(keep: readonly string[]): void {
  const container = Platform.OS === 'ios' ? filesNow.sharedContainer(APP_GROUP_ID) : null
  if (!container) return
  sweep('shared', container, keep)
  sweep('shared', `${container.replace(/\/$/, '')}/${SHARED_IMPORTS_DIRECTORY}/`, [
    ...keep,
    ...keep.map(noteUriFor),
  ])
}

function sweep(label: string, folder: string, keep: readonly string[]): void {
  let found: string[]
  try {
    found = filesNow.filesIn(folder)
  } catch (error) {
    return warn(`could not list the ${label} folder`, error)
  }
  const kept = new Set([...activeTakes(), ...wantedCopies, ...keep].map(normalizeFilePath))
  let deleted = 0
  let failed = 0
  for (const address of found) {
    // The system keeps notes of its own in a shared container.
    if (fileNameFromUri(address).startsWith('.') || kept.has(normalizeFilePath(address))) continue
    try {
      filesNow.remove(address)
      deleted += 1
    } catch (error) {
      failed += 1
      warn(`could not delete a leftover ${label} file`, error)
    }
  }
  if (deleted + failed > 0) {
    const noun = deleted === 1 ? 'file' : 'files'
    console.warn(
      `[share] cleaned the ${label} folder: ${deleted} leftover ${noun} deleted, ${failed} failed`,
    )
  }
}

export const warn = (problem: string, error: unknown): void =>
  console.warn(`[share] ${problem}: ${describeFsError(error)}`)
