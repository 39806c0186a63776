type Sentry = typeof import('@sentry/react-native')

export type CrashClient = Pick<Sentry, 'captureException' | 'captureMessage' | 'wrap'>
export type CrashClientOptions = Parameters<Sentry['init']>[0]
export type StartCrashClient = (options: CrashClientOptions) => CrashClient
