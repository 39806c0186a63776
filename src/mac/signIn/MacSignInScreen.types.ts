import type { SignInRequest } from './signInRequest'

/** `request` is null for a link that is not complete. */
export type MacSignInScreenProps = { request: SignInRequest | null }
