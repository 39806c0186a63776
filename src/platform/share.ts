import { Share } from 'react-native'

import type { ShareText } from './share.types'

export const shareText: ShareText = async (text) => {
  const { action } = await Share.share({ message: text })
  return action === Share.dismissedAction ? 'dismissed' : 'shared'
}
