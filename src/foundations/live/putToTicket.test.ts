/** @jest-environment jsdom */
import { createServer, type IncomingHttpHeaders, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'

import type { UploadTicket } from '@/foundations/api/accountRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { RecordingFileMissingError } from '@/foundations/errors/orvoApiError'
import { sendFile } from '@/platform/sharing/upload'

import { putToTicket } from './putToTicket'

// The real web upload against a real server; only the files lie in memory.
const mockFiles = new Map<string, Blob>()
jest.mock('@/platform/sharing/upload', () => jest.requireActual('@/platform/sharing/upload.web'))
jest.mock('@/platform/storage/files.web', () => ({
  blobAt: async (address: string) => mockFiles.get(address),
}))
jest.mock('@/platform/storage/files', () => ({
  files: {
    stat: async (address: string) => ({ exists: mockFiles.has(address), isFolder: false }),
  },
}))

const SOUND = Uint8Array.from({ length: 300_000 }, (_, at) => at % 251)
const ALLOW_ANY_PAGE = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Headers': '*, content-type, x-storage-class',
  'Access-Control-Allow-Methods': 'PUT',
}

let server: Server
let ticket: UploadTicket
let answer: { status: number; body?: string } | 'cut' | 'never'
let received: { method?: string; headers: IncomingHttpHeaders; body: Buffer }[]

beforeEach(async () => {
  received = []
  mockFiles.set('take.m4a', new Blob([SOUND]))
  server = createServer((request, response) => {
    if (request.method === 'OPTIONS') return void response.writeHead(204, ALLOW_ANY_PAGE).end()
    if (answer === 'cut') return void request.once('data', () => request.socket.destroy())
    const chunks: Buffer[] = []
    request.on('data', (chunk: Buffer) => chunks.push(chunk))
    request.on('end', () => {
      const { method, headers } = request
      received.push({ method, headers, body: Buffer.concat(chunks) })
      if (typeof answer === 'object') {
        response.writeHead(answer.status, ALLOW_ANY_PAGE).end(answer.body)
      }
    })
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  ticket = {
    method: 'PUT',
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/bucket/take?signature=s3cret`,
    headers: { 'Content-Type': 'audio/mp4', 'x-storage-class': 'warm' },
    expiresAt: '2026-11-20T09:30:00.000Z',
  }
})
afterEach(async () => {
  server.closeAllConnections()
  await new Promise((resolve) => server.close(resolve))
})

const failureOf = (upload: Promise<void>) =>
  upload.then(
    () => {
      throw new Error('The upload should have failed')
    },
    (error: Error) => error,
  )

test('storage receives the very bytes and headers, and the progress ends at 1', async () => {
  answer = { status: 200 }
  const progress: number[] = []
  await putToTicket(ticket, 'take.m4a', (fraction) => progress.push(fraction))

  expect(received).toHaveLength(1)
  expect(received[0]).toMatchObject({
    method: 'PUT',
    headers: { 'content-type': 'audio/mp4', 'x-storage-class': 'warm' },
  })
  expect(received[0]?.body.equals(SOUND)).toBe(true)
  expect(progress.at(-1)).toBe(1)
  expect(progress).toEqual([...progress].sort((a, b) => a - b))
})

test.each([
  [
    403,
    '<Error><Code>AccessDenied</Code></Error>',
    { code: 'server', message: 'Storage refused the upload (HTTP 403, AccessDenied)' },
  ],
  [500, 'oops', { code: 'server', message: 'Storage refused the upload (HTTP 500)' }],
  [413, '', { problem: 'payload_too_large', message: 'Storage refused the upload (HTTP 413)' }],
])('an answer %i is a failure that names its reason', async (status, body, failure) => {
  answer = { status, body }
  await expect(putToTicket(ticket, 'take.m4a')).rejects.toMatchObject(failure)
})

test('a cut connection is a network failure, whose log line keeps the signed address secret', async () => {
  answer = 'cut'
  // jsdom prints every broken connection, as browsers do.
  jest.spyOn(console, 'error').mockImplementationOnce(() => {})
  const failure = await failureOf(putToTicket(ticket, 'take.m4a'))
  expect(failure).toMatchObject({ code: 'network' })
  expect(`${describeError(failure)} ${describeError(failure.cause)}`).not.toMatch(/s3cret|127/)
})

test('an upload can be stopped on its way', async () => {
  answer = 'never'
  const stopper = new AbortController()
  const { url, method, headers } = ticket
  const upload = sendFile({
    url,
    method,
    headers,
    fileAddress: 'take.m4a',
    signal: stopper.signal,
  })
  setTimeout(() => stopper.abort(), 50)
  await expect(upload).rejects.toMatchObject({ name: 'AbortError' })
})

test('a wrong ticket or a missing file sends nothing', async () => {
  const post = { ...ticket, method: 'POST' } as unknown as UploadTicket
  await expect(putToTicket(post, 'gone.m4a')).rejects.toMatchObject({
    code: 'server',
    message: 'The upload ticket asks for POST; storage uploads are PUT',
  })
  const failure = await failureOf(putToTicket(ticket, 'gone.m4a'))
  expect(failure).toMatchObject({
    code: 'not_found',
    message: 'The recording file is no longer on this phone',
  })
  expect(failure.cause).toBeInstanceOf(RecordingFileMissingError)
  expect(received).toEqual([])
})
