import type { TodayPayload } from '@/foundations/api/meetingRecords'
import type { MacSignInRequest } from '@/foundations/api/operations'
import { AI_DISCLOSURE_VERSION } from '@/foundations/consent/disclosures'
import { RECORDING_LIMITS } from '@/foundations/limits/limits'

import { createAccount } from './account/account'
import { createCards } from './account/cards'
import { createIdentities } from './account/identities'
import { createLogos } from './account/logos'
import { createMockMacs, createMockMacSignIn } from './account/macs'
import type { MockMacsScenario, MockMacSignInScenario } from './account/macs'
import { answered } from './answers'
import { createMockCalendar } from './calendars/calendar'
import type { MockCalendarScenario } from './calendars/calendar'
import { clone, createFrame, mailtoUrl, problem, wait, whatsappUrl } from './frame'
import type { Frame } from './frame'
import { createMockMeetingDeletion } from './meetings/meetingDeletion'
import type { MockMeetingDeletionScenario } from './meetings/meetingDeletion'
import { createMeetings } from './meetings/meetings'
import { createPipeline } from './meetings/pipeline'
import {
  createMockPlayback,
  MOCK_PLAYBACK_PLACEHOLDER_URL,
  MOCK_PLAYBACK_SLOW_MS,
} from './meetings/playback'
import type { MockPlaybackScenario } from './meetings/playback'
import { createRecordings } from './meetings/recordings'
import { mockFailedMeeting } from './meetings/transcriptionRetry'
import type { MockTranscriptionRetryScenario } from './meetings/transcriptionRetry'
import { createMockBrief } from './people/brief'
import { createMockFacts } from './people/facts'
import { createFollowups } from './people/followups'
import { createMockHabits } from './people/habits'
import type { MockHabits } from './people/habits'
import { MOCK_KEEP_WARM_SLOW_MS } from './people/keepWarm'
import type { MockKeepWarmScenario } from './people/keepWarm'
import { createPeople } from './people/people'
import { createReminders } from './people/reminders'
import { mockAiProcessing } from './state/aiProcessing'
import { createState } from './state/createState'
import { addFactsSample } from './state/factsSample'
import { addHabitsSample } from './state/habitsSample'
import type { StoredConsent } from './state/mockState'
import { addOlderMeetings } from './state/olderMeetings'
import { SAMPLE_CAST } from './state/sampleCast'
import { addSampleMeeting } from './state/sampleRecords'
import { createRecapHistory } from './transcripts/recapHistory'
import { createRecaps } from './transcripts/recaps'
import { createSpeakers } from './transcripts/speakers'

export type MockClientOptions = {
  /** The current instant in milliseconds; everything the sample backend does goes by it. */
  now?: () => number
  latencyMs?: number
  /** The number of the first identifier made after the seed. */
  firstId?: number
  /** From the end of an upload to the ready recap. */
  recapDelayMs?: number
  exportDelayMs?: number
  timezone?: string
  /** false gives the bare account of somebody who just signed up. */
  seed?: boolean
  newPeople?: number
  /** That many meetings more, from years of use. */
  olderMeetings?: number
  meetingDeletion?: MockMeetingDeletionScenario
  habitsSample?: boolean
  factsSample?: boolean
  memoryLearning?: { done: number; total: number }
  memoryAvailable?: boolean
  keepWarm?: MockKeepWarmScenario
  playback?: MockPlaybackScenario
  playbackAudio?: (seconds: number | null) => string | Promise<string>
  /** Also adds a meeting whose transcription failed. */
  transcriptionRetry?: MockTranscriptionRetryScenario
  /** true is consent to the current disclosure; a text names an older one. Nobody consents unasked. */
  aiProcessingConsent?: boolean | string
  calendar?: MockCalendarScenario
  calendarSample?: boolean
  macs?: MockMacsScenario
  macSignIn?: MockMacSignInScenario
  /** An account from before there was a choice of languages. */
  legacyLanguage?: boolean
  retainUploadedFile?: (fileAddress: string, recordingId: string) => Promise<void>
}

export type MockClient = ReturnType<typeof createMockClient>

