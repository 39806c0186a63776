import { Platform } from 'react-native'

import { HeaderIconButton } from '../../controls/HeaderIconButton'

type HeaderRefreshProps = {
  /** What is read again, such as "meetings". */
  what: string
  onRefresh: () => void
}

/** A browser knows no pull-down, so there a button in the header reads a list again. */
export function HeaderRefresh({ what, onRefresh }: HeaderRefreshProps) {
  if (Platform.OS !== 'web') return null
  return (
    <HeaderIconButton
      icon="arrow.clockwise"
      fallback="↻"
      accessibilityLabel={`Refresh ${what}`}
      onPress={onRefresh}
    />
  )
}
