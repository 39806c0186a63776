import { buildMailtoUrl, buildWhatsAppUrl, contactActions } from './contactActions'

const urls = (person: object) =>
  contactActions({ displayName: 'Ann', ...person }).map(({ kind, url, copyValue }) => [
    kind,
    url,
    copyValue,
  ])

test('a number opens chats and calls, however its digits are set apart', () => {
  expect(urls({ phone: ' +60 (12) 345-67.89 ' })).toEqual([
    ['whatsapp', 'https://wa.me/60123456789', '+60123456789'],
    ['call', 'tel:+60123456789', '+60123456789'],
  ])
})

test.each([
  '0123456789',
  '+0123456789',
  '+123456',
  '+1234567890123456',
  '+60/123456789',
  '+6012345x',
])('the number %s opens nothing, says why and can be copied as it is', (phone) => {
  const actions = contactActions({ displayName: 'Ann', phone })
  expect(actions.map(({ url, copyValue }) => [url, copyValue])).toEqual([
    [null, phone],
    [null, phone],
  ])
  expect(actions[0]?.problem).toContain(`The saved number ${phone} is not in international`)
})

test.each([
  ['HTTPS://www.LinkedIn.com/in/Ann', true],
  ['https://linkedin.com.evil.example/in/ann', false],
  ['https://evil.example/linkedin.com/in/ann', false],
  ['http://www.linkedin.com/in/ann', true],
  ['javascript://linkedin.com/%0aalert(1)', false],
  ['www.linkedin.com/in/ann', false],
])('the LinkedIn button and %s', (linkedinUrl, opens) => {
  expect(urls({ linkedinUrl })).toEqual([['linkedin', opens ? linkedinUrl : null, linkedinUrl]])
})

test('texts travel whole in links, and half a character stops none', () => {
  expect(buildMailtoUrl({ to: ' a+b@example.com ' })).toBe('mailto:a%2Bb@example.com')
  expect(buildMailtoUrl({ to: 'a@b.co', subject: 'Hi you', body: 'a\nb&c' })).toBe(
    'mailto:a@b.co?subject=Hi%20you&body=a%0Ab%26c',
  )
  expect(buildWhatsAppUrl({ to: 'nobody', text: 'Hi \uD83D' })).toBe(
    'https://wa.me/?text=Hi%20%EF%BF%BD',
  )
})
