import type { BrowserContext, Page, TestInfo } from '@playwright/test'

import { expectUsableByEveryone } from './support/accessibility'
import { type IdentityService, PUBLISHABLE_KEY } from './support/identityService'
import { expect, field, press, test } from './support/identityStory'

test.use({ settings: { apiMode: 'mock', clerkPublishableKey: PUBLISHABLE_KEY } })

const ADA = 'ada@example.com'
const PASSWORD = 'a long walk home'

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })
const isSignedIn = (page: Page) => expect(page).toHaveURL(/\/today$/)

async function connect(context: BrowserContext, identity: IdentityService, isOnline: boolean) {
  identity.reachable = isOnline
  await context.setOffline(!isOnline)
}
async function signOut(page: Page) {
  await press(page, 'Sign out')
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click()
}

async function signIn(page: Page, password: string) {
  await page.goto('/')
  await field(page, 'Email').fill(ADA)
  await field(page, 'Password').fill(password)
  await page.keyboard.press('Enter')
}

test('someone new creates an account with a code from their e-mail', async ({ page, identity }) => {
  identity.addAccount('taken@example.com', PASSWORD)
  await page.goto('/')
  await page.getByRole('link', { name: 'New to Orvo? Create an account' }).click()

  await field(page, 'Email').fill('taken@example.com')
  await field(page, 'Password').fill(PASSWORD)
  await field(page, 'First name (optional)').fill('Ada')
  await page.keyboard.press('Enter')
  await expect(field(page, 'Email')).toHaveAccessibleDescription(/is taken/)
  await expect(page.getByText(/is taken/)).toHaveCount(1)

  await field(page, 'Email').fill(` ${ADA} `)
  await expect(field(page, 'Email')).toHaveAttribute('name', 'email')
  await press(page, 'Continue')
  await expect(page.getByText(`We sent a 6-digit code to ${ADA}.`)).toBeVisible()
  await expect(field(page, 'Code')).toBeFocused()
  // As people copy it out of the e-mail; nothing more needs to be pressed.
  await page.keyboard.insertText('424 242')
  await isSignedIn(page)
  expect(identity.accounts.at(-1)).toMatchObject({ email: ADA, password: PASSWORD, name: 'Ada' })
})

test('a wrong password is told under its field; the right one signs in, until sign-out', async ({
  page,
  context,
  identity,
}) => {
  identity.addAccount(ADA, PASSWORD)
  await signIn(page, 'no idea')
  await expect(field(page, 'Password')).toHaveAccessibleDescription(/Password is incorrect/)
  await expect(page.getByText(/Password is incorrect/)).toHaveCount(1)

  await field(page, 'Password').fill(PASSWORD)
  await page.keyboard.press('Enter')
  await isSignedIn(page)
  await page.reload()
  await isSignedIn(page)

  await page.goto('/settings')
  await expect(page.getByText(ADA)).toBeVisible()
  await connect(context, identity, false)
  await signOut(page)
  await expect(page.getByRole('dialog', { name: 'Could not sign out' })).toBeVisible()
  await press(page, 'OK')
  await connect(context, identity, true)
  const otherWindow = await context.newPage()
  await otherWindow.goto('/')
  await isSignedIn(otherWindow)
  await signOut(page)
  await expect(heading(page, 'Sign in')).toBeVisible()
  await expect(heading(otherWindow, 'Sign in')).toBeVisible()
  await page.reload()
  await expect(heading(page, 'Sign in')).toBeVisible()
})

test('a new device is confirmed with a code', async ({ page, identity }) => {
  identity.addAccount(ADA, PASSWORD)
  identity.deviceIsNew = true
  await signIn(page, PASSWORD)
  await expect(page.getByText(`to ${ADA} to confirm it's you.`)).toBeVisible()

  await field(page, 'Code').fill('12345')
  await press(page, 'Verify code')
  await expect(page.getByRole('alert')).toHaveText('Enter the 6-digit code from your email.')
  await press(page, 'Send a new code')
  await expect(page.getByText('We sent you a new code.')).toBeVisible()
  expect(identity.mail).toEqual([ADA, ADA])

  await field(page, 'Code').fill('000000')
  await expect(field(page, 'Code')).toHaveAccessibleDescription('Incorrect code.')
  await field(page, 'Code').fill(identity.code)
  await isSignedIn(page)
})

