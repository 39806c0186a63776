import { homeScreen } from '@/platform/homeScreen'
import { files } from '@/platform/storage/files'
import { filesNow } from '@/platform/storage/filesNow'
import { APP_GROUP_ID } from '@/recording/import/sharedSettings'
import { describeFsError } from '@/recording/store/recordingErrors'

// modules/home-screen/extension/SharedFiles.swift knows these names too.
export const WIDGET_DIRECTORY = 'OrvoWidgets'
export const SNAPSHOT_FILE = 'cards.json'
export const TICKET_FILE = 'launch-ticket.json'
export const OWNER_FILE = '.owner'
export const PRIVATE_DIRECTORY = 'OrvoPrivate'
export const SECRET_FILE = 'launch-secret'

export const TEMP_SUFFIX = '.tmp'
const STATE_FILE = 'widget-state.json'

/** The folder that app and widgets share. Each step is over when it returns, or throws. */
export type WidgetFiles = {
  read(name: string): string | null
  /** A reader meets the old text or the new one, never a part. */
  write(name: string, text: string): void
  remove(name: string): void
  /** Empties the folder, or makes it. */
  reset(): void
  reloadWidgets(): void
}

/** What widgets must not be able to write, and the secret that they copy into their tickets. */
export type WidgetPrivate = {
  readState(): string | null
  writeState(text: string): void
  readSecret(): string | null
  writeSecret(text: string): void
  removeSecret(): void
}

type Steps = {
  write(name: string, text: string): void
  replace(from: string, to: string): void
  remove(name: string): void
}

export const stepsIn = (directory: string): Steps => ({
  write: (name, text) => filesNow.writeText(directory + name, text),
  replace: (from, to) => homeScreen?.replaceFile(directory + from, directory + to),
  remove(name) {
    if (filesNow.stat(directory + name).exists) filesNow.remove(directory + name)
  },
})

export function writeWhole(steps: Steps, name: string, text: string): void {
  const temporary = name + TEMP_SUFFIX
  steps.write(temporary, text)
  try {
    steps.replace(temporary, name)
  } catch (error) {
    try {
      steps.remove(temporary)
    } catch (failure) {
      console.warn(`[widgets] could not remove a temporary file: ${describeFsError(failure)}`)
    }
    throw error
  }
}

/** The whole texts of one folder, which is made when something is first written. */
function textsIn(directory: string) {
  const steps = stepsIn(directory)
  return {
    read: (name: string) =>
      filesNow.stat(directory + name).exists ? filesNow.readText(directory + name) : null,
    write(name: string, text: string) {
      filesNow.makeFolder(directory)
      writeWhole(steps, name, text)
    },
    remove: steps.remove,
  }
}

function sharedFolder(name: string): string | null {
  const container = homeScreen && filesNow.sharedContainer(APP_GROUP_ID)
  return container ? `${container.replace(/\/$/, '')}/${name}/` : null
}

function once<T>(make: () => T): () => T {
  let made: { value: T } | undefined
  return () => (made ??= { value: make() }).value
}

/** null wherever there are no home-screen widgets. */
export const nativeWidgetFiles = once((): WidgetFiles | null => {
  const system = homeScreen
  const directory = sharedFolder(WIDGET_DIRECTORY)
  if (!directory || !system) return null
  return {
    ...textsIn(directory),
    reset() {
      filesNow.removeFolder(directory)
      filesNow.makeFolder(directory)
    },
    reloadWidgets: () => system.reloadWidgets(),
  }
})

export const nativeWidgetPrivate = once((): WidgetPrivate | null => {
  const sharedDirectory = sharedFolder(PRIVATE_DIRECTORY)
  if (!sharedDirectory) return null
  const own = textsIn(`${files.documents}${PRIVATE_DIRECTORY}/`)
  const shared = textsIn(sharedDirectory)
  return {
    readState: () => own.read(STATE_FILE),
    writeState: (text) => own.write(STATE_FILE, text),
    readSecret: () => shared.read(SECRET_FILE),
    writeSecret: (text) => shared.write(SECRET_FILE, text),
    removeSecret: () => shared.remove(SECRET_FILE),
  }
})
