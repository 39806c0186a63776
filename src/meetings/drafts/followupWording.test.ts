import { followupBlockedReason, sentLabels } from './followupWording'

test('drafts show once they are written, unless a newer backend says what nobody here knows', () => {
  expect(followupBlockedReason({ status: 'ready' }, true)).toBeNull()
  expect(followupBlockedReason({ status: 'later' as 'ready' }, false)).toMatch(/this version/)
})

test('a draft whose day cannot be read was still sent', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const sent = { email: 'never', whatsapp: '2026-03-04T08:00:00Z' }
  expect(sentLabels(sent, 'Europe/Berlin', '2026-03-05T12:00:00Z')).toEqual([
    'Sent by email',
    'Sent on WhatsApp · yesterday',
  ])
  expect(warn).toHaveBeenCalledTimes(1)
  warn.mockRestore()
})
