import type { CalendarProvider } from '@/foundations/api/accountRecords'

export const CALENDARS_INTRO =
  'Connect a calendar and Orvo shows your coming meetings on Today, with a button to record each one. Orvo reads the title, the time, who is invited and the meeting link. It never changes your calendar.'
export const DISCONNECT_BODY =
  'Orvo stops reading this account and removes its calendars and events from Orvo. Your recordings and recaps stay. Nothing changes in the calendar itself.'
export const DENIED_LINE = 'Orvo was not given access, so nothing was connected.'

export const PROVIDER_LABELS: Record<CalendarProvider, string> = {
  google: 'Google Calendar',
  microsoft: 'Outlook',
}

export const CALENDAR_WORDING = {
  notOffered: 'Calendars cannot be connected right now.',
  atLimit: (limit: number) =>
    `You can connect up to ${limit} accounts. Disconnect one to add another.`,
  lostAccess: (provider: string) => `${provider}. Orvo lost access. Reconnect to see its meetings.`,
}

export const CALLBACK_WORDING = {
  working: 'Connecting your calendar',
  handoffTitle: 'Opening Orvo',
  handoffBody: 'If Orvo does not open, tap the button.',
  handoffButton: 'Open Orvo',
  signedOutTitle: 'Sign in to finish connecting',
  signedOutBody: 'Sign in to Orvo, then start again from Settings, Calendars.',
  signedOutButton: 'Sign in',
  invalidTitle: 'This link is not complete',
  invalidBody: 'Start again from Settings, Calendars.',
  failedTitle: 'Could not connect your calendar',
  back: 'Back to Calendars',
}
