import type { CallbackParams } from './callbackRules'

/** A phone's router hands over what the link carried. */
export const capturedCallback = (): CallbackParams | null => null
export const clearCapturedCallback = (): void => {}
export const hideCallbackAddress = (): void => {}
