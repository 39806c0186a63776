/**
 * Runs operations one after another. A file that is read, changed and written back must never be in two
 * hands at once.
 */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve()
  return <Value>(operation: () => Promise<Value>): Promise<Value> => {
    const run = last.then(operation)
    last = run.catch(() => {})
    return run
  }
}
