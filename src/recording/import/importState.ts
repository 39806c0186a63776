import type { AcceptedFile, TakeResult } from './sharedRecording'

export type PickedFile = {
  uri: string
  name: string
  size: number | null
  lastModified: number | null
  check: AcceptedFile
  origin: 'files' | 'share'
  /** The file is a copy made for us, so it can be moved and has to be cleaned up. */
  isCopy: boolean
  /** How many other things were shared with it. */
  ignoredCount: number
}

export type ImportState =
  | { status: 'empty' }
  | { status: 'picked'; picked: PickedFile }
  | { status: 'rejected'; name: string; reason: string }
  | { status: 'saving'; picked: PickedFile }
  | { status: 'save_failed'; picked: PickedFile; error: unknown }

export const pickedIn = (state: ImportState): PickedFile | null =>
  'picked' in state ? state.picked : null

export function stateOfShare(take: TakeResult): ImportState {
  if (take.status === 'none') return { status: 'empty' }
  if (take.status === 'rejected') return take
  const { modifiedAt, ...recording } = take.recording
  return {
    status: 'picked',
    picked: { ...recording, lastModified: modifiedAt, origin: 'share', isCopy: true },
  }
}

/** A file was last written when its conversation was over; some systems give no time, or a wrong one. */
export const startedAtFor = (lastModified: number | null, now: number): string => {
  const isUsable = lastModified !== null && lastModified > 0 && lastModified <= now
  return new Date(isUsable ? lastModified : now).toISOString()
}

export function importEmptyCopy(platform: string): { title: string; shareLine: string | null } {
  if (platform === 'web') {
    return { title: 'Choose a recording from your computer', shareLine: null }
  }
  return {
    title: 'Pick a call recording from Files',
    shareLine:
      platform === 'android' ? null : 'You can also share a recording to Orvo from another app.',
  }
}
