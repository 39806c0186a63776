import type { Card } from '@/foundations/api/accountRecords'
import { OrvoApiError, apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import {
  linkedinBoxPrefix,
  linkedinFromBox,
  normalizePhone,
  normalizeUrl,
  websiteBoxPrefix,
  websiteBoxText,
} from '@/foundations/limits/contactFields'
import * as reporting from '@/foundations/reporting/reporting'

import {
  brandColorFromBox,
  readableWebsite,
  suggestionNote,
  textOnBrand,
  websiteHost,
} from './brandColor'
import { type CardForm, callNameHint, formFromCard, isDirty, validateCardForm } from './cardForm'
import { handleStatus, suggestHandle } from './handle'
import { placeSaveRefusal, reportRuleDrift } from './saveRefusal'

const card: Card = {
  id: 'card',
  identityId: 'identity',
  handle: 'anna-lopez',
  url: 'https://orvo.example/c/anna-lopez',
  displayName: 'Anna Lopez',
  callName: null,
  headline: null,
  company: 'Acme',
  role: null,
  email: 'anna@example.com',
  phone: '+60123456789',
  whatsapp: null,
  linkedinUrl: 'https://www.linkedin.com/in/anna-lopez',
  websiteUrl: 'https://www.example.com/Anna',
  brandColor: '#2469d9',
  isPublished: true,
  createdAt: '2026-11-01T00:00:00.000Z',
  updatedAt: '2026-11-01T00:00:00.000Z',
}
const form = (changes: Partial<CardForm> = {}): CardForm => ({
  ...formFromCard(card, null),
  ...changes,
})

test.each([
  ['', 'empty'],
  ['ab', 'too_short'],
  ['a'.repeat(31), 'too_long'],
  ['-abc', 'edge_hyphen'],
  ['abc-', 'edge_hyphen'],
  ['a--b', 'double_hyphen'],
  [' SUPPORT ', 'reserved'],
  ['café', 'invalid_chars'],
])('handle %j is refused: %s', (text, problem) => {
  expect(handleStatus(text)).toMatchObject({ ok: false, problem })
})

test('handles are tidied, and suggested from a name', () => {
  expect(handleStatus('  My-Handle ')).toEqual({ ok: true, handle: 'my-handle' })
  const names = ['Café Noël', '陈伟明', 'Admin', `${'a'.repeat(29)} bc`]
  expect(names.map(suggestHandle)).toEqual(['cafe-noel', '', '', 'a'.repeat(29)])
})

const FORMAT = 'Start with + and the country code, e.g. +60 12 345 6789.'
const COUNT = 'Check the number: + then the country code, 7 to 15 digits in all.'
test.each([
  ['  ', null],
  ['0060 12-345 6789', '+60123456789'],
  ['+1 (555) 0100', '+15550100'],
  ['+44 (0)20 7946 0958', '+442079460958'],
  ['0044 (0) 20 7946 0958', '+442079460958'],
  ['+39 (0)6 1234 5678', '+390612345678'],
  ['012-345 6789', FORMAT],
  ['12+34', `Use digits only. ${FORMAT}`],
  ['+123456', COUNT],
  ['+0123456789', COUNT],
])('phone %j gives %j', (text, expected) => {
  const check = normalizePhone(text)
  expect(check.ok ? check.value : check.message).toBe(expected)
})

const PROFILE = 'https://www.linkedin.com/in/some-one'
test.each([
  ['some-one', PROFILE],
  [' @some-one', PROFILE],
  ['some-one/', PROFILE],
  ['some-one/?x=1', PROFILE],
  ['https://my.linkedin.com/in/some-one/?x=1', PROFILE],
  ['LinkedIn.com/in/', ''],
  ['http://linkedin.com/company/Acme', 'https://linkedin.com/company/Acme'],
  ['some.one', 'https://some.one'],
])('LinkedIn box %j is saved as %j', (text, saved) => {
  expect(linkedinFromBox(text)).toBe(saved)
})

test('web addresses get a scheme and keep their path', () => {
  expect(normalizeUrl(' EXAMPLE.com/Path?Q ', 'website')).toBe('https://example.com/Path?Q')
  expect(normalizeUrl('FTP://example.com', 'website')).toBe('ftp://example.com')
  expect(normalizeUrl('word', 'website')).toBe('word')
  expect([websiteBoxText('https://a.example'), websiteBoxText('http://a.example')]).toEqual([
    'a.example',
    'http://a.example',
  ])
  expect([websiteBoxPrefix('a.example'), websiteBoxPrefix(' http://a')]).toEqual(['https://', null])
  expect([linkedinBoxPrefix('anna'), linkedinBoxPrefix('linkedin.com')]).toEqual([
    'linkedin.com/in/',
    null,
  ])
})

test('a stored card goes through the form unchanged', () => {
  const { id, identityId, url, createdAt, updatedAt, ...fields } = card
  expect(validateCardForm(form())).toEqual({ ok: true, input: fields })
  expect(form()).toMatchObject({ linkedinUrl: 'anna-lopez', websiteUrl: 'www.example.com/Anna' })
})

test('a first card starts from the account’s name', () => {
  expect(formFromCard(null, ' Zoë\nLee ')).toMatchObject({
    displayName: 'Zoë Lee',
    handle: 'zoe-lee',
  })
  expect(formFromCard(null, `${'a'.repeat(99)}🎉`).displayName).toBe('a'.repeat(99))
  expect(formFromCard(null, null)).toMatchObject({ displayName: '', handle: '', isPublished: true })
})

test('every field that fails has its message at once', () => {
  const typed = { email: 'ANNA@Example.com ', brandColor: ' 2469D9', phone: '' }
  expect(validateCardForm(form(typed))).toMatchObject({
    input: { email: 'anna@example.com', brandColor: '#2469d9', phone: null },
  })
  const refused = {
    displayName: ' ',
    callName: 'x'.repeat(41),
    handle: '',
    email: 'anna',
    phone: '12',
    linkedinUrl: 'some.one',
    websiteUrl: 'word',
    brandColor: '#abc',
  }
  expect(validateCardForm(form(refused))).toEqual({
    ok: false,
    errors: {
      displayName: 'Add your name.',
      callName: 'Use at most 40 characters.',
      handle: 'Choose a handle for your link.',
      email: 'Enter an email address like name@example.com.',
      phone: FORMAT,
      linkedinUrl: 'Enter your LinkedIn username, or paste your LinkedIn link.',
      websiteUrl: 'Enter a web address like www.example.com.',
      brandColor: 'Enter a colour code like #2469d9.',
    },
  })
})

test('changes and the call name are told as they are typed', () => {
  expect(isDirty(form(), form())).toBe(false)
  expect(isDirty(form(), form({ role: ' ' }))).toBe(true)
  expect(isDirty(form(), form({ isPublished: false }))).toBe(true)
  expect(callNameHint(form({ callName: ' Ann ' }))).toBe('Your page says “Send to Ann”.')
  expect(callNameHint(form())).toBe(
    'Blank uses “Anna”, from your name. Your page says “Send to Anna”.',
  )
  expect(callNameHint(form({ displayName: ' ' }))).toMatch(/^The name your page uses/)
})

test('a refusal of the backend lands on the fields it names', () => {
  const details = ['websiteUrl.host', 'phone', 'other'].map((path) => ({ path, reason: '' }))
  const refusal = placeSaveRefusal(apiErrorFromProblem('validation_failed', '', { details }))
  expect(refusal.firstField).toBe('phone')
  expect(refusal.lines).toEqual([
    'Phone: Orvo did not accept this. Check it and try again.',
    'Website: Orvo did not accept this. Check it and try again.',
  ])
  const summaries = [
    apiErrorFromProblem('handle_taken'),
    apiErrorFromProblem('validation_failed'),
    new OrvoApiError('network'),
  ].map((error) => placeSaveRefusal(error).summary)
  expect(summaries).toEqual([
    'Your card was not saved. Handle: That handle is taken. Try another one.',
    'Your card was not saved. Some details were not accepted. Check them and try again.',
    'Your card was not saved. No connection. Check your network and try again.',
  ])
})

test('only rules that went out of step are reported', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const report = jest.spyOn(reporting, 'captureMessage')
  reportRuleDrift(apiErrorFromProblem('handle_taken'))
  reportRuleDrift(new OrvoApiError('network'))
  expect(report).not.toHaveBeenCalled()
  reportRuleDrift(apiErrorFromProblem('handle_reserved'))
  expect(report).toHaveBeenCalledWith('card.rules_drift', {
    tags: { problem: 'handle_reserved' },
    context: { handle: true },
  })
  warn.mockRestore()
})

test('colours', () => {
  const codes = [' 2469D9 ', '#abc', '##2469d9', '#2469d9x']
  expect(codes.map(brandColorFromBox)).toEqual(['#2469d9', null, null, null])
  const light = ['#6e1a2c', '#000000', '#2469d9', '#7a7a7a']
  const dark = ['#ffffff', '#e35d4f', '#7b7b7b']
  expect(new Set(light.map(textOnBrand))).toEqual(new Set(['#ffffff']))
  expect(new Set(dark.map(textOnBrand))).toEqual(new Set(['#101623']))
  expect(websiteHost('HTTPS://www.Example.com:80/x')).toBe('example.com')
  expect(readableWebsite('https://example')).toBeNull()
  expect(readableWebsite('http://a.example:80?x')).toBe('http://a.example:80?x')
  expect(suggestionNote(['#2469d9'], true, { host: 'a.example', colors: ['#000000'] })).toBe(
    'From your logo and a.example. Tap one, or type your own colour code.',
  )
})
