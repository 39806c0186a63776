import { onForeground } from '@/platform/onForeground'

export const EXPORT_CHECK_FIRST_MS = 3000
export const EXPORT_CHECK_MAX_MS = 30_000
export const EXPORT_CHECK_GIVE_UP_MS = 600_000

export type ExportChecks = {
  /**
   * Asks how far the export is, and answers whether it is still being made. `isCurrent` turns false once
   * nobody waits for this reply any more.
   */
  check: (isCurrent: () => boolean) => Promise<boolean>
  onGiveUp: () => void
}

/** One chain of checks with ever longer waits. A return to the app checks at once. */
export function startExportChecks({ check, onGiveUp }: ExportChecks): () => void {
  const startedAt = Date.now()
  let timer: ReturnType<typeof setTimeout> | undefined
  let attempt = 0
  /** Raised by each check and by the end, so that an older reply counts no more. */
  let turn = 0

  function schedule() {
    if (Date.now() - startedAt >= EXPORT_CHECK_GIVE_UP_MS) return onGiveUp()
    const wait = Math.min(EXPORT_CHECK_FIRST_MS * 2 ** attempt, EXPORT_CHECK_MAX_MS)
    attempt += 1
    timer = setTimeout(() => void checkNow(), wait)
  }

  async function checkNow() {
    clearTimeout(timer)
    turn += 1
    const mine = turn
    const isCurrent = () => mine === turn
    const isWorking = await check(isCurrent)
    if (isWorking && isCurrent()) schedule()
  }

  schedule()
  const stopListening = onForeground(() => void checkNow())
  return () => {
    turn += 1
    clearTimeout(timer)
    stopListening()
  }
}
