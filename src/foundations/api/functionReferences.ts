import { anyApi, getFunctionName, type FunctionReference } from 'convex/server'

import type {
  AccountJob,
  AppVersion,
  Calendar,
  CalendarConnections,
  CalendarEvent,
  Card,
  CardInput,
  Identity,
  LegacyAiConsent,
  LinkedMac,
  MacLinkRequest,
  Me,
  Page,
  PublicCard,
  SignInNotice,
  UploadTicket,
  User,
  WebsiteLogo,
  WebsiteLogoCandidate,
} from './accountRecords'
import type {
  CompleteReply,
  DebriefPrepareInput,
  Fact,
  Followup,
  KeepWarmDraft,
  Meeting,
  MeetingDetail,
  MeetingFacts,
  MeetingListItem,
  MemorySettings,
  Person,
  PersonBrief,
  PersonDetail,
  PersonEvent,
  PersonFactsPage,
  PersonListItem,
  PlaybackAvailability,
  PlaybackLink,
  PrepareReply,
  PromiseRecord,
  PromiseStatus,
  ReachOutChannel,
  Recap,
  RecapRevision,
  RecordingCompleteInput,
  RecordingPrepareInput,
  Reminder,
  SelfiePhotoLink,
  SpeakerLabel,
  TodayPayload,
  Transcript,
  TranscriptionRetryReply,
} from './meetingRecords'
import type {
  AccountChanges,
  CalendarFinish,
  CalendarStart,
  CardChoice,
  FactChanges,
  FactMentionSide,
  FollowupSent,
  IdentityChanges,
  IdentityFilter,
  LogoUpload,
  MacSignInRequest,
  MeetingChanges,
  MeetingFilter,
  NewIdentity,
  NewPerson,
  NewReminder,
  NoArguments,
  Paging,
  PeopleFilter,
  PersonChanges,
  PromiseFilter,
  RecapEdit,
  RecapRestore,
  RecapRewrite,
  ReminderChanges,
  ReminderFilter,
  SkippedPrompt,
  SnoozeDays,
  UnlinkAllReason,
} from './operations'

type Query<Arguments extends Record<string, unknown>, Reply> = FunctionReference<
  'query',
  'public',
  Arguments,
  Reply
>
type Mutation<Arguments extends Record<string, unknown>, Reply> = FunctionReference<
  'mutation',
  'public',
  Arguments,
  Reply
>
type Action<Arguments extends Record<string, unknown>, Reply> = FunctionReference<
  'action',
  'public',
  Arguments,
  Reply
>

type OfIdentity = { identityId: string }
type OfPerson = { personId: string }
type OfMeeting = { meetingId: string }

