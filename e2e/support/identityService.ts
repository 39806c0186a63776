import type { BrowserContext, Request, Route } from '@playwright/test'
import { createRequire } from 'node:module'
import path from 'node:path'

import { tokenFor } from '../../src/foundations/live/testing/convexServer'

const HOST = 'identity.orvo.test'
/** The key of a build that signs its users in here. */
export const PUBLISHABLE_KEY = `pk_test_${Buffer.from(`${HOST}$`).toString('base64')}`

const CLIENT_SCRIPTS = path.dirname(createRequire(__filename).resolve('@clerk/clerk-js'))

type Account = { id: string; email: string; password: string; name: string }
type Attempt = {
  id: string
  status: string
  account: Account
  /** The session it ended in. */
  sessionId: string | null
}
type Fields = Record<string, string | undefined>

/**
 * The identity service as the tests play it: the app loads the real client from the installed package,
 * and that one talks to this, so that nothing leaves the machine.
 */
export class IdentityService {
  readonly accounts: Account[] = []
  /** Where codes were e-mailed to, oldest first. */
  readonly mail: string[] = []
  readonly code = '424242'
  /** Wants an e-mailed code from who signs in with a password. */
  deviceIsNew = false
  reachable = true
  /** The next call whose path ends like this gets lost on its way. */
  losesNext: string | null = null

  private sessions: { id: string; account: Account }[] = []
  private signIn: Attempt | null = null
  private signUp: Attempt | null = null
  private made = 0

  async playIn(context: BrowserContext): Promise<void> {
    await context.route(`https://${HOST}/**`, (route) => this.answer(route))
  }

  addAccount(email: string, password: string, name = 'Ada Berg'): Account {
    const account = { id: this.newId('user'), email, password, name }
    this.accounts.push(account)
    return account
  }

  private async answer(route: Route): Promise<void> {
    if (!this.reachable) return route.abort('connectionrefused')
    const request = route.request()
    const { pathname, searchParams } = new URL(request.url())
    if (this.losesNext && pathname.endsWith(this.losesNext)) {
      this.losesNext = null
      return route.abort('connectionreset')
    }
    const script = /^\/npm\/@clerk\/clerk-js@[^/]+\/dist\/([\w.-]+)$/.exec(pathname)?.[1]
    if (script) {
      const headers = { 'access-control-allow-origin': '*' }
      return route.fulfill({ path: path.join(CLIENT_SCRIPTS, script), headers })
    }
    const headers = {
      'access-control-allow-origin': (await request.headerValue('origin')) ?? '*',
      'access-control-allow-credentials': 'true',
    }
    const call = `${searchParams.get('_method') ?? request.method()} ${pathname.replace('/v1', '')}`
    try {
      const response = this.respond(call, fieldsOf(request))
      await route.fulfill({ headers, json: response })
    } catch (refused) {
      if (!(refused instanceof Refusal)) throw refused
      await route.fulfill({ headers, status: refused.status, json: { errors: [refused.entry] } })
    }
  }

  private respond(call: string, fields: Fields): unknown {
    const [, kind, , action] = /^POST \/client\/(\w+)(?:\/(\w+)\/(\w+))?/.exec(call) ?? []
    if (call === 'POST /dev_browser') return { id: 'browser' }
    if (call === 'GET /environment') return ENVIRONMENT
    if (call === 'DELETE /client/sessions') this.sessions = []
    if (kind === 'sessions' && action === 'tokens') return this.token()
    if (kind === 'sessions' && action === 'remove') this.sessions = []
    if (kind === 'sessions') return this.replyWith(this.sessions.map(sessionJson)[0])
    if (kind === 'sign_ins') {
      this.signIn = action ? this.continueSignIn(action, fields) : this.beginSignIn(fields)
      return this.replyWith(signInJson(this.signIn))
    }
    if (kind === 'sign_ups') {
      this.signUp = action ? this.continueSignUp(action, fields) : this.beginSignUp(fields)
      return this.replyWith(signUpJson(this.signUp))
    }
    return { response: this.client() }
  }

  private beginSignIn({ identifier, password, strategy, ticket }: Fields): Attempt {
    const account = this.accounts.find(({ email, id }) => email === identifier || id === ticket)
    if (!account) throw new Refusal('form_identifier_not_found', "Couldn't find your account.")
    const attempt = { id: this.newId('sia'), account, sessionId: null }
    if (strategy === 'ticket') {
      return this.deviceIsNew
        ? { ...attempt, status: 'needs_client_trust' }
        : this.complete(attempt)
    }
    if (strategy === 'reset_password_email_code') {
      this.mail.push(account.email)
      return { ...attempt, status: 'needs_first_factor' }
    }
    if (password !== account.password) {
      throw new Refusal('form_password_incorrect', 'Password is incorrect. Try again.')
    }
    return this.deviceIsNew ? { ...attempt, status: 'needs_client_trust' } : this.complete(attempt)
  }

