import { captureException } from '@/foundations/reporting/reporting'
import { openLink } from '@/platform/links/links'
import { copyToClipboard } from '@/platform/sharing/clipboard'

import { copyText } from './copyText'
import { openUrl } from './openUrl'

jest.mock('@/platform/links/links', () => ({ openLink: jest.fn() }))
jest.mock('@/platform/sharing/clipboard', () => ({ copyToClipboard: jest.fn() }))
jest.mock('@/foundations/reporting/reporting', () => ({ captureException: jest.fn() }))

let log: jest.SpyInstance
beforeEach(() => {
  jest.clearAllMocks()
  log = jest.spyOn(console, 'warn').mockImplementation(() => {})
})

test.each([
  ['a named failure', new TypeError('https://orvo.example/secret'), 'TypeError'],
  ['a failure without a name', Object.assign(new Error('secret'), { name: '' }), 'Error'],
  ['a thrown text', 'https://orvo.example/secret', 'NonErrorThrow'],
])('%s of a link never writes the link to the log', async (_what, thrown, name) => {
  jest.mocked(openLink).mockRejectedValue(thrown)
  expect(await openUrl('https://orvo.example/secret', 'the pass')).toEqual({
    ok: false,
    error: thrown,
  })
  expect(log.mock.calls).toEqual([
    [`[link] could not open the pass: ${name} (message withheld: it contains the link)`],
  ])
  expect(captureException).toHaveBeenCalledWith(thrown, 'link.open')
})

test('a clipboard that declines is no crash, one that breaks is', async () => {
  jest.mocked(copyToClipboard).mockResolvedValueOnce(true)
  expect(await copyText('the recap', 'recap')).toBe(true)
  jest.mocked(copyToClipboard).mockResolvedValueOnce(false)
  expect(await copyText('the recap', 'recap')).toBe(false)
  expect(captureException).not.toHaveBeenCalled()
  jest.mocked(copyToClipboard).mockRejectedValueOnce(new Error('broken'))
  expect(await copyText('the recap', 'recap')).toBe(false)
  expect(captureException).toHaveBeenCalledTimes(1)
  expect(log).toHaveBeenCalledTimes(2)
})
