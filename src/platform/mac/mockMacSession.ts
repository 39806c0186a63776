import { createStore } from '@/foundations/createStore'

const current = createStore<string | null>(null)
let made = 0

/** Who is signed in to the sample Mac window. It starts afresh with each load of the page. */
export const mockMacSession = {
  subscribe: current.subscribe,
  getSnapshot: current.get,
  nextSessionId: () => `mock_mac_session_${++made}`,
  signIn: (sessionId: string) => current.set(sessionId),
  signOut: () => current.set(null),
  reset: () => current.set(null),
}