test('a forgotten password is replaced by a new one', async ({ page, identity }) => {
  const account = identity.addAccount(ADA, 'forgotten')
  await page.goto('/')
  await field(page, 'Email').fill(ADA)
  await press(page, 'Forgot password?')
  await press(page, 'Send reset code')
  await field(page, 'Code').fill(identity.code)
  await field(page, 'New password').fill(PASSWORD)
  await press(page, 'Reset password')
  await isSignedIn(page)
  expect(account.password).toBe(PASSWORD)
})

test('a sign-in that the connection breaks off goes on with the next press', async ({
  page,
  context,
  identity,
}) => {
  identity.addAccount(ADA, PASSWORD)
  const broken = expect(page.getByRole('alert'))
  await page.goto('/')
  await expect(field(page, 'Email')).toBeVisible()
  await connect(context, identity, false)
  await field(page, 'Email').fill(ADA)
  await field(page, 'Password').fill(PASSWORD)
  await press(page, 'Sign in')
  await broken.toHaveText('Something went wrong. Please try again.')

  await connect(context, identity, true)
  identity.losesNext = '/touch'
  await press(page, 'Sign in')
  await expect(field(page, 'Password')).toHaveValue('')
  await broken.toHaveText('Something went wrong. Please try again.')
  await press(page, 'Sign in')
  await isSignedIn(page)
})

test('Orvo says so when sign-in cannot be reached', async ({ page, identity }) => {
  identity.reachable = false
  await page.goto('/')
  // The real client tries for a while before it gives up.
  await expect(page.getByRole('alert')).toContainText('Orvo could not reach sign-in', {
    timeout: 40_000,
  })
})

for (const width of [390, 1200]) {
  for (const scheme of ['light', 'dark']) {
    test(`the way in, ${width} wide in ${scheme}`, async ({ page, identity }, testInfo) => {
      identity.addAccount(ADA, PASSWORD)
      identity.deviceIsNew = true
      await page.setViewportSize({ width, height: 844 })
      await page.addInitScript((chosen) => localStorage.setItem('orvo.appearance', chosen), scheme)

      await page.goto('/sign-up')
      await expect(heading(page, 'Create your account')).toBeVisible()
      await look(page, testInfo, 'sign-up')
      await field(page, 'Email').fill('new@example.com')
      await field(page, 'Password').fill(PASSWORD)
      await press(page, 'Continue')
      await expect(field(page, 'Code')).toBeVisible()
      await look(page, testInfo, 'sign-up-code')
      await press(page, 'Back to sign in')

      await expect(heading(page, 'Sign in')).toBeVisible()
      await look(page, testInfo, 'sign-in')
      await field(page, 'Email').fill(ADA)
      await field(page, 'Password').fill('wrong')
      await press(page, 'Sign in')
      await expect(page.getByRole('alert')).toBeVisible()
      await look(page, testInfo, 'wrong-password')
      await field(page, 'Password').fill(PASSWORD)
      await press(page, 'Sign in')
      await field(page, 'Code').pressSequentially('4242')
      await press(page, 'Send a new code')
      await expect(page.getByText('We sent you a new code.')).toBeVisible()
      await look(page, testInfo, 'new-device')
    })
  }
}

async function look(page: Page, testInfo: TestInfo, name: string) {
  await expectUsableByEveryone(page, name)
  const path = testInfo.outputPath(`${name}.png`)
  await page.screenshot({ path })
  await testInfo.attach(name, { path, contentType: 'image/png' })
}
