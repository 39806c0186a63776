import type { OrvoApi } from '@/foundations/api/orvoApi'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import type { ImageOperation } from '@/platform/pictures/imageEditor.types'
import { disk } from '@/platform/testing/filesInMemory'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'

import {
  cancelLogoFlow,
  type CropStep,
  logoFlowSnapshot,
  logoFlowTiming,
  resetLogoFlow,
  subscribeLogoFlow,
  type WebsiteStep,
} from './logoFlow'
import { pickAndUploadLogo } from './pickAndUploadLogo'

jest.mock('@/platform/storage/files', () => jest.requireActual('@/platform/testing/filesInMemory'))
jest.mock('@/platform/sharing/documentPicker', () => ({ pickDocument: async () => [mockChosen] }))
jest.mock('@/platform/pictures/photoPicker', () => ({ pickPhoto: async () => mockChosen }))
jest.mock('@/platform/pictures/imageEditor', () => ({
  imageEditor: {
    measure: async () => ({ width: 3024, height: 4032 }),
    async savePng(_address: string, operations: ImageOperation[]) {
      const { disk } = jest.requireActual('@/platform/testing/filesInMemory')
      const png = `file:///cache/edited-${mockEdits.length}.png`
      disk.put(png, 'x'.repeat(mockBytes[mockEdits.length] ?? 4096))
      mockEdits.push(operations)
      return png
    },
  },
}))

const PHOTO = 'file:///cache/IMG_1.jpg'
const PERSONAL = 'idn_personal'

// A phone that lies about the photo's size: it was held upright, so the sides are the other way round.
const lying = { uri: PHOTO, width: 4032, height: 3024, mimeType: 'image/jpeg' }
let mockChosen: object = lying
let mockBytes: number[] = []
let mockEdits: ImageOperation[][] = []

beforeEach(() => {
  disk.clear()
  disk.put(PHOTO, 'x'.repeat(9000))
  mockChosen = lying
  mockBytes = []
  mockEdits = []
  logoFlowTiming.pickerSettleMs = 0
})

/** Does what a person does as soon as the crop screen is there. */
function atCrop(act: (step: CropStep) => void) {
  const stop = subscribeLogoFlow(() => {
    const step = logoFlowSnapshot()
    if (step?.kind !== 'crop') return
    stop()
    act(step)
  })
}

test('a photo is cropped as people see it, and nothing of it stays behind', async () => {
  const { api } = sampleBackend()
  const prepared = jest.spyOn(api, 'prepareLogoUpload')
  atCrop(({ image, resolve }) => {
    expect(image).toMatchObject({ width: 3024, height: 4032 })
    resolve({ originX: 0, originY: 504, width: 3024, height: 3024 })
  })
  const identity = await pickAndUploadLogo(api, PERSONAL, 'files', { noun: 'photo' })
  expect(identity?.logoUrl).toBeTruthy()
  expect(mockEdits).toEqual([
    [
      { crop: { originX: 0, originY: 504, width: 3024, height: 3024 } },
      { resize: { width: 1024 } },
    ],
  ])
  expect(prepared.mock.calls[0]?.[0]).toMatchObject({
    contentType: 'image/png',
    contentLength: 4096,
  })
  expect(disk.addresses()).toEqual([])
})

test.each([
  ['fits at the third size', [3e6, 2.5e6, 1e6], null],
  ['is too heavy at every size', [3e6, 3e6, 3e6], 'Choose a smaller image (up to 2 MB).'],
])('a detailed picture that %s', async (_case, bytes, refusal) => {
  const { api } = sampleBackend()
  mockBytes = bytes
  atCrop(({ resolve }) => resolve({ originX: 0, originY: 0, width: 3024, height: 4032 }))
  const said = await pickAndUploadLogo(api, PERSONAL, 'photos').then(() => null, userMessageFor)
  expect(said).toBe(refusal)
  expect(mockEdits).toEqual([1024, 768, 512].map((height) => [{ resize: { height } }]))
  // The photo library's own file is left alone.
  expect(disk.addresses()).toEqual([PHOTO])
})

const gif = (width: number, height: number) =>
  `GIF89a${String.fromCharCode(width & 255, width >> 8, height & 255, height >> 8)}${'x'.repeat(600)}`

test.each([
  ['a GIF', gif(300, 100), 'moves'],
  ['a GIF that is too wide', gif(3000, 100), 'Choose a GIF up to 2048 pixels on each side.'],
  ['what only says it is a GIF', 'JFIF', expect.stringContaining('not accepted')],
])('%s from a file is used as it is, or refused before it is sent', async (_case, content, end) => {
  const { api } = sampleBackend()
  const prepared = jest.spyOn(api, 'prepareLogoUpload')
  disk.put(PHOTO, content)
  mockChosen = { uri: PHOTO, mimeType: 'image/gif' }
  const outcome = await pickAndUploadLogo(api, PERSONAL, 'files').then(
    (identity) => identity?.logoAnimatedUrl && 'moves',
    userMessageFor,
  )
  expect(outcome).toEqual(end)
  expect(prepared).toHaveBeenCalledTimes(end === 'moves' ? 1 : 0)
  expect(disk.addresses()).toEqual([])
})

test('a website image is written for the crop, and goes when the person leaves', async () => {
  const { api } = sampleBackend()
  const job = pickAndUploadLogo(api, PERSONAL, 'website', { website: 'https://kestu.example' })
  const { candidates } = await api.suggestWebsiteLogos('https://kestu.example')
  const icon = await api.fetchWebsiteLogo(candidates[0]!.id)
  let kept: string[] = []
  atCrop(() => {
    kept = disk.addresses()
    cancelLogoFlow()
  })
  ;(logoFlowSnapshot() as WebsiteStep).resolve(icon)
  expect(await job).toBeNull()
  expect(kept).toContainEqual(expect.stringMatching(/^file:\/\/\/cache\/website-logo-\d+\.png$/))
  expect(disk.addresses()).toEqual([PHOTO])
})

test('a full disk leaves no half of a website image', async () => {
  const { api } = sampleBackend()
  const job = pickAndUploadLogo(api, PERSONAL, 'website')
  disk.isFull = true
  const dataUrl = 'data:image/png;base64,iVBORw0KGgo='
  ;(logoFlowSnapshot() as WebsiteStep).resolve({ dataUrl } as never)
  await expect(job).rejects.toThrow('ENOSPC')
  expect([disk.addresses(), logoFlowSnapshot()]).toEqual([[PHOTO], null])
})

test.each([0, 1, 2])('a sign-out after %i steps of the upload ends it there', async (count) => {
  const taken: string[] = []
  const step = (name: string) => async () => {
    taken.push(name)
    if (taken.length === count) resetLogoFlow()
  }
  const api = {
    prepareLogoUpload: step('prepare'),
    putRecordingFile: step('send'),
    completeLogoUpload: step('complete'),
  } as unknown as OrvoApi
  atCrop(({ resolve }) => {
    resolve({ originX: 0, originY: 0, width: 3024, height: 4032 })
    if (count === 0) resetLogoFlow()
  })
  expect(await pickAndUploadLogo(api, PERSONAL, 'files')).toBeNull()
  expect(taken).toEqual(['prepare', 'send'].slice(0, count))
  expect(disk.addresses()).toEqual([])
})
