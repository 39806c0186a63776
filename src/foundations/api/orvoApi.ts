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
  SpeakerAssignment,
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

/** The backend function behind each operation; only the upload has none. */
export const FACADE_FUNCTIONS = {
  queries: {
    getMe: api.identity.me.get,
    listIdentities: api.identity.identities.list,
    listLinkedMacs: api.identity.deviceLinks.list,
    listMacSignInNotices: api.identity.deviceLinks.signInNotices,
    getMyCard: api.cards.cards.getMine,
    getAppVersion: api.platform.appVersion.get,
    listPeople: api.people.people.list,
    getPerson: api.people.people.get,
    listPersonTimeline: api.people.timeline.list,
    newPeopleCount: api.people.people.newCount,
    getPersonBrief: api.people.brief.forPerson,
    listMeetingFacts: api.people.facts.listForMeeting,
    listPersonFacts: api.people.facts.listForPerson,
    getMemorySettings: api.people.facts.settings,
    listMeetings: api.recording.meetings.list,
    getMeeting: api.recording.meetings.get,
    getPlaybackAvailability: api.recording.playback.availability,
    listRecapRevisions: api.recap.recaps.listRevisions,
    getFollowup: api.followup.followups.get,
    getToday: api.followup.today.get,
    listPromises: api.followup.promises.list,
    listReminders: api.followup.reminders.list,
    listCalendarConnections: api.calendar.connections.list,
    listUpcomingCalendarEvents: api.calendar.events.upcoming,
  },
  mutations: {
    updateMe: api.identity.me.update,
    createIdentity: api.identity.identities.create,
    updateIdentity: api.identity.identities.update,
    archiveIdentity: api.identity.identities.archive,
    setDefaultIdentity: api.identity.identities.setDefault,
    setActiveIdentity: api.identity.identities.setActive,
    removeLogo: api.identity.logos.removeLogo,
    grantAiProcessingConsent: api.identity.consent.grantAiProcessingConsent,
    withdrawAiProcessingConsent: api.identity.consent.withdrawAiProcessingConsent,
    inspectMacLink: api.identity.deviceLinks.inspect,
    approveMacLink: api.identity.deviceLinks.approve,
    denyMacLink: api.identity.deviceLinks.deny,
    unlinkMac: api.identity.deviceLinks.unlink,
    unlinkAllMacs: api.identity.deviceLinks.unlinkAll,
    dismissMacSignInNotice: api.identity.deviceLinks.dismissSignInNotice,
    putMyCard: api.cards.cards.putMine,
    lookUpPublicCard: api.cards.cards.viewPublic,
    requestExport: api.platform.account.requestExport,
    requestDeletion: api.platform.account.requestDeletion,
    createPerson: api.people.people.create,
    updatePerson: api.people.people.update,
    snoozeRhythm: api.people.people.snoozeRhythm,
    logReachOut: api.people.people.logReachOut,
    markPeopleSeen: api.people.people.markSeen,
    deletePerson: api.people.people.remove,
    updateFact: api.people.facts.update,
    confirmAllFacts: api.people.facts.confirmAll,
    removeFact: api.people.facts.remove,
    linkFactMention: api.people.facts.linkMention,
    setMemory: api.people.facts.setMemory,
    forgetAllFacts: api.people.facts.forgetAll,
    updateMeeting: api.recording.meetings.update,
    deleteMeeting: api.recording.meetings.remove,
    relabelSpeaker: api.transcription.speakers.relabel,
    noneIsMe: api.transcription.speakers.noneIsMe,
    retryTranscription: api.transcription.retry.tryAgain,
    restoreRecapRevision: api.recap.recaps.restore,
    updateRecap: api.recap.recaps.update,
    regenerateRecap: api.recap.recaps.regenerate,
    markFollowupSent: api.followup.followups.markSent,
    skipFollowupPrompt: api.followup.followups.skip,
    updatePromise: api.followup.promises.update,
    createReminder: api.followup.reminders.create,
    updateReminder: api.followup.reminders.update,
    setCalendarSync: api.calendar.connections.setCalendarSync,
    disconnectCalendar: api.calendar.connections.disconnect,
  },
  actions: {
    prepareLogoUpload: api.identity.logos.prepareLogoUpload,
    completeLogoUpload: api.identity.logos.completeLogoUpload,
    suggestLogoColors: api.identity.logos.suggestLogoColors,
    approveMacSignIn: api.identity.deviceSignIn.approve,
    suggestWebsiteColors: api.cards.brandColors.suggestWebsiteColors,
    suggestWebsiteLogos: api.cards.brandLogos.suggestWebsiteLogos,
    fetchWebsiteLogo: api.cards.brandLogos.fetchWebsiteLogo,
    getExport: api.platform.account.getExport,
    prepareRecording: api.recording.recordings.prepare,
    prepareDebrief: api.recording.recordings.prepareDebrief,
    completeRecording: api.recording.recordings.complete,
    getPlaybackUrl: api.recording.playback.url,
    generateKeepWarm: api.followup.keepWarm.generate,
    startCalendarConnection: api.calendar.connections.start,
    finishCalendarConnection: api.calendar.connections.finish,
    refreshCalendarEvents: api.calendar.events.refresh,
  },
}

