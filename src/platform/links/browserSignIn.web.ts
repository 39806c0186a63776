import type { OpenSignIn, SignInPlatform } from './browserSignIn.types'

export const signInPlatform: SignInPlatform = 'web'

export const openSignIn: OpenSignIn = (url) =>
  new Promise((resolve) => {
    // The browser's back button may bring this page back just as it was left.
    window.addEventListener('pageshow', () => resolve(null), { once: true })
    window.location.assign(url)
  })
