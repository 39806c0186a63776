/** Linking a Mac with the code it shows. */
export const LINK_WORDING = {
  pageTitle: 'Link your Mac',
  enterTitle: 'Link Orvo for Mac',
  enterBody: 'Type the code Orvo for Mac shows on your Mac.',
  codeLabel: 'Code from your Mac',
  codeHint: '8 letters, like MPTW-RXZL',
  codeInvalid: 'Use the 8 letters your Mac shows, like MPTW-RXZL.',
  continue: 'Continue',
  signedOutTitle: 'Sign in to link your Mac',
  signedOutBody: 'Sign in to Orvo. You will come back here to approve your Mac.',
  signIn: 'Sign in',
  checking: 'Checking the code',
  askTitle: 'Link this Mac to your Orvo account?',
  accountLabel: 'Orvo account',
  accountUnknown: 'This account (no email on file)',
  macLabel: 'Mac',
  codeShownLabel: 'Code',
  requestedLabel: 'Started',
  matchLine: 'Check that your Mac shows the same code.',
  whatItDoes:
    'Orvo for Mac will be able to upload your recordings to this account and show your name and email address. It cannot read your meetings, transcripts, recaps or people.',
  warning:
    'Approve only if you just started this on your own Mac. If someone sent you this link, press Cancel.',
  approve: 'Approve',
  cancel: 'Cancel',
  approvedTitle: 'Approved',
  approvedBody:
    'Go back to your Mac. It finishes linking on its own in a few seconds, then shows your name.',
  approvedMistake: 'Approved by mistake? You can still cancel until your Mac finishes.',
  withdraw: 'Cancel this link',
  tooLateTitle: 'This link can no longer be cancelled',
  tooLateBody:
    'Either your Mac already finished linking, or the 10 minutes ran out and nothing was linked. Check Settings, Your Macs: if the Mac is there and you do not want it, unlink it.',
  deniedTitle: 'Nothing was linked',
  deniedBody: 'You can close this page. To link later, start again on your Mac.',
  notFoundTitle: 'This code does not work',
  notFoundBody:
    'It may be mistyped, more than 10 minutes old, or already used. Start again on your Mac, or type the new code.',
  failedTitle: 'Could not link your Mac',
  limit:
    'You have 10 Macs linked, the most Orvo allows. Unlink one in Settings, Your Macs, then try again.',
  tryAgain: 'Try again',
  yourMacs: 'Your Macs',
  done: 'Done',
}

/** Signing Orvo for Mac in through the Mac's web browser. */
export const SIGN_IN_WORDING = {
  signedOutTitle: 'Sign in to Orvo for Mac',
  signedOutBody: 'Sign in to Orvo first. You will come back here to finish.',
  signIn: 'Sign in',
  title: 'Sign in to Orvo for Mac?',
  accountLabel: 'Orvo account',
  accountUnknown: 'This account',
  macLabel: 'Mac',
  macNameUnknown: 'A Mac (it gave no name)',
  macNameNote: 'The name comes from the link. Orvo cannot check it.',
  whatItDoes:
    'Orvo for Mac will be signed in to this account. It can upload recordings, and show and change everything in your Orvo account, the same as this website.',
  warning:
    'Continue only if you just clicked Sign in in Orvo for Mac. If someone sent you this link, press Cancel.',
  continue: 'Continue',
  cancel: 'Cancel',
  working: 'Signing in',
  handedTitle: 'Go back to Orvo for Mac',
  handedBody: 'It finishes signing in on its own.',
  openApp: 'Open Orvo for Mac',
  nothingHappened:
    'Nothing happened? Make sure Orvo for Mac is open, then start again from its menu.',
  expiredTitle: 'This sign-in expired',
  expiredBody: 'Start again from Orvo for Mac.',
  cancelledTitle: 'Cancelled',
  cancelledBody: 'You can close this tab.',
  incompleteTitle: 'This sign-in link is not complete',
  incompleteBody: 'Start again from Orvo for Mac.',
  limitTitle: 'You have 10 Macs signed in',
  limitBody:
    'That is the most Orvo allows. Remove one in Settings, Your Macs, then start again from Orvo for Mac.',
  yourMacs: 'Your Macs',
  rateLimited: 'Too many sign-ins in a short time. Wait a few minutes, then try again.',
  deleting: 'Your account is being deleted, so Orvo for Mac cannot sign in to it.',
  failedTitle: 'Could not sign in',
  genericFailure: 'Could not sign in. Try again.',
  tryAgain: 'Try again',
  notOnPhoneTitle: 'Open this on your Mac',
  notOnPhoneBody:
    'Orvo for Mac signs in from a web browser on your Mac. Start from Orvo for Mac there.',
  backToToday: 'Back to Today',
}

/** The list of Macs in the settings. */
export const MACS_WORDING = {
  settingsRow: 'Your Macs',
  intro:
    'Macs on your account. A Mac signed in from Orvo for Mac can open Orvo as you, with everything you can see and do here. A Mac linked with a code can only upload recordings and show your name and email address.',
  kindSignedIn: 'Signed in: can open Orvo as you',
  kindLinked: 'Linked with a code: uploads recordings only',
  empty: 'No Mac is linked. Install Orvo for Mac and choose Link to Orvo there.',
  loading: 'Loading your Macs',
  loadFailed: 'Could not load your Macs',
  linkedOn: (date: string) => `Linked ${date}`,
  lastUsed: (date: string) => `last used ${date}`,
  neverUsed: 'not used yet',
  unlink: 'Unlink',
  unlinkTitle: (name: string) => `Unlink ${name}?`,
  unlinkBody:
    'This Mac stops uploading to your account at once. Recordings already uploaded stay. To use it again, link it again from the Mac.',
  unlinkFailed: 'Could not unlink this Mac.',
  idleNote: 'A Mac not used for 90 days is unlinked on its own.',
  signOutAll: 'Sign out of all Macs',
  signOutAllTitle: 'Sign out of all Macs?',
  signOutAllBody:
    'Every Mac on your account is signed out at once. Recordings already uploaded stay. To use a Mac again, sign in from it.',
  signOutAllDone: (count: number) =>
    count === 1 ? '1 Mac signed out.' : `${count} Macs signed out.`,
  signOutAllFailed: 'Could not sign out of all Macs.',
}

/** Telling of a Mac that has signed in. */
export const SIGN_IN_NOTICE_WORDING = {
  label: 'New Mac sign-in',
  body: (name: string, when: string) =>
    `A Mac signed in to your account: ${name}, ${when}. Not you? Remove it.`,
  remove: 'Remove',
  itWasMe: 'It was me',
  removeHint: (name: string) => `Signs ${name} out of your account at once`,
  itWasMeHint: 'Keeps this Mac and hides this notice',
  removed: (name: string) =>
    `${name} was removed. If it was not you, also reset your password: sign out, then choose Forgot password.`,
  removeFailed: 'Could not remove this Mac.',
  dismissFailed: 'Could not hide this notice.',
}
