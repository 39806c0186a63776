import { createConvexOrvoApi } from '@/foundations/api/orvoApi'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { pageParameter } from '@/platform/links/pageAddress'

import { MOCK_MAC_SIGN_IN_SCENARIOS, MOCK_MACS_SCENARIOS } from './account/macs'
import { createMockAdmin, mockAdminFromUrl } from './admin'
import type { MockAdmin } from './admin'
import { keepInMockStorage, mockSampleAudio } from './audio'
import { MOCK_CALENDAR_SCENARIOS } from './calendars/calendar'
import { createMockClient } from './createMockClient'
import type { MockClient, MockClientOptions } from './createMockClient'
import { MOCK_MEETING_DELETION_SCENARIOS } from './meetings/meetingDeletion'
import { MOCK_PLAYBACK_SCENARIOS } from './meetings/playback'
import { MOCK_TRANSCRIPTION_RETRY_SCENARIOS } from './meetings/transcriptionRetry'
import { createMockConvexClient } from './MockConvexClient'
import { MOCK_KEEP_WARM_SCENARIOS } from './people/keepWarm'

/** What the app needs of a backend, over a sample backend made elsewhere. */
export function createMockBackend(
  mock: MockClient,
  admin: MockAdmin = createMockAdmin({ scenario: 'none' }),
) {
  const convex = createMockConvexClient(mock, admin.routes())
  const viewer = new ViewerReadiness('ready')
  const api = createConvexOrvoApi(convex, mock.putRecordingFile, viewer)
  return { convex, backend: { api, viewer } }
}

/** The sample backend that people try Orvo on, in the state that the page's address asks for. */
export function createSampleBackend() {
  const mock = createMockClient(sampleOptions())
  const { convex, backend } = createMockBackend(
    mock,
    createMockAdmin({ scenario: mockAdminFromUrl() }),
  )
  return {
    mock,
    convex,
    backend,
    dispose() {
      convex.close()
      mock.dispose()
    },
  }
}

/** The switches in the address; one with a value that nobody knows is left alone. */
export function sampleOptions(): MockClientOptions {
  const transcriptionRetry = scenarioFor('transcription', MOCK_TRANSCRIPTION_RETRY_SCENARIOS)
  const learning = /^(\d+)\/(\d+)$/.exec(pageParameter('memoryLearning') ?? '')
  return {
    // Today has to begin at the midnight of whoever looks at it.
    timezone: new Intl.DateTimeFormat().resolvedOptions().timeZone || undefined,
    // The sample forgets everything, but the device keeps recordings that wait to be sent: what they know
    // of an earlier run must not be the name of something else.
    firstId: Date.now(),
    newPeople: 1,
    olderMeetings: Number(pageParameter('olderMeetings')) || 0,
    meetingDeletion: scenarioFor('meetingDeletion', MOCK_MEETING_DELETION_SCENARIOS),
    habitsSample: true,
    factsSample: true,
    calendarSample: true,
    retainUploadedFile: keepInMockStorage,
    playbackAudio: mockSampleAudio,
    ...(learning && {
      memoryLearning: { done: Number(learning[1]), total: Number(learning[2]) },
    }),
    keepWarm: scenarioFor('keepWarm', MOCK_KEEP_WARM_SCENARIOS),
    playback: scenarioFor('playback', MOCK_PLAYBACK_SCENARIOS),
    transcriptionRetry,
    // Without consent there would be nothing to try again.
    ...(transcriptionRetry && { aiProcessingConsent: true }),
    calendar: scenarioFor('calendar', MOCK_CALENDAR_SCENARIOS) ?? 'ok',
    macs: scenarioFor('macs', MOCK_MACS_SCENARIOS),
    macSignIn: scenarioFor('macSignIn', MOCK_MAC_SIGN_IN_SCENARIOS) ?? 'ok',
  }
}

function scenarioFor<Scenario extends string>(
  name: string,
  scenarios: readonly Scenario[],
): Scenario | undefined {
  const asked = pageParameter(name)
  return scenarios.find((scenario) => scenario === asked)
}
