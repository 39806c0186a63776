import type { EmailDraft, WhatsAppDraft } from '@/foundations/api/meetingRecords'

import { draftCopyText, draftText, handoffUrl } from './handoffLinks'

const mockReported = jest.fn()
jest.mock('@/foundations/reporting/reporting', () => ({
  captureMessage: (code: string, { tags }: { tags: { reason: string } }) =>
    mockReported(code, tags.reason),
}))

const email = (mailtoUrl: string): EmailDraft => ({
  to: 'a@b.example',
  subject: 'Hi you',
  body: '1\n2',
  mailtoUrl,
})
const whatsapp = (url: string, to: string | null = '+60 12-345 6789'): WhatsAppDraft => ({
  to,
  text: 'Hi & bye',
  url,
})
const builtMail = 'mailto:a@b.example?subject=Hi%20you&body=1%0A2'
const builtChat = 'https://wa.me/60123456789?text=Hi%20%26%20bye'

test.each([
  ['MAILTO:x@y.example', 'MAILTO:x@y.example', undefined],
  ['', builtMail, undefined],
  ['https://evil.example/mailto:', builtMail, 'email_not_mailto'],
])('a mail draft with the link "%s" opens %s', (given, opened, reason) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  mockReported.mockClear()
  expect(handoffUrl('email', { email: email(given) })?.url).toBe(opened)
  expect(mockReported.mock.calls).toEqual(reason ? [['recap.draft_link', reason]] : [])
})

test.each([
  ['https://WA.me/60?text=a', 'https://WA.me/60?text=a', undefined],
  ['whatsapp://send?text=a', 'whatsapp://send?text=a', undefined],
  ['https://api.whatsapp.com/send', 'https://api.whatsapp.com/send', undefined],
  ['https://wa.me.evil.example/', builtChat, 'whatsapp_not_wa'],
  ['', builtChat, undefined],
])('a WhatsApp draft with the link "%s" opens %s', (given, opened, reason) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  mockReported.mockClear()
  expect(handoffUrl('whatsapp', { whatsapp: whatsapp(given) })?.url).toBe(opened)
  expect(mockReported.mock.calls).toEqual(reason ? [['recap.draft_link', reason]] : [])
})

test('without a usable number WhatsApp asks for the chat, and without a draft nothing opens', () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  expect(handoffUrl('whatsapp', { whatsapp: whatsapp('', '012 345') })).toEqual({
    url: 'https://wa.me/?text=Hi%20%26%20bye',
    source: 'local',
  })
  expect(handoffUrl('email', { email: null })).toBeNull()
  expect(draftText('email', {})).toBeNull()
  expect(draftText('email', { email: email('') })).toBe('Hi you\n\n1\n2')
})

test('a draft is copied without what is blank around it, and with its subject named', () => {
  const draft = { to: null, subject: ' Hello ', body: ' Hi\n', mailtoUrl: '' }
  expect(draftCopyText('email', draft)).toBe('Subject: Hello\n\nHi')
  expect(draftCopyText('whatsapp', { to: null, text: ' Hi ', url: '' })).toBe('Hi')
})
