import { sessionActivationHandler } from '@/auth/signIn/useAuthFlow'

export type TicketSignInResult =
  | {
      kind: 'complete'
      sessionId: string
      /** Answers false when the session still wants something of its user. */
      activate: () => Promise<boolean>
      discard: () => Promise<unknown>
    }
  /** The service has e-mailed a code, since it does not know this window yet. */
  | { kind: 'second-factor'; signInId: string | null; email: string | null }
  | { kind: 'unsupported'; status: string }

/** Signs in with a one-time ticket from the Mac app. */
export type TicketSignIn = (ticket: string) => Promise<TicketSignInResult>

type SecondFactor = { strategy: string; safeIdentifier?: string }
type SignInAttempt = {
  id?: string
  status: string | null
  createdSessionId: string | null
  identifier: string | null
  supportedSecondFactors: readonly SecondFactor[] | null
  prepareSecondFactor: (factor: { strategy: 'email_code' }) => Promise<unknown>
}

type IdentityClient = {
  signIn: { create: (params: { strategy: 'ticket'; ticket: string }) => Promise<SignInAttempt> }
  setActive: (params: {
    session: string
    navigate: ReturnType<typeof sessionActivationHandler>
  }) => Promise<unknown>
  client: { sessions: readonly { id: string; remove: () => Promise<unknown> }[] }
}

/** The identity service's own ticket sign-in. */
export const clerkTicketSignIn =
  ({ signIn, setActive, client }: IdentityClient): TicketSignIn =>
  async (ticket) => {
    const attempt = await signIn.create({ strategy: 'ticket', ticket })
    const { status, createdSessionId: sessionId } = attempt
    if (status === 'complete' && sessionId) {
      return {
        kind: 'complete',
        sessionId,
        async activate() {
          let hasTask = false
          const navigate = sessionActivationHandler(() => (hasTask = true))
          await setActive({ session: sessionId, navigate })
          return !hasTask
        },
        // The service's own sign-out would load the page again, which would then try once more by itself.
        discard: async () => client.sessions.find(({ id }) => id === sessionId)?.remove(),
      }
    }
    const byEmail = attempt.supportedSecondFactors?.find(
      ({ strategy }) => strategy === 'email_code',
    )
    if (byEmail && (status === 'needs_client_trust' || status === 'needs_second_factor')) {
      await attempt.prepareSecondFactor({ strategy: 'email_code' })
      const email = attempt.identifier ?? byEmail.safeIdentifier ?? null
      return { kind: 'second-factor', signInId: attempt.id ?? null, email }
    }
    return { kind: 'unsupported', status: String(status) }
  }