/** Every function of the backend that Orvo calls, by its path. */
type BackendFunctions = {
  identity: {
    me: {
      get: Query<NoArguments, Me | null>
      update: Mutation<AccountChanges, Me>
    }
    users: { ensureViewer: Mutation<NoArguments, User> }
    identities: {
      list: Query<IdentityFilter, Identity[]>
      create: Mutation<NewIdentity, Identity>
      update: Mutation<IdentityChanges & OfIdentity, Identity>
      archive: Mutation<OfIdentity, Identity>
      setDefault: Mutation<OfIdentity, Identity>
      setActive: Mutation<OfIdentity, Identity>
    }
    logos: {
      prepareLogoUpload: Action<LogoUpload, UploadTicket>
      completeLogoUpload: Action<OfIdentity, Identity>
      removeLogo: Mutation<OfIdentity, Identity>
      suggestLogoColors: Action<OfIdentity, { colors: string[] }>
    }
    consent: {
      grantAiProcessingConsent: Mutation<{ version: string }, LegacyAiConsent>
      withdrawAiProcessingConsent: Mutation<NoArguments, null>
    }
    deviceLinks: {
      inspect: Mutation<
        { userCode: string },
        { status: 'found'; request: MacLinkRequest } | { status: 'not_found' }
      >
      approve: Mutation<{ userCode: string }, { status: 'approved' | 'not_found' }>
      deny: Mutation<{ userCode: string }, { status: 'denied' | 'not_found' }>
      list: Query<NoArguments, { devices: LinkedMac[] }>
      unlink: Mutation<{ deviceId: string }, null>
      unlinkAll: Mutation<{ reason: UnlinkAllReason }, { unlinked: number }>
      signInNotices: Query<NoArguments, { notices: SignInNotice[] }>
      dismissSignInNotice: Mutation<{ deviceId: string }, null>
    }
    deviceSignIn: { approve: Action<MacSignInRequest, { code: string; expiresIn: number }> }
  }
  cards: {
    cards: {
      getMine: Query<CardChoice, Card | null>
      putMine: Mutation<CardInput, Card>
      viewPublic: Mutation<{ handle: string }, PublicCard | null>
    }
    brandColors: { suggestWebsiteColors: Action<{ url: string }, { colors: string[] }> }
    brandLogos: {
      suggestWebsiteLogos: Action<{ url: string }, { candidates: WebsiteLogoCandidate[] }>
      fetchWebsiteLogo: Action<{ candidateId: string }, WebsiteLogo>
    }
    wallet: {
      availability: Query<NoArguments, { appleWallet: boolean; googleWallet: boolean }>
      createApplePassLink: Action<CardChoice, { url: string }>
    }
    walletGoogle: { createGoogleSaveLink: Action<CardChoice, { url: string }> }
    selfieViews: { photoUrl: Action<OfPerson, SelfiePhotoLink | null> }
  }
  platform: {
    account: {
      requestExport: Mutation<NoArguments, AccountJob>
      getExport: Action<{ jobId: string }, AccountJob>
      requestDeletion: Mutation<NoArguments, AccountJob>
    }
    appVersion: { get: Query<NoArguments, AppVersion> }
  }
  admin: { access: { me: Query<NoArguments, { isAdmin: boolean; email: string | null }> } }
  people: {
    people: {
      list: Query<PeopleFilter, Page<PersonListItem>>
      get: Query<OfPerson, PersonDetail | null>
      create: Mutation<NewPerson, Person>
      update: Mutation<OfPerson & { patch: PersonChanges }, Person>
      snoozeRhythm: Mutation<OfPerson & { days: SnoozeDays }, Person>
      logReachOut: Mutation<OfPerson & { channel: ReachOutChannel }, Person>
      newCount: Query<NoArguments, number>
      markSeen: Mutation<NoArguments, null>
      remove: Mutation<OfPerson, null>
    }
    timeline: { list: Query<Paging & OfPerson, Page<PersonEvent>> }
    brief: { forPerson: Query<OfPerson, PersonBrief> }
    facts: {
      listForMeeting: Query<OfMeeting, MeetingFacts>
      listForPerson: Query<Paging & OfPerson, PersonFactsPage>
      update: Mutation<FactChanges & { factId: string }, Fact>
      confirmAll: Mutation<OfMeeting, { confirmed: number }>
      remove: Mutation<{ factId: string }, null>
      linkMention: Mutation<{ factId: string; side: FactMentionSide; personId: string }, Fact>
      settings: Query<NoArguments, MemorySettings>
      setMemory: Mutation<{ enabled: boolean }, MemorySettings>
      forgetAll: Mutation<
        NoArguments,
        { deletedFacts: number; deletedEntities: number; done: true }
      >
    }
  }
  recording: {
    meetings: {
      list: Query<MeetingFilter, Page<MeetingListItem>>
      /** `recapShape` names the recap content that `MeetingDetail` holds. */
      get: Query<OfMeeting & { recapShape: 'v5' }, MeetingDetail | null>
      update: Mutation<OfMeeting & { patch: MeetingChanges }, Meeting>
      remove: Mutation<OfMeeting, null>
    }
    recordings: {
      prepare: Action<RecordingPrepareInput, PrepareReply>
      prepareDebrief: Action<DebriefPrepareInput, PrepareReply>
      complete: Action<RecordingCompleteInput, CompleteReply>
    }
    playback: {
      availability: Query<OfMeeting, PlaybackAvailability>
      url: Action<OfMeeting, PlaybackLink>
    }
  }
  transcription: {
    speakers: {
      relabel: Mutation<OfMeeting & { speaker: string; label: SpeakerLabel }, Transcript>
      noneIsMe: Mutation<OfMeeting, Transcript>
    }
    retry: { tryAgain: Mutation<OfMeeting, TranscriptionRetryReply> }
  }
  recap: {
    recaps: {
      listRevisions: Query<OfMeeting, RecapRevision[]>
      restore: Mutation<RecapRestore, Recap>
      update: Mutation<RecapEdit & OfMeeting, Recap>
      regenerate: Mutation<RecapRewrite & OfMeeting, { meeting: Meeting }>
    }
  }
  followup: {
    followups: {
      get: Query<OfMeeting, Followup | null>
      markSent: Mutation<FollowupSent & OfMeeting, Followup>
      skip: Mutation<OfMeeting & { prompt: SkippedPrompt }, null>
    }
    keepWarm: { generate: Action<OfPerson, KeepWarmDraft> }
    today: { get: Query<{ today: string }, TodayPayload> }
    promises: {
      list: Query<PromiseFilter, Page<PromiseRecord>>
      update: Mutation<{ promiseId: string; status: PromiseStatus }, PromiseRecord>
    }
    reminders: {
      list: Query<ReminderFilter, Page<Reminder>>
      create: Mutation<NewReminder, Reminder>
      update: Mutation<ReminderChanges & { reminderId: string }, Reminder>
    }
  }
  calendar: {
    connections: {
      list: Query<NoArguments, CalendarConnections>
      start: Action<CalendarStart, { url: string }>
      finish: Action<CalendarFinish, { accountId: string }>
      setCalendarSync: Mutation<{ calendarId: string; sync: boolean }, Calendar>
      disconnect: Mutation<{ accountId: string }, NoArguments>
    }
    events: {
      refresh: Action<NoArguments, NoArguments>
      upcoming: Query<{ today: string }, { events: CalendarEvent[] }>
    }
  }
}

