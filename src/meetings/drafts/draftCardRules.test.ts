import { draftPreview, draftRecipient, isShortRow } from './draftCardRules'

test.each([
  ['email', 'a@b.example', true, 'To a@b.example'],
  ['email', null, true, 'You choose who it goes to in Mail'],
  ['whatsapp', null, true, 'You choose the chat in WhatsApp'],
  ['email', null, false, 'No address yet'],
  ['whatsapp', '', false, 'No number yet'],
] as const)('the %s draft for "%s" (team: %s) says "%s"', (channel, to, team, line) => {
  expect(draftRecipient(channel, to, team)).toBe(line)
})

test('a preview has no empty lines', () => expect(draftPreview('Hi\n\n \nyou')).toBe('Hi\nyou'))

test.each([
  [null, 'whatsapp', false, false],
  [230, 'whatsapp', false, true],
  [236, 'whatsapp', false, false],
  [300, 'email', true, true],
  [304, 'email', true, false],
] as const)(
  'a row %s wide for %s (more button: %s) is short: %s',
  (width, channel, more, short) => {
    expect(isShortRow(width, channel, more)).toBe(short)
  },
)
