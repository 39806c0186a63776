let sessionId: string | null = null
const listeners = new Set<() => void>()

function change(next: string | null): void {
  sessionId = next
  for (const listener of [...listeners]) listener()
}

/** Who is signed in to the sample Mac window. It starts afresh with each load of the page. */
export const mockMacSession = {
  subscribe(listener: () => void): () => void {
    listeners.add(listener)
    return () => listeners.delete(listener)
  },
  getSnapshot: () => sessionId,
  signIn: (id: string) => change(id),
  signOut: () => change(null),
}