/**
 * Names a function of the backend: `api.people.people.get` is "people/people:get". Each reading makes
 * a new reference, so compare them by `functionName`.
 */
export const api = anyApi as unknown as BackendFunctions

/** The path of the function that a reference stands for. */
export const functionName: (reference: FunctionReference<any, any>) => string = getFunctionName

export const cardsApi = { getMine: api.cards.cards.getMine, putMine: api.cards.cards.putMine }

export const playbackApi = {
  availability: api.recording.playback.availability,
  url: api.recording.playback.url,
}

export const transcriptionApi = { tryAgain: api.transcription.retry.tryAgain }

export const brandLogosApi = {
  suggestWebsiteLogos: api.cards.brandLogos.suggestWebsiteLogos,
  fetchWebsiteLogo: api.cards.brandLogos.fetchWebsiteLogo,
}

export const deviceLinkApi = {
  inspect: api.identity.deviceLinks.inspect,
  approve: api.identity.deviceLinks.approve,
  deny: api.identity.deviceLinks.deny,
  list: api.identity.deviceLinks.list,
  unlink: api.identity.deviceLinks.unlink,
  unlinkAll: api.identity.deviceLinks.unlinkAll,
  signInNotices: api.identity.deviceLinks.signInNotices,
  dismissSignInNotice: api.identity.deviceLinks.dismissSignInNotice,
}

export const deviceSignInApi = { approve: api.identity.deviceSignIn.approve }

export const calendarApi = {
  connections: api.calendar.connections.list,
  start: api.calendar.connections.start,
  finish: api.calendar.connections.finish,
  setCalendarSync: api.calendar.connections.setCalendarSync,
  disconnect: api.calendar.connections.disconnect,
  refresh: api.calendar.events.refresh,
  upcoming: api.calendar.events.upcoming,
}
