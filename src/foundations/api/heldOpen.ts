/**
 * Something that is open while anything holds it, and closes for good after the last one let go.
 * React may run a clean-up and its effect again at once; what is taken up again at once stays open.
 */
export function heldOpen(close: () => void): { hold: () => () => void } {
  let holders = 0
  let closed = false

  return {
    hold() {
      holders += 1
      return () => {
        holders -= 1
        queueMicrotask(() => {
          if (holders > 0 || closed) return
          closed = true
          close()
        })
      }
    },
  }
}
