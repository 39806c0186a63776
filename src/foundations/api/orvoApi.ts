import type { FunctionArgs, FunctionReference, FunctionReturnType } from 'convex/server'

import { requireFreshConsent } from '@/foundations/consent/consentMemory'
import { apiErrorFromThrown } from '@/foundations/errors/apiErrorFromThrown'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'

import type { CardInput, UploadTicket } from './accountRecords'
import { api } from './functionReferences'
import type {
  DebriefPrepareInput,
  PromiseStatus,
  ReachOutChannel,
  RecordingCompleteInput,
  RecordingPrepareInput,
  SpeakerLabel,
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

/** What the facade needs of a backend client; the live one and the sample one both have it. */
export type BackendClient = {
  query(reference: FunctionReference<'query'>, args: Record<string, unknown>): Promise<unknown>
  mutation(
    reference: FunctionReference<'mutation'>,
    args: Record<string, unknown>,
  ): Promise<unknown>
  action(reference: FunctionReference<'action'>, args: Record<string, unknown>): Promise<unknown>
}

/** Sends a file of this device to storage; `onProgress` hears the part sent, from 0 to 1. */
export type Uploader = (
  ticket: UploadTicket,
  fileUri: string,
  onProgress?: (fraction: number) => void,
  signal?: AbortSignal,
) => Promise<void>

/** When calls may go out; `ViewerReadiness` is one. */
export type ReadinessGate = {
  whenReady(): Promise<void>
  guard<Value>(operation: Promise<Value>): Promise<Value>
}

type CallOptions = { consentAlert?: boolean }

const ALWAYS_OPEN: ReadinessGate = {
  whenReady: () => Promise.resolve(),
  guard: (operation) => operation,
}

export type OrvoApi = ReturnType<typeof createConvexOrvoApi>

/** Every one-shot read, write and upload of the app. All failures are `OrvoApiError`s. */
export function createConvexOrvoApi(
  client: BackendClient,
  uploader: Uploader,
  readiness: ReadinessGate = ALWAYS_OPEN,
) {
  /** `start` sends the request, so it must not run before the backend has accepted the viewer. */
  async function call<Reply>(
    start: () => Promise<Reply>,
    { consentAlert = true }: CallOptions = {},
  ): Promise<Reply> {
    try {
      await readiness.whenReady()
      return await readiness.guard(start())
    } catch (thrown) {
      const error = apiErrorFromThrown(thrown)
      if (error.problem === 'consent_required') requireFreshConsent({ alert: consentAlert })
      throw error
    }
  }

  // The client answers `unknown`; the references know what each function takes and gives.
  const read = <F extends FunctionReference<'query'>>(reference: F, args: FunctionArgs<F>) =>
    call(() => client.query(reference, args) as Promise<FunctionReturnType<F>>)
  const write = <F extends FunctionReference<'mutation'>>(reference: F, args: FunctionArgs<F>) =>
    call(() => client.mutation(reference, args) as Promise<FunctionReturnType<F>>)
  const act = <F extends FunctionReference<'action'>>(
    reference: F,
    args: FunctionArgs<F>,
    options?: CallOptions,
  ) => call(() => client.action(reference, args) as Promise<FunctionReturnType<F>>, options)

  const readPresent = async <F extends FunctionReference<'query'>>(
    what: string,
    reference: F,
    args: FunctionArgs<F>,
  ): Promise<NonNullable<FunctionReturnType<F>>> => {
    const reply = await read(reference, args)
    if (reply === null) throw apiErrorFromProblem('not_found', `${what} not found`)
    return reply
  }

  return {
    // Account and consent
    getMe: () => readPresent('Your Orvo account', api.identity.me.get, {}),
    updateMe: (fields: AccountChanges) => write(api.identity.me.update, fields),
    listIdentities: (options: IdentityFilter = {}) => read(api.identity.identities.list, options),
    createIdentity: (fields: NewIdentity) => write(api.identity.identities.create, fields),
    updateIdentity: (identityId: string, fields: IdentityChanges) =>
      write(api.identity.identities.update, { ...fields, identityId }),
    archiveIdentity: (identityId: string) => write(api.identity.identities.archive, { identityId }),
    setDefaultIdentity: (identityId: string) =>
      write(api.identity.identities.setDefault, { identityId }),
    setActiveIdentity: (identityId: string) =>
      write(api.identity.identities.setActive, { identityId }),
    prepareLogoUpload: (fields: LogoUpload) => act(api.identity.logos.prepareLogoUpload, fields),
    completeLogoUpload: (identityId: string) =>
      act(api.identity.logos.completeLogoUpload, { identityId }),
    removeLogo: (identityId: string) => write(api.identity.logos.removeLogo, { identityId }),
    suggestLogoColors: (identityId: string) =>
      act(api.identity.logos.suggestLogoColors, { identityId }),
    grantAiProcessingConsent: (version: string) =>
      write(api.identity.consent.grantAiProcessingConsent, { version }),
    withdrawAiProcessingConsent: () => write(api.identity.consent.withdrawAiProcessingConsent, {}),

    // Macs
    inspectMacLink: (userCode: string) => write(api.identity.deviceLinks.inspect, { userCode }),
    approveMacLink: (userCode: string) => write(api.identity.deviceLinks.approve, { userCode }),
    denyMacLink: (userCode: string) => write(api.identity.deviceLinks.deny, { userCode }),
    approveMacSignIn: (request: MacSignInRequest) =>
      act(api.identity.deviceSignIn.approve, request),
    listLinkedMacs: () => read(api.identity.deviceLinks.list, {}),
    unlinkMac: async (deviceId: string) => {
      await write(api.identity.deviceLinks.unlink, { deviceId })
    },
    unlinkAllMacs: async (reason: UnlinkAllReason) =>
      (await write(api.identity.deviceLinks.unlinkAll, { reason })).unlinked,
    listMacSignInNotices: () => read(api.identity.deviceLinks.signInNotices, {}),
    dismissMacSignInNotice: async (deviceId: string) => {
      await write(api.identity.deviceLinks.dismissSignInNotice, { deviceId })
    },

    // Cards and brand
    getMyCard: (options: CardChoice = {}) => readPresent('Card', api.cards.cards.getMine, options),
    putMyCard: (input: CardInput) => write(api.cards.cards.putMine, input),
    lookUpPublicCard: (handle: string) => write(api.cards.cards.viewPublic, { handle }),
    suggestWebsiteColors: (url: string) => act(api.cards.brandColors.suggestWebsiteColors, { url }),
    suggestWebsiteLogos: (url: string) => act(api.cards.brandLogos.suggestWebsiteLogos, { url }),
    fetchWebsiteLogo: (candidateId: string) =>
      act(api.cards.brandLogos.fetchWebsiteLogo, { candidateId }),

    // Account jobs and the app's version
    requestExport: () => write(api.platform.account.requestExport, {}),
    getExport: (jobId: string) => act(api.platform.account.getExport, { jobId }),
    requestDeletion: () => write(api.platform.account.requestDeletion, {}),
    getAppVersion: () => read(api.platform.appVersion.get, {}),

    // People and what is remembered about them
    listPeople: (options: PeopleFilter = {}) => read(api.people.people.list, options),
    getPerson: (personId: string) => readPresent('Person', api.people.people.get, { personId }),
    createPerson: (fields: NewPerson) => write(api.people.people.create, fields),
    updatePerson: (personId: string, patch: PersonChanges) =>
      write(api.people.people.update, { personId, patch }),
    snoozeRhythm: (personId: string, days: SnoozeDays) =>
      write(api.people.people.snoozeRhythm, { personId, days }),
    logReachOut: (personId: string, channel: ReachOutChannel) =>
      write(api.people.people.logReachOut, { personId, channel }),
    listPersonTimeline: (personId: string, paging: Paging = {}) =>
      read(api.people.timeline.list, { ...paging, personId }),
    newPeopleCount: () => read(api.people.people.newCount, {}),
    markPeopleSeen: () => write(api.people.people.markSeen, {}),
    deletePerson: async (personId: string) => {
      await write(api.people.people.remove, { personId })
    },
    getPersonBrief: (personId: string) => read(api.people.brief.forPerson, { personId }),
    listMeetingFacts: (meetingId: string) => read(api.people.facts.listForMeeting, { meetingId }),
    listPersonFacts: (personId: string, options: Paging = {}) =>
      read(api.people.facts.listForPerson, { ...options, personId }),
    updateFact: (factId: string, fields: FactChanges) =>
      write(api.people.facts.update, { ...fields, factId }),
    confirmAllFacts: (meetingId: string) => write(api.people.facts.confirmAll, { meetingId }),
    removeFact: (factId: string) => write(api.people.facts.remove, { factId }),
    linkFactMention: (factId: string, side: FactMentionSide, personId: string) =>
      write(api.people.facts.linkMention, { factId, side, personId }),
    getMemorySettings: () => read(api.people.facts.settings, {}),
    setMemory: (enabled: boolean) => write(api.people.facts.setMemory, { enabled }),
    forgetAllFacts: () => write(api.people.facts.forgetAll, {}),

    // Meetings, recordings and playback
    listMeetings: (options: MeetingFilter = {}) => read(api.recording.meetings.list, options),
    getMeeting: (meetingId: string) =>
      readPresent('Meeting', api.recording.meetings.get, { meetingId, recapShape: 'v5' }),
    updateMeeting: (meetingId: string, patch: MeetingChanges) =>
      write(api.recording.meetings.update, { meetingId, patch }),
    deleteMeeting: async (meetingId: string) => {
      await write(api.recording.meetings.remove, { meetingId })
    },
    prepareRecording: (
      input: Omit<RecordingPrepareInput, 'idempotencyKey'>,
      idempotencyKey: string,
    ) => act(api.recording.recordings.prepare, { ...input, idempotencyKey }),
    prepareDebrief: (input: Omit<DebriefPrepareInput, 'idempotencyKey'>, idempotencyKey: string) =>
      act(api.recording.recordings.prepareDebrief, { ...input, idempotencyKey }),
    /** Sends any file to its ticket, logos too. */
    putRecordingFile: (
      ticket: UploadTicket,
      fileUri: string,
      onProgress?: (fraction: number) => void,
      signal?: AbortSignal,
    ) => call(() => uploader(ticket, fileUri, onProgress, signal)),
    completeRecording: (
      recordingId: string,
      fields: Omit<RecordingCompleteInput, 'recordingId' | 'idempotencyKey'>,
      idempotencyKey: string,
    ) => act(api.recording.recordings.complete, { ...fields, recordingId, idempotencyKey }),
    getPlaybackAvailability: (meetingId: string) =>
      read(api.recording.playback.availability, { meetingId }),
    getPlaybackUrl: (meetingId: string) => act(api.recording.playback.url, { meetingId }),

    // Transcripts and recaps
    relabelSpeaker: (meetingId: string, speaker: string, label: SpeakerLabel) =>
      write(api.transcription.speakers.relabel, { meetingId, speaker, label }),
    noneIsMe: (meetingId: string) => write(api.transcription.speakers.noneIsMe, { meetingId }),
    retryTranscription: (meetingId: string) =>
      write(api.transcription.retry.tryAgain, { meetingId }),
    listRecapRevisions: (meetingId: string) => read(api.recap.recaps.listRevisions, { meetingId }),
    restoreRecapRevision: (request: RecapRestore) => write(api.recap.recaps.restore, request),
    updateRecap: (meetingId: string, fields: RecapEdit) =>
      write(api.recap.recaps.update, { ...fields, meetingId }),
    regenerateRecap: (meetingId: string, options: RecapRewrite = {}) =>
      write(api.recap.recaps.regenerate, { ...options, meetingId }),

    // Follow-ups, Today, promises and reminders
    getFollowup: (meetingId: string) =>
      readPresent('Follow-up', api.followup.followups.get, { meetingId }),
    markFollowupSent: (meetingId: string, fields: FollowupSent) =>
      write(api.followup.followups.markSent, { ...fields, meetingId }),
    skipFollowupPrompt: (meetingId: string, prompt: SkippedPrompt) =>
      write(api.followup.followups.skip, { meetingId, prompt }),
    // The person's screen tells of a missing consent itself.
    generateKeepWarm: (personId: string) =>
      act(api.followup.keepWarm.generate, { personId }, { consentAlert: false }),
    getToday: (today: string) => read(api.followup.today.get, { today }),
    listPromises: (options: PromiseFilter) => read(api.followup.promises.list, options),
    updatePromise: (promiseId: string, status: PromiseStatus) =>
      write(api.followup.promises.update, { promiseId, status }),
    listReminders: (options: ReminderFilter = {}) => read(api.followup.reminders.list, options),
    createReminder: (fields: NewReminder) => write(api.followup.reminders.create, fields),
    updateReminder: (reminderId: string, fields: ReminderChanges) =>
      write(api.followup.reminders.update, { ...fields, reminderId }),

    // Calendars
    listCalendarConnections: () => read(api.calendar.connections.list, {}),
    startCalendarConnection: (
      provider: CalendarStart['provider'],
      platform: CalendarStart['platform'],
    ) => act(api.calendar.connections.start, { provider, platform }),
    finishCalendarConnection: (request: CalendarFinish) =>
      act(api.calendar.connections.finish, request),
    setCalendarSync: (calendarId: string, sync: boolean) =>
      write(api.calendar.connections.setCalendarSync, { calendarId, sync }),
    disconnectCalendar: async (accountId: string) => {
      await write(api.calendar.connections.disconnect, { accountId })
    },
    refreshCalendarEvents: async () => {
      await act(api.calendar.events.refresh, {})
    },
    listUpcomingCalendarEvents: (today: string) => read(api.calendar.events.upcoming, { today }),
  }
}
