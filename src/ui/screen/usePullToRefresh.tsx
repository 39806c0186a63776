import { Platform, RefreshControl } from 'react-native'

import { useTheme } from '../theme/useTheme'

/** The control that a scrolling page shows while it is pulled down. */
export function usePullToRefresh(refreshing: boolean, onRefresh: (() => void) | undefined) {
  const { colors } = useTheme()
  // The web layer draws nothing for it.
  if (!onRefresh || Platform.OS === 'web') return undefined
  return <RefreshControl refreshing={refreshing} onRefresh={onRefresh} tintColor={colors.muted} />
}
