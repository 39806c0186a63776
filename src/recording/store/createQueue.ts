import { runAlone } from '@/platform/otherWindows'

/**
 * Runs operations of one name one after another, also among the windows of a browser. A file that is
 * read, changed and written back must never be in two hands at once.
 */
export function createQueue(name: string) {
  let last: Promise<unknown> = Promise.resolve()
  return <Value>(operation: () => Promise<Value>): Promise<Value> => {
    const run = last.then(() => runAlone(name, operation))
    last = run.catch(() => {})
    return run
  }
}
