import {
  answerRecordPresses,
  openRecorderPressAction,
  pressOpenRecorder,
  recordPressAction,
  type RecordPressAction,
} from './recordPresses'

test('a press never touches a recording that is running or being saved', () => {
  expect(recordPressAction({ phase: 'recording' } as never)).toBe('ignore')
  expect(recordPressAction({ phase: 'saving' } as never)).toBe('still_saving')
  expect(recordPressAction({ phase: 'uploading' } as never)).toBe('restart')
  expect(recordPressAction({ phase: 'permission_denied', canAskAgain: false })).toBe(
    'microphone_settings',
  )
})

test('the recorder that is open now answers, also after the one before it has gone', () => {
  const performed: RecordPressAction[] = []
  const answering = (action: RecordPressAction) =>
    answerRecordPresses({ action: () => action, perform: (done) => performed.push(done) })

  expect(pressOpenRecorder()).toBeNull()
  const closeFirst = answering('restart')
  const closeSecond = answering('start')
  closeFirst()
  expect(openRecorderPressAction()).toBe('start')
  expect(pressOpenRecorder()).toBe('start')
  expect(performed).toEqual(['start'])
  closeSecond()
  expect(openRecorderPressAction()).toBeNull()
})
