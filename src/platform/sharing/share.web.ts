import type { HasShareSheet, ShareText } from './share.types'

export const hasShareSheet: HasShareSheet = () => typeof navigator.share === 'function'

export const shareText: ShareText = async (text, title) => {
  try {
    await navigator.share({ text, title })
    return 'shared'
  } catch (error) {
    // The second of two quick presses finds the sheet of the first one open.
    const isNoFailure = ['AbortError', 'InvalidStateError'].includes((error as Error).name)
    if (isNoFailure) return 'dismissed'
    throw error
  }
}
