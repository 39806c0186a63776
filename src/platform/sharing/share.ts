import { Share } from 'react-native'

import type { HasShareSheet, ShareText } from './share.types'

export const hasShareSheet: HasShareSheet = () => true

export const shareText: ShareText = async (text, title) => {
  // Android reads the title, iOS the subject.
  const { action } = await Share.share({ message: text, title }, title ? { subject: title } : {})
  return action === Share.dismissedAction ? 'dismissed' : 'shared'
}
