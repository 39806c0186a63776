export type LeavingAccount = {
  /** Done when nothing of an account that left is still being taken away. Never rejects. */
  gone(): Promise<void>
  /** How many accounts have left so far, to notice that one left in the meantime. */
  count(): number
  /** Takes away what the account set, once `running`, which may still be setting some, has ended. */
  leave(running?: Promise<unknown>): Promise<void>
}

/** Keeps the notifications of one account from ringing for the next. */
export function createLeavingAccount(cancelAll: () => Promise<unknown>): LeavingAccount {
  let last: Promise<void> = Promise.resolve()
  let count = 0
  return {
    gone: () => last,
    count: () => count,
    leave(running) {
      count += 1
      const cancelled = Promise.allSettled([last, running]).then(
        async () => void (await cancelAll()),
      )
      last = cancelled.catch(() => {})
      return cancelled
    },
  }
}
