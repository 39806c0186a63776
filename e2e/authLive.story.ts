import { ConvexServer, type Viewer } from '../src/foundations/live/testing/convexServer'
import { PUBLISHABLE_KEY } from './support/identityService'
import { expect, field, press, test } from './support/identityStory'

const BACKEND = 'backend.orvo.test'
test.use({
  settings: {
    apiMode: 'live',
    convexUrl: `https://${BACKEND}`,
    clerkPublishableKey: PUBLISHABLE_KEY,
  },
})

test('the backend knows who the identity service signed in', async ({ page, identity }) => {
  const ada = identity.addAccount('ada@example.com', 'a long walk home')
  const askedBy: Record<string, Viewer> = {}
  const backend = new ConvexServer({
    'identity/users:ensureViewer': (_args, viewer) => void (askedBy.setUp = viewer),
    'followup/today:get': ({ today }, viewer) => {
      askedBy.today = viewer
      return { date: today, met: [], nextSteps: [], promises: [], noNextStep: [], quiet: [] }
    },
  })
  await page.routeWebSocket(`wss://${BACKEND}/**`, (socket) => {
    const line = backend.connect({
      send: (text) => socket.send(text),
      close: () => void socket.close(),
    })
    socket.onMessage((text) => line.receive(String(text)))
    socket.onClose(line.closed)
  })

  const clients: string[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/clerk.browser.js')) clients.push(request.url())
  })
  await page.goto('/')
  await expect(field(page, 'Email')).toBeVisible()
  expect(backend.calls).toEqual([])
  // The page asked for it, and nobody else had to.
  expect(clients).toHaveLength(1)
  await expect(page.locator('script[data-clerk-js-script]')).toHaveCount(1)
  await field(page, 'Email').fill(ada.email)
  await field(page, 'Password').fill(ada.password)
  await press(page, 'Sign in')

  await expect(page).toHaveURL(/\/today$/)
  await expect.poll(() => askedBy).toEqual({ setUp: { userId: ada.id }, today: { userId: ada.id } })
})
