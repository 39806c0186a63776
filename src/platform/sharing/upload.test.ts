import { sendFile } from './upload'

const mockUpload = jest.fn()
jest.mock('expo-file-system', () => ({
  UploadType: { BINARY_CONTENT: 0 },
  File: class {
    createUploadTask = (url: string, options: { signal?: AbortSignal }) => ({
      uploadAsync: () => mockUpload(url, options),
      release: () => {},
    })
  },
}))

const request = {
  url: 'https://storage.test/take?signature=s3cret',
  method: 'PUT',
  headers: {},
  fileAddress: 'file:///take.m4a',
} as const

test('a phone tells a broken upload from a stopped one, and neither quotes the signed address', async () => {
  mockUpload.mockImplementation(async (url) => {
    throw new Error(`Unable to upload to ${url}`)
  })
  await expect(sendFile(request)).rejects.toEqual(new TypeError('Network request failed'))

  const stopper = new AbortController()
  mockUpload.mockImplementation(async () => {
    stopper.abort()
    throw new Error('cancelled')
  })
  const stopped = sendFile({ ...request, signal: stopper.signal })
  await expect(stopped).rejects.toMatchObject({ name: 'AbortError' })
})
