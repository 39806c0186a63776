import Constants from 'expo-constants'

export type BuildSettings = {
  sentryDsn?: string
  sentryEnvironment?: string
  clerkPublishableKey?: string
  apiMode?: string
  convexUrl?: string
}

type ConfigExtra = BuildSettings & {
  sentryRelease?: string
  publicWebOrigin?: string
  macScheme?: string
  appStoreUrl?: string
}

const extra: ConfigExtra = Constants.expoConfig?.extra?.orvo ?? {}

/** Everything that differs between builds, fixed when the build was made by app.config.ts. */
export const env: Readonly<BuildSettings> = {
  sentryDsn: extra.sentryDsn,
  sentryEnvironment: extra.sentryEnvironment,
  clerkPublishableKey: extra.clerkPublishableKey,
  apiMode: extra.apiMode,
  convexUrl: extra.convexUrl,
}

/** The name under which crash reports of this build are filed. */
export const releaseName = extra.sentryRelease || Constants.expoConfig?.version

/** Where the public card pages live. Without a deployment the address leads nowhere, on purpose. */
export const publicWebOrigin = extra.publicWebOrigin || 'https://orvo.example'

/** Links on this scheme open the Mac companion. */
export const macScheme = extra.macScheme || 'orvo-mac'

/** Orvo's page in the App Store; without one no update is offered. */
export const appStoreUrl = extra.appStoreUrl || null
