import type { ConvexServer } from './convexServer'

/**
 * A WebSocket class for the real client that reaches the server without a network, so that a test can
 * move the clock by hand. While `line.down`, connections end and new ones fail.
 */
export function socketTo(server: ConvexServer, line: { down: boolean } = { down: false }) {
  const soon = (work: () => void) => void Promise.resolve().then(work)

  class DirectSocket {
    onopen?: () => void
    onmessage?: (event: { data: string }) => void
    onclose?: (event: { code: number; reason: string }) => void
    onerror?: () => void
    private connection: ReturnType<ConvexServer['connect']> | undefined

    constructor() {
      soon(() => {
        if (line.down) return this.end()
        this.connection = server.connect({
          send: (data) => soon(() => this.onmessage?.({ data })),
          close: () => soon(() => this.end()),
        })
        this.onopen?.()
      })
    }

    send(text: string) {
      this.connection?.receive(text)
    }

    close() {
      soon(() => this.end())
    }

    private end() {
      this.connection?.closed()
      this.onclose?.({ code: 1000, reason: '' })
    }
  }
  return DirectSocket as unknown as typeof WebSocket
}
