import { userMessageFor } from '@/foundations/errors/errorTexts'

import {
  checkGifEdges,
  checkLogoSize,
  gifHeaderSize,
  isGif,
  parseImageDataUrl,
  stillResize,
} from './logoChecks'

test.each([
  ['data:image/gif;base64,R0lG', { contentType: 'image/gif', base64: 'R0lG' }],
  ['data:image/png;base64,iVBORw0KGg==', { contentType: 'image/png', base64: 'iVBORw0KGg==' }],
  ['data:image/jpeg;base64,R0lG', null],
  ['data:image/png;base64,iVBO\nRw0K', null],
  ['data:image/png;base64,iVBORw0KGg===', null],
  ['data:image/png;base64,', null],
])('%j is read as an image, or not at all', (text, image) => {
  expect(parseImageDataUrl(text)).toEqual(image)
})

test.each([
  [{ uri: 'file:///a.png', mimeType: 'IMAGE/GIF' }, true],
  [{ uri: 'file:///a.gif', mimeType: 'image/png' }, false],
  [{ uri: 'file:///a.GIF?size=2', mimeType: null }, true],
  [{ uri: 'file:///a.png?from=b.gif' }, false],
])('%j is a GIF: %s', (image, answer) => {
  expect(isGif(image)).toBe(answer)
})

test('the size of a GIF stands in its first ten bytes', () => {
  const start = Uint8Array.from([...Buffer.from('GIF89a'), 0x20, 0x03, 0x58, 0x02])
  expect(gifHeaderSize(start)).toEqual({ width: 800, height: 600 })
  expect(gifHeaderSize(start.subarray(0, 9))).toBeNull()
  expect(gifHeaderSize(Uint8Array.from(Buffer.from('JFIF89a   ')))).toBeNull()
})

const MIB = 1024 * 1024
const ANY = 'Some details were not accepted. Check them and try again.'

test.each([
  ['a PNG of 2 MB', () => checkLogoSize('image/png', 2 * MIB), null],
  [
    'a larger PNG',
    () => checkLogoSize('image/png', 2 * MIB + 1),
    'Choose a smaller image (up to 2 MB).',
  ],
  ['a GIF of 5 MB', () => checkLogoSize('image/gif', 5 * MIB), null],
  [
    'a larger GIF',
    () => checkLogoSize('image/gif', 5 * MIB + 1),
    'Choose a smaller GIF (up to 5 MB).',
  ],
  ['an empty file', () => checkLogoSize('image/png', 0), ANY],
  ['a file of unknown size', () => checkLogoSize('image/gif', NaN), ANY],
  ['a GIF of 2048 pixels', () => checkGifEdges({ width: 2048, height: 10 }), null],
  [
    'a higher GIF',
    () => checkGifEdges({ width: 2048, height: 2049 }),
    'Choose a GIF up to 2048 pixels on each side.',
  ],
])('%s is taken, or refused in words', (_case, check, refusal) => {
  let said: string | null = null
  try {
    check()
  } catch (error) {
    said = userMessageFor(error)
  }
  expect(said).toBe(refusal)
})

test.each([
  [{ width: 1024, height: 1024 }, []],
  [{ width: 1500, height: 1500 }, [{ resize: { width: 1024 } }]],
  [{ width: 800, height: 1500 }, [{ resize: { height: 1024 } }]],
])('a still image of %j is scaled by %j', (size, plan) => {
  expect(stillResize(size)).toEqual(plan)
})
