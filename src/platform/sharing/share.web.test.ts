import { hasShareSheet, shareText } from './share.web'

const share = jest.fn()
const page = globalThis as { navigator?: unknown; DOMException?: unknown }

test('a browser shares only where it can, and a closed sheet is no failure', async () => {
  const navigator = page.navigator
  try {
    page.navigator = {}
    expect(hasShareSheet()).toBe(false)
    page.navigator = { share }
    expect(hasShareSheet()).toBe(true)

    share.mockResolvedValueOnce(undefined)
    await expect(shareText('Hi', 'Recap')).resolves.toBe('shared')
    expect(share).toHaveBeenCalledWith({ text: 'Hi', title: 'Recap' })
    share.mockRejectedValueOnce(new DOMException('Closed', 'AbortError'))
    await expect(shareText('Hi')).resolves.toBe('dismissed')
    share.mockRejectedValueOnce(new DOMException('Pressed twice', 'InvalidStateError'))
    await expect(shareText('Hi')).resolves.toBe('dismissed')
    share.mockRejectedValueOnce(new DOMException('No press', 'NotAllowedError'))
    await expect(shareText('Hi')).rejects.toThrow('No press')
  } finally {
    page.navigator = navigator
  }
})
