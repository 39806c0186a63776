import { SNAPSHOT_FILE, TICKET_FILE } from '../store/widgetFiles'
import type { WidgetFiles, WidgetPrivate } from '../store/widgetFiles'

type Step = keyof WidgetFiles | keyof WidgetPrivate

/** The files that app and widgets share, with a widget that reads and writes them. */
export function widgetFolder() {
  const shared = new Map<string, string>()
  const hidden = new Map<'state' | 'secret', string>()
  const failing = new Set<Step>()
  const folder = { shared, hidden, failing, reloads: 0 }

  const step = (name: Step) => {
    if (failing.has(name)) throw new Error(`no leave to ${name}`)
  }
  const files: WidgetFiles = {
    read: (name) => (step('read'), shared.get(name) ?? null),
    write: (name, text) => (step('write'), void shared.set(name, text)),
    remove: (name) => (step('remove'), void shared.delete(name)),
    reset: () => (step('reset'), shared.clear()),
    reloadWidgets: () => (step('reloadWidgets'), void (folder.reloads += 1)),
  }
  const own: WidgetPrivate = {
    readState: () => (step('readState'), hidden.get('state') ?? null),
    writeState: (text) => (step('writeState'), void hidden.set('state', text)),
    readSecret: () => (step('readSecret'), hidden.get('secret') ?? null),
    writeSecret: (text) => (step('writeSecret'), void hidden.set('secret', text)),
    removeSecret: () => (step('removeSecret'), void hidden.delete('secret')),
  }

  return Object.assign(folder, {
    files,
    own,
    /** What the widgets show. */
    snapshot: () => JSON.parse(shared.get(SNAPSHOT_FILE) ?? 'null'),
    leaveTicket: (changes: object = {}) =>
      shared.set(
        TICKET_FILE,
        JSON.stringify({
          id: 'ticket-1',
          createdAtMs: Date.now(),
          action: 'record',
          secret: hidden.get('secret'),
          ...changes,
        }),
      ),
  })
}
