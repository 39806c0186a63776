import { createStore } from '@/foundations/createStore'

const sessionId = createStore<string | null>(null)

/** Who is signed in to the sample Mac window. It starts afresh with each load of the page. */
export const mockMacSession = {
  subscribe: sessionId.subscribe,
  getSnapshot: sessionId.get,
  signIn: (id: string) => sessionId.set(id),
  signOut: () => sessionId.set(null),
}
