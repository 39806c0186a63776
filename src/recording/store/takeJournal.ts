import type { MeetingSource } from '@/foundations/api/meetingRecords'
import { captureException } from '@/foundations/reporting/reporting'
import { claimFile } from '@/platform/otherWindows'
import { files } from '@/platform/storage/files'

import { createQueue } from './createQueue'
import { describeFsError } from './recordingErrors'
import { readWholeText, removeWholeText, writeWholeText } from './wholeTexts'

/** A take that is being recorded. */
export type RawTakeNote = {
  uri: string
  startedAt: string
  /** The source of the meeting that it becomes if the app dies before it is saved. */
  capture: MeetingSource
  contentType: string
  /** With its leading dot. */
  extension: string
  calendarEventId?: string
}

const SOURCES: readonly unknown[] = [
  'in_person',
  'web_recorder',
  'import',
  'debrief',
] satisfies MeetingSource[]

const journalIn = (folder: string) => `${folder}raw-takes.journal`

/**
 * The takes of one user that are not saved yet. Rejects when the file cannot be read: whoever took that
 * for an empty journal would write over the notes in it.
 */
export async function readJournal(folder: string): Promise<RawTakeNote[]> {
  const text = await readWholeText(journalIn(folder))
  const entries = text === null ? [] : entriesOf(text)
  const notes = entries.filter(isNote)
  const dropped = entries.length - notes.length
  if (dropped > 0) console.warn(`[recording] dropped ${dropped} malformed raw-take note(s)`)
  return notes
}

export type TakeJournal = ReturnType<typeof takeJournalIn>

export function takeJournalIn(folder: string) {
  const inTurn = createQueue(journalIn(folder))

  const change = (edit: (notes: RawTakeNote[]) => RawTakeNote[]) =>
    inTurn(async () => {
      const notes = await readJournal(folder)
      const next = edit(notes)
      if (next.length === notes.length) return
      if (next.length === 0) await removeWholeText(journalIn(folder))
      else await writeWholeText(journalIn(folder), JSON.stringify(next))
    })

  return {
    read: () => inTurn(() => readJournal(folder)),

    async note(note: RawTakeNote): Promise<void> {
      claimFile(note.uri)
      await files.makeFolder(folder)
      await change((notes) =>
        notes.some(({ uri }) => uri === note.uri) ? notes : [...notes, note],
      )
    },

    /** Never fails: a note too many does no harm, its take is looked for again. */
    async forget(takeUri: string): Promise<void> {
      try {
        await change((notes) => notes.filter(({ uri }) => uri !== takeUri))
      } catch (error) {
        console.warn(`[recording] could not update the raw-take journal: ${describeFsError(error)}`)
        captureException(error, 'recording.journal')
      }
    },
  }
}

function entriesOf(text: string): unknown[] {
  try {
    const value: unknown = JSON.parse(text)
    return Array.isArray(value) ? value : []
  } catch (error) {
    console.warn(
      `[recording] the raw-take journal is unreadable; treating it as empty: ${describeFsError(error)}`,
    )
    return []
  }
}

function isNote(value: unknown): value is RawTakeNote {
  const note = (value ?? {}) as Record<keyof RawTakeNote, unknown>
  return (
    [note.uri, note.startedAt, note.contentType, note.extension].every(isText) &&
    SOURCES.includes(note.capture) &&
    (note.calendarEventId === undefined || isText(note.calendarEventId))
  )
}

const isText = (value: unknown) => typeof value === 'string'
