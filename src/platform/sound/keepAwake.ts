import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake'

/** Keeps the screen on until the same tag lets it sleep. Rejects where the device has no way to. */
export const keepScreenOn = (tag: string): Promise<void> => activateKeepAwakeAsync(tag)
export const letScreenSleep = (tag: string): Promise<void> => deactivateKeepAwake(tag)
