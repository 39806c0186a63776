import type { Page } from '@playwright/test'

import { PUBLISHABLE_KEY } from './support/identityService'
import { expect, field, press, test } from './support/identityStory'

test.use({ settings: { apiMode: 'mock', clerkPublishableKey: PUBLISHABLE_KEY } })

const SIGNED_IN = { signedIn: true, canOpenWebSession: true }

/** Puts a Mac app around the page that is signed in and hands out `ticket`; answers what it was asked. */
async function openInMac(
  page: Page,
  ticket: string,
  status: () => object | Promise<object> = () => SIGNED_IN,
  signOut = () => ({ ok: true }),
): Promise<{ type: string }[]> {
  const asked: { type: string }[] = []
  await page.exposeFunction('askMac', async (question: { type: string }) => {
    asked.push(question)
    if (question.type === 'status') return { ok: true, ...(await status()) }
    if (question.type === 'signed-out') return signOut()
    return { ok: true, ...(question.type === 'ticket' && { ticket, expiresIn: 60 }) }
  })
  await page.addInitScript(() => {
    const { askMac } = window as unknown as { askMac: (question: unknown) => Promise<unknown> }
    Object.assign(window, { webkit: { messageHandlers: { orvoShell: { postMessage: askMac } } } })
  })
  return asked
}

test('a ticket from the Mac opens its window, also on a device that needs a code', async ({
  page,
  identity,
}) => {
  const ada = identity.addAccount('ada@example.com', 'a long walk home')
  identity.deviceIsNew = true
  const asked = await openInMac(page, ada.id)
  await page.goto('/')
  await expect(page.getByText(ada.email)).toBeVisible()
  await field(page, /code/i).fill(identity.code)
  await expect(page).toHaveURL(/\/today$/)
  await expect.poll(() => asked).toContainEqual({ v: 1, type: 'session', sessionId: 'sess_3' })
})

test('a ticket sign-in that comes too late is ended, and the window stays as it is', async ({
  page,
  context,
  identity,
}) => {
  const ada = identity.addAccount('ada@example.com', 'a long walk home')
  const asked = await openInMac(page, ada.id)
  let answer = () => {}
  const held = new Promise<void>((resolve) => (answer = resolve))
  await context.route('**/client/sign_ins*', async (route) => {
    await held
    await route.fallback()
  })
  await page.clock.install()
  await page.goto('/')
  await expect(page.getByText('Orvo for Mac is signing you in.')).toBeVisible()
  await expect.poll(() => asked.map(({ type }) => type)).toContain('ticket')
  await page.clock.runFor(21_000)
  await expect(page.getByText('Could not sign you in')).toBeVisible()

  const ended = page.waitForRequest(/\/client\/sessions\/\w+\/remove/)
  answer()
  await ended
  await expect(page.getByText('Could not sign you in')).toBeVisible()
  expect(asked.filter(({ type }) => type === 'ticket')).toHaveLength(1)
})

test('a Mac that is slow to sign out never signs out who comes next', async ({
  page,
  identity,
}) => {
  const ada = identity.addAccount('ada@example.com', 'a long walk home')
  let refusals = 1
  const asked = await openInMac(
    page,
    ada.id,
    () => SIGNED_IN,
    () => ({ ok: refusals-- === 0, reason: 'unavailable' }),
  )
  await page.goto('/')
  await page.getByRole('button', { name: 'Your account' }).first().click()
  await press(page, 'Sign out')
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).last().click()
  await press(page, 'Sign in')
  await expect(page.getByText(/^Waiting for you to press Continue/)).toBeVisible()
  const order = asked.map(({ type }) => type).filter((type) => /^sign|start/.test(type))
  expect(order.slice(0, 3)).toEqual(['signed-out', 'signed-out', 'start-sign-in'])
})

test('a Mac that stayed signed in and was then signed out by hand can be signed in again', async ({
  page,
  identity,
}) => {
  const ada = identity.addAccount('ada@example.com', 'a long walk home')
  let status = SIGNED_IN
  await openInMac(
    page,
    ada.id,
    () => status,
    () => ({ ok: false, reason: 'refused' }),
  )
  await page.goto('/')
  await page.getByRole('button', { name: 'Your account' }).first().click()
  await press(page, 'Sign out')
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).last().click()
  await expect(page.getByText(/Choose Sign out in the Orvo menu/)).toBeVisible()
  status = { signedIn: false, canOpenWebSession: false }
  await press(page, 'Continue')
  await press(page, 'Sign in')
  await expect(page.getByText(/^Waiting for you to press Continue/)).toBeVisible()
})

test('an account is covered until the Mac has said that it is its own', async ({
  page,
  identity,
}) => {
  const ada = identity.addAccount('ada@example.com', 'a long walk home')
  let answer = () => {}
  const held = new Promise<void>((resolve) => (answer = resolve))
  const asked = await openInMac(page, ada.id, async () => {
    const isSignedIn = asked.some(({ type }) => type === 'ticket')
    if (isSignedIn) await held
    return { ...SIGNED_IN, ...(isSignedIn && { accountId: 'somebody else' }) }
  })
  await page.goto('/')
  await expect(page).toHaveURL(/\/today$/)
  await expect(page.getByRole('progressbar', { name: 'Checking sign-in' })).toBeVisible()
  answer()
  await expect(page.getByText(/^This window was signed in to a different account/)).toBeVisible()
})

for (const [address, question] of [
  ['/link?code=mptw-rxzl', 'Link this Mac to your Orvo account?'],
  [`/mac-sign-in?challenge=${'a'.repeat(42)}A&state=abcdefgh`, 'Sign in to Orvo for Mac?'],
] as const) {
  test(`whoever has to sign in first comes back to "${question}"`, async ({ page, identity }) => {
    const ada = identity.addAccount('ada@example.com', 'a long walk home')
    await page.goto(address)
    await press(page, 'Sign in')
    await field(page, 'Email').fill(ada.email)
    await field(page, 'Password').fill(ada.password)
    await press(page, 'Sign in')
    await expect(page.getByText(question)).toBeVisible()
    await expect(page.getByText(ada.email)).toBeVisible()
  })
}
