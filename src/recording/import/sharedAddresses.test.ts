import {
  androidShareName,
  canonicalContentUri,
  cleanSharedName,
  isInsideContainer,
  isSharedImport,
  normalizeFilePath,
  noteUriFor,
  parseShareNote,
} from './sharedAddresses'

const FILE = 'content://media.provider'

test.each([
  `${FILE}/audio/12`,
  'content://10@media.provider/audio/call%20one.m4a',
  `${FILE}/audio/`,
  FILE,
  `${FILE}?id=..`,
  'content://com.app.orvoice/1',
])('an address that may be read: %s', (address) => {
  expect(canonicalContentUri(address, 'com.app.orvo')).toBe(address)
})

test.each([
  'content://com.app.orvo/files/1',
  'content://COM.app.orvo.fileprovider/files/1',
  `${FILE}/a/../b`,
  `${FILE}/a/%2e%2E/b`,
  `${FILE}/a/.%2e/b`,
  `${FILE}/a//b`,
  `${FILE}/a%00`,
  `${FILE}/a%7f`,
  `${FILE}/a%2`,
  `${FILE}/a%zz`,
  `${FILE}/a#b`,
  `${FILE}/a b`,
  `${FILE}/a\n`,
  'content://a..b/1',
  'file:///data/secret.m4a',
])('an address that may not be read: %j', (address) => {
  expect(canonicalContentUri(address, 'com.app.orvo')).toBeNull()
})

test.each([
  [`${FILE}/audio/Call%20one.m4a?x=1`, 'Call one.m4a'],
  [`${FILE}/primary%3ADownload%2Fcall.m4a`, 'call.m4a'],
  [`${FILE}/audio/1234`, 'Shared recording'],
  [`${FILE}/audio/100%25`, 'Shared recording'],
])('%s is called "%s"', (address, name) => {
  expect(androidShareName(address)).toBe(name)
})

test.each([
  ['../up/call\u0000:one.m4a', 'callone.m4a'],
  ['a'.repeat(200), 'a'.repeat(120)],
  ['folder\\', 'Shared recording'],
  ['..', 'Shared recording'],
  [7, 'Shared recording'],
])('the given name %j is shown as "%s"', (name, shown) => {
  expect(cleanSharedName(name)).toBe(shown)
})

test('both forms of a path are one place, and a folder holds only what lies below it', () => {
  const group = 'file:///private/var/mobile/Group'
  expect(normalizeFilePath(`${group}/./x/../call%20one.m4a?v=1`)).toBe(
    '/var/mobile/Group/call one.m4a',
  )
  expect(isInsideContainer('file:///var/mobile/Group/a.m4a', `${group}/`)).toBe(true)
  expect(isInsideContainer('file:///var/mobile/Group/../a.m4a', group)).toBe(false)
  expect(isInsideContainer('file:///var/mobile/Group2/a.m4a', group)).toBe(false)
  expect(isInsideContainer('file:///a.m4a', 'file:///')).toBe(false)

  const id = '0f8fad5b-d9cb-469f-a165-70867728950e'
  const shared = `${group}/SharedImports/${id}.m4a`
  expect(isSharedImport(shared, group)).toBe(true)
  expect(isSharedImport(`${group}/SharedImports/x/${id}.m4a`, group)).toBe(false)
  expect(isSharedImport(`${group}/SharedImports/call.m4a`, group)).toBe(false)
  expect(noteUriFor(`${shared}?v=1`)).toBe(`${group}/SharedImports/${id}.json`)
})

test.each([
  ['not JSON', null],
  ['null', null],
  ['[]', { name: 'Shared recording', size: null, tooLarge: false }],
  [
    '{"name":"x/call.m4a","size":-1,"tooLarge":"yes"}',
    { name: 'call.m4a', size: null, tooLarge: false },
  ],
  ['{"name":"call.m4a","size":5,"tooLarge":true}', { name: 'call.m4a', size: 5, tooLarge: true }],
])('the note %s is read as %j', (text, note) => {
  expect(parseShareNote(text)).toEqual(note)
})
