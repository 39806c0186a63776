import type { ReactNode, RefObject } from 'react'
import { View } from 'react-native'

import { spacing } from '@/ui/theme/tokens'

import type { CardFormField } from '../form/cardForm'

/** How far down the page each field stands. */
export type FieldPlaces = RefObject<Map<CardFormField, number>>

type FieldPlaceProps = { field: CardFormField; places: FieldPlaces; children: ReactNode }

/** Notes where a field stands, so that the page can be led to it. */
export const FieldPlace = ({ field, places, children }: FieldPlaceProps) => (
  <View
    onLayout={({ nativeEvent }) => void places.current.set(field, nativeEvent.layout.y)}
    style={{ gap: spacing.md }}
  >
    {children}
  </View>
)
