import { openAuthSessionAsync } from 'expo-web-browser'

import type { OpenSignIn, SignInPlatform } from './browserSignIn.types'

/** Both phones come back by the app's own link, which the backend knows by this name. */
export const signInPlatform: SignInPlatform = 'ios'

export const openSignIn: OpenSignIn = async (url, returnUrl) => {
  const ended = await openAuthSessionAsync(url, returnUrl)
  return ended.type === 'success' ? ended.url : null
}
