import { Linking } from 'react-native'

/** The link that launched the app, for as long as the app runs. */
export const launchLink = (): Promise<string | null> => Linking.getInitialURL()

/** Tells of each link that reaches the running app; gives back how to stop listening. */
export function onLink(arrived: (link: string) => void): () => void {
  const links = Linking.addEventListener('url', ({ url }) => arrived(url))
  return () => links.remove()
}