const { queries, mutations, actions } = FACADE_FUNCTIONS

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
    getMe: () => readPresent('Your Orvo account', queries.getMe, {}),
    updateMe: (fields: AccountChanges) => write(mutations.updateMe, fields),
    listIdentities: (options: IdentityFilter = {}) => read(queries.listIdentities, options),
    createIdentity: (fields: NewIdentity) => write(mutations.createIdentity, fields),
    updateIdentity: (identityId: string, fields: IdentityChanges) =>
      write(mutations.updateIdentity, { ...fields, identityId }),
    archiveIdentity: (identityId: string) => write(mutations.archiveIdentity, { identityId }),
    setDefaultIdentity: (identityId: string) => write(mutations.setDefaultIdentity, { identityId }),
    setActiveIdentity: (identityId: string) => write(mutations.setActiveIdentity, { identityId }),
    prepareLogoUpload: (fields: LogoUpload) => act(actions.prepareLogoUpload, fields),
    completeLogoUpload: (identityId: string) => act(actions.completeLogoUpload, { identityId }),
    removeLogo: (identityId: string) => write(mutations.removeLogo, { identityId }),
    suggestLogoColors: (identityId: string) => act(actions.suggestLogoColors, { identityId }),
    grantAiProcessingConsent: (version: string) =>
      write(mutations.grantAiProcessingConsent, { version }),
    withdrawAiProcessingConsent: () => write(mutations.withdrawAiProcessingConsent, {}),

    // Macs
    inspectMacLink: (userCode: string) => write(mutations.inspectMacLink, { userCode }),
    approveMacLink: (userCode: string) => write(mutations.approveMacLink, { userCode }),
    denyMacLink: (userCode: string) => write(mutations.denyMacLink, { userCode }),
    approveMacSignIn: (request: MacSignInRequest) => act(actions.approveMacSignIn, request),
    listLinkedMacs: () => read(queries.listLinkedMacs, {}),
    unlinkMac: async (deviceId: string) => {
      await write(mutations.unlinkMac, { deviceId })
    },
    unlinkAllMacs: async (reason: UnlinkAllReason) =>
      (await write(mutations.unlinkAllMacs, { reason })).unlinked,
    listMacSignInNotices: () => read(queries.listMacSignInNotices, {}),
    dismissMacSignInNotice: async (deviceId: string) => {
      await write(mutations.dismissMacSignInNotice, { deviceId })
    },

    // Cards and brand
    getMyCard: (options: CardChoice = {}) => readPresent('Card', queries.getMyCard, options),
    putMyCard: (input: CardInput) => write(mutations.putMyCard, input),
    lookUpPublicCard: (handle: string) => write(mutations.lookUpPublicCard, { handle }),
    suggestWebsiteColors: (url: string) => act(actions.suggestWebsiteColors, { url }),
    suggestWebsiteLogos: (url: string) => act(actions.suggestWebsiteLogos, { url }),
    fetchWebsiteLogo: (candidateId: string) => act(actions.fetchWebsiteLogo, { candidateId }),

    // Account jobs and the app's version
    requestExport: () => write(mutations.requestExport, {}),
    getExport: (jobId: string) => act(actions.getExport, { jobId }),
    requestDeletion: () => write(mutations.requestDeletion, {}),
    getAppVersion: () => read(queries.getAppVersion, {}),

    // People and what is remembered about them
    listPeople: (options: PeopleFilter = {}) => read(queries.listPeople, options),
    getPerson: (personId: string) => readPresent('Person', queries.getPerson, { personId }),
    createPerson: (fields: NewPerson) => write(mutations.createPerson, fields),
    updatePerson: (personId: string, patch: PersonChanges) =>
      write(mutations.updatePerson, { personId, patch }),
    snoozeRhythm: (personId: string, days: SnoozeDays) =>
      write(mutations.snoozeRhythm, { personId, days }),
    logReachOut: (personId: string, channel: ReachOutChannel) =>
      write(mutations.logReachOut, { personId, channel }),
    listPersonTimeline: (personId: string, paging: Paging = {}) =>
      read(queries.listPersonTimeline, { ...paging, personId }),
    newPeopleCount: () => read(queries.newPeopleCount, {}),
    markPeopleSeen: () => write(mutations.markPeopleSeen, {}),
    deletePerson: async (personId: string) => {
      await write(mutations.deletePerson, { personId })
    },
    getPersonBrief: (personId: string) => read(queries.getPersonBrief, { personId }),
    listMeetingFacts: (meetingId: string) => read(queries.listMeetingFacts, { meetingId }),
    listPersonFacts: (personId: string, options: Paging = {}) =>
      read(queries.listPersonFacts, { ...options, personId }),
    updateFact: (factId: string, fields: FactChanges) =>
      write(mutations.updateFact, { ...fields, factId }),
    confirmAllFacts: (meetingId: string) => write(mutations.confirmAllFacts, { meetingId }),
    removeFact: (factId: string) => write(mutations.removeFact, { factId }),
    linkFactMention: (factId: string, side: FactMentionSide, personId: string) =>
      write(mutations.linkFactMention, { factId, side, personId }),
    getMemorySettings: () => read(queries.getMemorySettings, {}),
    setMemory: (enabled: boolean) => write(mutations.setMemory, { enabled }),
    forgetAllFacts: () => write(mutations.forgetAllFacts, {}),

    // Meetings, recordings and playback
    listMeetings: (options: MeetingFilter = {}) => read(queries.listMeetings, options),
    getMeeting: (meetingId: string) =>
      readPresent('Meeting', queries.getMeeting, { meetingId, recapShape: 'v5' }),
    updateMeeting: (meetingId: string, patch: MeetingChanges) =>
      write(mutations.updateMeeting, { meetingId, patch }),
    deleteMeeting: async (meetingId: string) => {
      await write(mutations.deleteMeeting, { meetingId })
    },
    prepareRecording: (
      input: Omit<RecordingPrepareInput, 'idempotencyKey'>,
      idempotencyKey: string,
    ) => act(actions.prepareRecording, { ...input, idempotencyKey }),
    prepareDebrief: (input: Omit<DebriefPrepareInput, 'idempotencyKey'>, idempotencyKey: string) =>
      act(actions.prepareDebrief, { ...input, idempotencyKey }),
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
    ) => act(actions.completeRecording, { ...fields, recordingId, idempotencyKey }),
    getPlaybackAvailability: (meetingId: string) =>
      read(queries.getPlaybackAvailability, { meetingId }),
    getPlaybackUrl: (meetingId: string) => act(actions.getPlaybackUrl, { meetingId }),

    // Transcripts and recaps
    relabelSpeaker: (meetingId: string, speaker: string, label: SpeakerAssignment) =>
      write(mutations.relabelSpeaker, { meetingId, speaker, label }),
    noneIsMe: (meetingId: string) => write(mutations.noneIsMe, { meetingId }),
    retryTranscription: (meetingId: string) => write(mutations.retryTranscription, { meetingId }),
    listRecapRevisions: (meetingId: string) => read(queries.listRecapRevisions, { meetingId }),
    restoreRecapRevision: (request: RecapRestore) => write(mutations.restoreRecapRevision, request),
    updateRecap: (meetingId: string, fields: RecapEdit) =>
      write(mutations.updateRecap, { ...fields, meetingId }),
    regenerateRecap: (meetingId: string, options: RecapRewrite = {}) =>
      write(mutations.regenerateRecap, { ...options, meetingId }),

    // Follow-ups, Today, promises and reminders
    getFollowup: (meetingId: string) =>
      readPresent('Follow-up', queries.getFollowup, { meetingId }),
    markFollowupSent: (meetingId: string, fields: FollowupSent) =>
      write(mutations.markFollowupSent, { ...fields, meetingId }),
    skipFollowupPrompt: (meetingId: string, prompt: SkippedPrompt) =>
      write(mutations.skipFollowupPrompt, { meetingId, prompt }),
    // The person's screen tells of a missing consent itself.
    generateKeepWarm: (personId: string) =>
      act(actions.generateKeepWarm, { personId }, { consentAlert: false }),
    getToday: (today: string) => read(queries.getToday, { today }),
    listPromises: (options: PromiseFilter) => read(queries.listPromises, options),
    updatePromise: (promiseId: string, status: PromiseStatus) =>
      write(mutations.updatePromise, { promiseId, status }),
    listReminders: (options: ReminderFilter = {}) => read(queries.listReminders, options),
    createReminder: (fields: NewReminder) => write(mutations.createReminder, fields),
    updateReminder: (reminderId: string, fields: ReminderChanges) =>
      write(mutations.updateReminder, { ...fields, reminderId }),

    // Calendars
    listCalendarConnections: () => read(queries.listCalendarConnections, {}),
    startCalendarConnection: (
      provider: CalendarStart['provider'],
      platform: CalendarStart['platform'],
    ) => act(actions.startCalendarConnection, { provider, platform }),
    finishCalendarConnection: (request: CalendarFinish) =>
      act(actions.finishCalendarConnection, request),
    setCalendarSync: (calendarId: string, sync: boolean) =>
      write(mutations.setCalendarSync, { calendarId, sync }),
    disconnectCalendar: async (accountId: string) => {
      await write(mutations.disconnectCalendar, { accountId })
    },
    refreshCalendarEvents: async () => {
      await act(actions.refreshCalendarEvents, {})
    },
    listUpcomingCalendarEvents: (today: string) =>
      read(queries.listUpcomingCalendarEvents, { today }),
  }
}
