import type { SignInRequest } from './signInRequest'

export type MacSignInScreenProps = { request: SignInRequest | null }
