import type { HasShareSheet, ShareText } from './share.types'

export const hasShareSheet: HasShareSheet = () => typeof navigator.share === 'function'

export const shareText: ShareText = async (text, title) => {
  try {
    await navigator.share({ text, title })
    return 'shared'
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return 'dismissed'
    throw error
  }
}
