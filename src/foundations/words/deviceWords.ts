import { Platform } from 'react-native'

export const deviceName = (platform: string = Platform.OS): string =>
  platform === 'android' ? 'phone' : platform === 'ios' ? 'iPhone' : 'device'

/** The way to a permission that only the system's settings can give back. */
export const settingsPathFor = (permission: string, platform: string = Platform.OS): string =>
  platform === 'android'
    ? `Open Settings, then Apps, then Orvo, then Permissions, and turn on ${permission}.`
    : `Open the Settings app, scroll to Orvo, and turn on ${permission}.`

export const reminderCapLine = (
  cap: number,
  later: number,
  platform: string = Platform.OS,
): string =>
  platform === 'android'
    ? `Orvo sets at most ${cap} upcoming reminders at a time; ${later} later ones are set when earlier ones pass.`
    : `iOS rings at most ${cap} upcoming reminders; ${later} later ones are set when earlier ones pass.`
