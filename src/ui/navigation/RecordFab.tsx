import { useRouter } from 'expo-router'
import type { ViewStyle } from 'react-native'

import { Fab } from '../controls/Fab'
import { useContentColumn } from '../layout/useContentColumn'
import { spacing } from '../theme/tokens'
import { openRecorder } from './openRecorder'
import { useCanRecordHere } from './useCanRecordHere'

/** What the floating button may cover at the right of a row. */
export const RECORD_FAB_RESERVE = 64 + spacing.sm

/** Below a list: the button, its distance from the edge, and as much again above it. */
export const ROOM_FOR_RECORD_FAB = 56 + 2 * spacing.lg

export function useIsFabShown(): boolean {
  const { wide } = useContentColumn()
  const canRecord = useCanRecordHere()
  return canRecord && !wide
}

export function RecordFab({ bottom }: { bottom?: number }) {
  const router = useRouter()
  const isShown = useIsFabShown()
  if (!isShown) return null
  return (
    <Fab
      icon="mic.fill"
      accessibilityLabel="Record a conversation"
      bottom={bottom}
      onPress={() => openRecorder(router)}
    />
  )
}

const RESERVED: ViewStyle = { paddingRight: RECORD_FAB_RESERVE }
const FREE: ViewStyle = { paddingRight: 0 }

/** Keeps rows that reach the right edge clear of the floating button. */
export const useRecordFabReserve = (): ViewStyle => (useIsFabShown() ? RESERVED : FREE)