  private continueSignIn(action: string, fields: Fields): Attempt {
    const attempt = this.signIn
    if (!attempt || attempt.sessionId) throw new Refusal('sign_in_finished', 'Nothing to continue.')
    if (action.startsWith('prepare')) this.mail.push(attempt.account.email)
    if (action.startsWith('attempt')) this.checkCode(fields)
    if (action === 'attempt_first_factor') return { ...attempt, status: 'needs_new_password' }
    if (action === 'reset_password') attempt.account.password = fields.password ?? ''
    return action.startsWith('prepare') ? attempt : this.complete(attempt)
  }

  private beginSignUp(fields: Fields): Attempt {
    const { email_address: email = '', password = '', first_name, last_name } = fields
    if (this.accounts.some((account) => account.email === email)) {
      throw new Refusal(
        'form_identifier_exists',
        'That email address is taken. Please try another.',
      )
    }
    const name = [first_name, last_name].filter(Boolean).join(' ')
    const account = { id: this.newId('user'), email, password, name }
    return { id: this.newId('sua'), status: 'missing_requirements', account, sessionId: null }
  }

  private continueSignUp(action: string, fields: Fields): Attempt {
    const attempt = this.signUp
    if (!attempt || attempt.sessionId) throw new Refusal('sign_up_finished', 'Nothing to continue.')
    if (action === 'prepare_verification') {
      this.mail.push(attempt.account.email)
      return attempt
    }
    this.checkCode(fields)
    this.accounts.push(attempt.account)
    return this.complete(attempt)
  }

  private checkCode({ code }: Fields): void {
    if (code !== this.code) throw new Refusal('form_code_incorrect', 'Incorrect code.')
  }

  private complete(attempt: Omit<Attempt, 'status'>): Attempt {
    const session = { id: this.newId('sess'), account: attempt.account }
    this.sessions = [session]
    return { ...attempt, status: 'complete', sessionId: session.id }
  }

  private token() {
    const [session] = this.sessions
    if (!session) throw new Refusal('resource_not_found', 'No session was found.', 404)
    return tokenJson(session.account)
  }

  private readonly replyWith = (response: unknown) => ({ response, client: this.client() })

  private client() {
    return {
      object: 'client',
      id: 'client_1',
      sessions: this.sessions.map(sessionJson),
      last_active_session_id: this.sessions[0]?.id ?? null,
      sign_in: this.signIn && signInJson(this.signIn),
      sign_up: this.signUp && signUpJson(this.signUp),
    }
  }

  private newId = (kind: string) => `${kind}_${++this.made}`
}

class Refusal extends Error {
  readonly entry: { code: string; message: string; long_message: string }
  constructor(
    code: string,
    message: string,
    readonly status = 422,
  ) {
    super(code)
    this.entry = { code, message, long_message: message }
  }
}

const fieldsOf = (request: Request): Fields =>
  Object.fromEntries(new URLSearchParams(request.postData() ?? ''))

const ENVIRONMENT = {
  object: 'environment',
  auth_config: { single_session_mode: true },
  display_config: { instance_environment_type: 'development' },
}

const tokenJson = (account: Account) => ({ object: 'token', jwt: tokenFor(account.id) })

const sessionJson = ({ id, account }: { id: string; account: Account }) => ({
  object: 'session',
  id,
  status: 'active',
  expire_at: Date.now() + 86_400_000,
  last_active_at: Date.now(),
  last_active_token: tokenJson(account),
  tasks: null,
  user: userJson(account),
  public_user_data: { identifier: account.email, user_id: account.id },
})

function userJson({ id, email, name }: Account) {
  const [first_name, ...rest] = name.split(' ')
  return {
    object: 'user',
    id,
    first_name,
    last_name: rest.join(' '),
    has_image: false,
    image_url: '',
    primary_email_address_id: `${id}_email`,
    email_addresses: [{ object: 'email_address', id: `${id}_email`, email_address: email }],
  }
}

const signInJson = ({ id, status, sessionId, account }: Attempt) => ({
  object: 'sign_in',
  id,
  status,
  identifier: account.email,
  created_session_id: sessionId,
  supported_first_factors: [],
  supported_second_factors: [{ strategy: 'email_code', email_address_id: `${account.id}_email` }],
})

const signUpJson = ({ id, status, sessionId, account }: Attempt) => ({
  object: 'sign_up',
  id,
  status,
  email_address: account.email,
  missing_fields: [],
  unverified_fields: sessionId ? [] : ['email_address'],
  created_session_id: sessionId,
})
