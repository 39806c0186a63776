/** @jest-environment node */
import '@/platform/testing/indexedDb'

import { files } from '@/platform/storage/files'

import { keepInMockStorage, mockAudioSeconds, mockSampleAudio, sampleWav } from './audio'

// The browser's side of the port works wherever there is an IndexedDB.
jest.mock('@/platform/storage/files', () => jest.requireActual('@/platform/storage/files.web'))

test.each([
  [null, 240],
  [0, 240],
  [Number.NaN, 240],
  [0.2, 1],
  [61.01, 62],
  [9000, 3600],
])('a recording of %s seconds plays %i', (seconds, plays) => {
  expect(mockAudioSeconds(seconds)).toBe(plays)
})

test('the sound is a WAV file with a tick each second and a higher pitch every ten', () => {
  const wav = sampleWav(71)
  const view = new DataView(wav.buffer)
  expect([wav.length, view.getUint32(4, true), view.getUint32(40, true)]).toEqual([
    284_044, 284_036, 284_000,
  ])
  expect([...wav.slice(44, 48), wav[44 + 120]]).toEqual([128, 161, 144, 107, 124])

  // Sample by sample, as the copied seconds have to come out.
  const expected = (sample: number) => {
    const time = sample / 4000
    const second = time % 1
    const pitch = 220 + 40 * (Math.floor(time / 10) % 6)
    const tick = second < 0.03 ? 0.25 * Math.sin(2 * Math.PI * 880 * time) * (1 - second / 0.03) : 0
    return Math.floor(128 + 127 * (0.05 * Math.sin(2 * Math.PI * pitch * time) + tick) + 0.5)
  }
  const differing = [...wav.slice(44)].filter((byte, sample) => byte !== expected(sample))
  expect(differing).toEqual([])
})

test('recordings of one length share one whole file', async () => {
  const blobs: Blob[] = []
  URL.createObjectURL = (blob) => `blob:${blobs.push(blob as Blob)}`
  const addresses = await Promise.all([mockSampleAudio(2), mockSampleAudio(1.5)])
  expect([...addresses, await mockSampleAudio(2)]).toEqual(['blob:1', 'blob:1', 'blob:1'])
  expect(blobs.map(({ size }) => size)).toEqual([8044])
  expect(await files.list(files.cache)).toEqual(['mock-playback-2.wav'])
})

test('an upload is kept under its recording, and a second one replaces it', async () => {
  const take = `${files.cache}take.m4a`
  for (const text of ['first', 'second']) {
    await files.writeText(take, text)
    await keepInMockStorage(take, 'rec_1')
  }
  expect(await files.readText(`${files.documents}mock-uploads/rec_1.m4a`)).toBe('second')
})
