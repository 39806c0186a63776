import { copyToClipboard } from './clipboard'
import type { ShareText } from './share.types'

export const shareText: ShareText = async (text) => {
  if (!navigator.share) {
    if (!(await copyToClipboard(text))) throw new Error('The clipboard refused the text')
    return 'copied'
  }
  try {
    await navigator.share({ text })
    return 'shared'
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return 'dismissed'
    throw error
  }
}
