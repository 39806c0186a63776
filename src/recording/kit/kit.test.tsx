import AsyncStorage from '@react-native-async-storage/async-storage'
import { act, fireEvent, render, screen } from '@testing-library/react-native'

import type { AlertButton } from '@/platform/notices/alerts.types'

import { ConsentRow } from './ConsentRow'
import { buildMeetingDraft, emptyMeetingDetails } from './meetingDraft'
import { MeetingKindChoice } from './MeetingKindChoice'
import { ProgressPanel } from './ProgressPanel'
import { noticeParts, recorderChoiceLines, savingTitleFor } from './recorderWording'
import { askBackgroundChoice } from './take/askBackgroundChoice'

type Alert = { buttons: AlertButton[]; onDismiss: () => void }
let mockAlert: Alert
jest.mock('@/platform/notices/alerts', () => ({
  showAlert: (alert: Alert) => {
    mockAlert = alert
  },
}))

const STARTED = '2026-11-20T02:00:00.000Z'

test('a meeting’s draft holds what is known, and a debrief records nobody else', () => {
  const details = {
    ...emptyMeetingDetails,
    kind: 'internal' as const,
    identityId: 'idn_1',
    calendarEventId: '',
    context: '  Meetup ',
    consentConfirmed: true,
  }
  expect(JSON.stringify(buildMeetingDraft(details, 'in_person', STARTED))).toBe(
    `{"source":"in_person","kind":"internal","identityId":"idn_1","personId":null,"context":"Meetup","startedAt":"${STARTED}","consentRecorded":true}`,
  )
  expect(
    buildMeetingDraft({ ...details, context: '  ', identityId: '' }, 'debrief', STARTED),
  ).toEqual({
    source: 'debrief',
    kind: 'internal',
    personId: null,
    context: null,
    startedAt: STARTED,
    consentRecorded: false,
  })
})

describe('the kind of conversation', () => {
  const KEY = 'orvo.meeting-kind'
  test.each([
    ['the kind of the last time', 'internal', undefined, ['internal']],
    ['nothing from a text it does not know', 'party', undefined, []],
    ['nothing when a choice was made before the form came back', 'internal', 'networking', []],
  ] as const)('takes over %s', async (_what, stored, value, taken) => {
    await AsyncStorage.setItem(KEY, stored)
    const chosen: string[] = []
    render(<MeetingKindChoice value={value} onChange={(kind) => chosen.push(kind)} />)
    await act(async () => {})
    expect(chosen).toEqual(taken)
  })

  test('a choice made before the storage has answered stands, and is remembered', async () => {
    await AsyncStorage.setItem(KEY, 'internal')
    const chosen: string[] = []
    render(<MeetingKindChoice onChange={(kind) => chosen.push(kind)} />)
    fireEvent.press(screen.getByLabelText('Someone I met'))
    await act(async () => {})
    expect(chosen).toEqual(['networking'])
    expect(await AsyncStorage.getItem(KEY)).toBe('networking')
  })
})

test.each([
  [0.424, 'Uploading the recording · 42%', '42%'],
  [0.01, 'Uploading the recording · 1%', '4%'],
  [undefined, 'Uploading the recording', '15%'],
])('an upload at %s reads "%s"', (fraction, words, width) => {
  const { toJSON } = render(<ProgressPanel title="Uploading" step="sending" fraction={fraction} />)
  expect(screen.getByText(words)).toBeTruthy()
  expect(JSON.stringify(toJSON())).toContain(`"width":"${width}"`)
})

test.each([
  ['  Maya  Tan ', 'You told Maya this is recorded'],
  ['   ', 'You told them this is recorded'],
  [null, 'You told them this is recorded'],
])('consent of "%s"', (personName, label) => {
  render(<ConsentRow personName={personName} value={false} onChange={() => {}} />)
  expect(screen.getByText(label)).toBeTruthy()
})

test.each([
  ['open_settings', () => mockAlert.buttons[0]!.onPress!()],
  ['record_anyway', () => mockAlert.buttons[1]!.onPress!()],
  ['cancel', () => mockAlert.onDismiss()],
])('without notifications the answer can be %s', async (choice, answer) => {
  const asked = askBackgroundChoice()
  answer()
  expect(await asked).toBe(choice)
})

test('what the recorder says depends on its place and on why a take ended', () => {
  expect(recorderChoiceLines('online', 'phone_app')).toHaveLength(1)
  expect(recorderChoiceLines('online', 'toString')).toBeUndefined()
  expect(savingTitleFor('max_duration')).toBe('Reached the time limit. Saving')
  expect(savingTitleFor('max_duration', 'meeting')).toBe('Reached the 6-hour limit. Saving')
  expect(noticeParts('Paused at 3.5 minutes. All is kept.\nGo on?')).toEqual({
    title: 'Paused at 3.5 minutes.',
    rest: 'All is kept.\nGo on?',
  })
  expect(noticeParts('Recording paused.')).toEqual({ title: 'Recording paused.', rest: null })
})
