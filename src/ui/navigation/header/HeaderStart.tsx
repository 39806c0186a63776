import type { ReactNode } from 'react'
import { Platform, View } from 'react-native'

import { useContentColumn } from '../../layout/useContentColumn'
import { spacing } from '../../theme/tokens'

/** Gives what stands left of a header's title the margins that a phone's own header gives it. */
export function HeaderStart({ children }: { children: ReactNode }) {
  const { wide } = useContentColumn()
  if (Platform.OS !== 'web') return children
  return (
    <View
      style={{ marginLeft: wide ? 0 : spacing.lg, marginRight: wide ? spacing.md : spacing.sm }}
    >
      {children}
    </View>
  )
}
