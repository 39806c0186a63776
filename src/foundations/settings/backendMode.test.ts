import { resolveBackendConfig } from './backendMode'

const LIVE = 'https://calm-otter-1.convex.cloud'

test.each([
  ['mock', 'not an address', false, { mode: 'mock' }],
  [undefined, LIVE, true, { mode: 'mock' }],
  ['live', ` ${LIVE}/ `, false, { mode: 'live', convexUrl: LIVE }],
  ['live', 'http://127.0.0.1:3210', true, { mode: 'live', convexUrl: 'http://127.0.0.1:3210' }],
])('mode %s with %s (development: %s)', (apiMode, convexUrl, isDev, config) => {
  expect(resolveBackendConfig({ apiMode, convexUrl, isDev })).toEqual(config)
})

const WRONG_ADDRESS = 'PUBLIC_CONVEX_URL must be the deployment URL, e.g. '

test.each([
  ['Live', LIVE, 'PUBLIC_ORVO_API_MODE must be "mock" or "live", got "Live"'],
  [' live', LIVE, 'PUBLIC_ORVO_API_MODE must be "mock" or "live", got " live"'],
  ['', LIVE, 'PUBLIC_ORVO_API_MODE is not set in this release build'],
  ['live', ' ', 'PUBLIC_CONVEX_URL is not set; live mode needs the Convex deployment URL'],
  ['live', `${LIVE}/api`, WRONG_ADDRESS],
  ['live', `${LIVE}//`, WRONG_ADDRESS],
  ['live', 'https://', WRONG_ADDRESS],
  ['live', 'http://127.0.0.1:3210', WRONG_ADDRESS],
])('a release build with mode "%s" and address "%s" is refused', (apiMode, convexUrl, message) => {
  expect(() => resolveBackendConfig({ apiMode, convexUrl, isDev: false })).toThrow(
    expect.objectContaining({
      code: 'not_configured',
      message: expect.stringContaining(message),
    }),
  )
})
