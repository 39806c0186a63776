import { Platform, useWindowDimensions } from 'react-native'

import { layoutFor } from '../layout/contentColumn'
import { type TypeStyle, controlHeights, rowHeights, typography } from './tokens'
import { isPointerDevice } from './useTheme'

export type ControlMetrics = {
  compact: boolean
  heights: { sm: number; md: number; lg: number }
  row: number
  controlText: TypeStyle
}

const touch: ControlMetrics = {
  compact: false,
  heights: controlHeights.touch,
  row: rowHeights.touch,
  controlText: typography.body,
}
const pointerSized: ControlMetrics = {
  compact: true,
  heights: controlHeights.pointer,
  row: rowHeights.pointer,
  controlText: typography.small,
}

export function controlMetricsFor(
  windowWidth: number,
  platform: string = Platform.OS,
  pointer: boolean = isPointerDevice,
): ControlMetrics {
  return platform === 'web' && pointer && layoutFor(windowWidth) === 'wide' ? pointerSized : touch
}

export const useControlMetrics = (): ControlMetrics =>
  controlMetricsFor(useWindowDimensions().width)

/** The buttons that stand in a row of a list. */
export const useRowButtonSize = (): 'small' | 'regular' =>
  useControlMetrics().compact ? 'small' : 'regular'
