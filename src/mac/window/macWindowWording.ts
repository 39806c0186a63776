/** What the app says inside the window of its Mac companion. */
export const MAC_WINDOW_WORDING = {
  checking: 'Checking sign-in',
  signingInTitle: 'Signing you in…',
  signingInBody: 'Orvo for Mac is signing you in.',
  signInTitle: 'Sign in to Orvo',
  signInBody: 'Your browser will open. Press Continue there and come back.',
  signIn: 'Sign in',
  browserOpened: 'Waiting for you to press Continue in your browser.',
  browserFailed:
    'Orvo for Mac could not open your browser. Try again, or use your email and password here.',
  usePassword: 'Use email and password here instead',
  back: 'Back',
  pausedTitle: 'Sign in to Orvo',
  pausedBody: 'Orvo for Mac is signed in. Press Continue to open Orvo here.',
  continue: 'Continue',
  failedTitle: 'Could not sign you in',
  failedUnavailable:
    'Orvo for Mac could not reach Orvo just now. Check your connection and try again.',
  failedLimited: 'Too many sign-in attempts. Wait a minute, then try again.',
  failedSignIn:
    'Signing in from Orvo for Mac did not work this time. Try again, or use your email and password here.',
  failedNoAnswer: 'Orvo for Mac did not answer. Try again, or use your email and password here.',
  failedBind: 'Orvo could not finish signing in. Try again.',
  tryAgain: 'Try again',
  finishWithPassword: 'Finish signing in with your email and password',
  accountSwitch:
    'This window was signed in to a different account than Orvo for Mac. Switching to the account Orvo for Mac uses.',
  signedOutHereTitle: 'Sign in to Orvo',
  signedOutHereBody:
    'You signed out here, but Orvo for Mac is still signed in. Choose Sign out in the Orvo menu to stop it recording to your account.',
  signOutConfirmBody:
    'This also signs Orvo for Mac out on this Mac, so it stops sending recordings.',
  recordInMenuBar:
    'Record with the Record button at the top of this window or from the Orvo icon in the menu bar.',
  meetingsEmpty:
    'Record with the Record button at the top of this window or from the Orvo icon in the menu bar. You can also upload a file.',
  close: 'Close',
}
