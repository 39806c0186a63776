import { warn } from './warn'

type Discardable = { discard: () => Promise<void> }

const sessions = new Set<Discardable>()

/** From the moment a recorder's screen appears until it goes. */
export function sessionOpened(session: Discardable): () => void {
  sessions.add(session)
  return () => void sessions.delete(session)
}

/** Stops what is being recorded right now and throws it away. Never rejects. */
export async function discardOpenSessions(): Promise<void> {
  for (const session of [...sessions]) {
    await session
      .discard()
      .catch((error: unknown) => warn('could not discard a running recording', error))
  }
}
