import { AppState } from 'react-native'

/** Tells of each return to the app; gives back how to stop listening. */
export function onForeground(returned: () => void): () => void {
  const changes = AppState.addEventListener('change', (state) => {
    if (state === 'active') returned()
  })
  return () => changes.remove()
}