/** A whole backend in memory: it answers like the live one and forgets everything when it goes. */
export function createMockClient(options: MockClientOptions = {}) {
  const {
    now = Date.now,
    latencyMs = 250,
    firstId = 1,
    recapDelayMs = 4000,
    exportDelayMs = 3000,
    timezone = 'Asia/Kuala_Lumpur',
    seed = true,
    newPeople = 0,
    keepWarm = 'ok',
    playback: playbackScenario = 'ok',
    transcriptionRetry: retryScenario = 'ok',
  } = options

  const state = createState(seed, now(), timezone, firstId)
  const { user } = state.me
  if (options.legacyLanguage) delete user.outputLanguage
  if (seed && options.habitsSample) addHabitsSample(state, now(), timezone)
  if (seed && options.olderMeetings) addOlderMeetings(state, options.olderMeetings, now())
  user.aiProcessingConsent = startingConsent(options.aiProcessingConsent, now())

  const frame = createFrame({
    state,
    now,
    latencyMs,
    onTouched: (person) => habits.touched(person),
  })
  const { newId, changed, respond } = frame
  const history = createRecapHistory()
  history.seed(state.meetings.values())
  const pipeline = createPipeline({ frame, history, zone: timezone, recapDelayMs })
  const identities = createIdentities(frame)
  const logos = createLogos(frame)

  const zone = () => user.timezone
  const aiProcessing = () => mockAiProcessing(user.aiProcessingConsent)
  const { people } = state
  const calendar = createMockCalendar(
    { now, zone, people, meetings: state.meetings, changed, problem },
    options.calendar,
    options.calendarSample,
  )
  const macs = createMockMacs({ now, changed, problem }, options.macs ?? 'none')
  const macSignIn = createMockMacSignIn(
    { problem },
    options.macSignIn ?? 'ok',
    () => macs.list().devices.length,
  )
  const habits: MockHabits = createMockHabits({
    now,
    zone,
    people,
    meetings: pipeline.entries,
    reminders: () => state.reminders.values(),
    newId,
    addEvent: frame.addEvent,
    problem,
  })
  const facts = createMockFacts({
    now,
    people,
    meetings: () => state.meetings.values(),
    available: options.memoryAvailable ?? true,
    consentCovers: () => aiProcessing().covers.relationshipMemory,
    newId,
    problem,
  })
  const brief = createMockBrief({
    now,
    people,
    meetings: pipeline.entries,
    facts,
    habits,
    aiAllowed: () => aiProcessing().allowed,
    keepWarm: () => keepWarm,
    mailtoUrl,
    whatsappUrl,
    problem,
  })
  const meetings = createMeetings({ frame, pipeline, history, identities, retryScenario })
  const playback = createMockPlayback({
    now,
    meeting: (meetingId) => pipeline.find(meetingId)?.meeting ?? null,
    recordings: meetings.recordingsOf,
    retentionDays: user.audioRetentionDays,
    scenario: playbackScenario,
    audio: async (seconds) =>
      (await options.playbackAudio?.(seconds)) || MOCK_PLAYBACK_PLACEHOLDER_URL,
    problem,
  })

  if (seed && options.factsSample) addFactsSample(facts)
  if (options.memoryLearning) facts.setLearning(options.memoryLearning)
  if (seed && options.transcriptionRetry) addFailedMeeting(frame, retryScenario)
  if (options.habitsSample) keepMentorsWord(habits)

  const recordings = createRecordings({
    frame,
    pipeline,
    identities,
    logos,
    calendar,
    retainUploadedFile: options.retainUploadedFile,
  })

  return {
    subscribe: frame.subscribe,
    changed,
    dispose: frame.dispose,
    putRecordingFile: recordings.putRecordingFile,

    ...answered(frame, {
      ...recordings.operations,
      ...meetings.operations,
      deleteMeeting: createMockMeetingDeletion(
        meetings.operations.deleteMeeting,
        options.meetingDeletion ?? 'ok',
        problem,
      ),
      ...createSpeakers(frame, pipeline),
      ...createRecaps(frame, pipeline, history),
      ...createAccount(frame, identities, exportDelayMs),
      ...identities.operations,
      ...logos.operations,
      ...createCards(frame, identities),
      ...createPeople(frame, pipeline, newPeople),
      ...createFollowups(frame, pipeline),
      ...createReminders(frame, pipeline),

      getPerson: habits.personDetail,
      updatePerson: habits.updatePerson,
      snoozeRhythm: habits.snoozeRhythm,
      logReachOut: habits.logReachOut,
      skipFollowupPrompt: habits.skip,
      listPromises: habits.listPromises,
      updatePromise: habits.updatePromise,
      getToday(date: string): TodayPayload {
        const today = habits.today(date)
        const nextSteps = today.nextSteps.map((step) => ({
          ...step,
          brief: brief.forToday(step.personId),
        }))
        return { ...today, nextSteps }
      },
      getPersonBrief: brief.forPerson,

      listMeetingFacts: facts.listForMeeting,
      listPersonFacts: facts.listForPerson,
      updateFact: facts.update,
      confirmAllFacts: facts.confirmAll,
      removeFact: facts.remove,
      linkFactMention: facts.linkMention,
      getMemorySettings: facts.settings,
      setMemory: facts.setMemory,
      forgetAllFacts: facts.forgetAll,

      listCalendarConnections: calendar.list,
      startCalendarConnection: calendar.start,
      finishCalendarConnection: calendar.finish,
      setCalendarSync: calendar.setSync,
      disconnectCalendar: calendar.disconnect,
      refreshCalendarEvents: calendar.refresh,
      listUpcomingCalendarEvents: (_today: string) => calendar.upcoming(),

      inspectMacLink: macs.inspect,
      approveMacLink: (userCode: string) => macs.decide(userCode, 'approved'),
      denyMacLink: (userCode: string) => macs.decide(userCode, 'denied'),
      listLinkedMacs: macs.list,
      unlinkMac: macs.unlink,
      unlinkAllMacs: (_reason: string) => macs.unlinkAll(),
      listMacSignInNotices: macs.signInNotices,
      dismissMacSignInNotice: macs.dismissSignInNotice,

      getPlaybackAvailability: playback.availability,
    }),

    // These answer in a way of their own, so that a slow or silent server can be tried.

    async approveMacSignIn(request: MacSignInRequest) {
      await respond(() => undefined)
      return clone(await macSignIn.approve(request))
    },

    async generateKeepWarm(personId: string) {
      if (keepWarm === 'slow') await wait(MOCK_KEEP_WARM_SLOW_MS)
      return respond(() => brief.keepWarm(personId))
    },

    async getPlaybackUrl(meetingId: string) {
      if (playbackScenario === 'slow') await wait(MOCK_PLAYBACK_SLOW_MS)
      const link = await playback.url(meetingId)
      return respond(() => link)
    },

    retryTranscription(meetingId: string) {
      return retryScenario === 'hang'
        ? new Promise<never>(() => {})
        : respond(() => meetings.operations.retryTranscription(meetingId))
    },
  }
}

function startingConsent(
  consent: MockClientOptions['aiProcessingConsent'],
  now: number,
): StoredConsent | null {
  if (!consent) return null
  const version = consent === true ? AI_DISCLOSURE_VERSION : consent
  return { version, grantedAt: new Date(now).toISOString() }
}

function addFailedMeeting({ state, now }: Frame, scenario: MockTranscriptionRetryScenario) {
  const [person] = state.people.values()
  if (!person) return
  const meeting = mockFailedMeeting({
    identityId: state.me.activeIdentityId,
    person,
    now: now(),
    retentionDays: state.me.user.audioRetentionDays,
    scenario,
    durationSeconds: RECORDING_LIMITS.maxDurationSec,
  })
  addSampleMeeting(state, { meeting })
}

/** The mentor kept her promises long ago; only the user's own are still open. */
function keepMentorsWord(habits: MockHabits) {
  const { items } = habits.listPromises({ personId: SAMPLE_CAST.mentor.id, limit: 100 })
  for (const { id, direction } of items) {
    if (direction === 'theirs') habits.updatePromise(id, 'done')
  }
}
