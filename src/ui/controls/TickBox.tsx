import { StyleSheet } from 'react-native'

import { hitSize } from '../theme/tokens'
import { PressArea } from './PressArea'
import { TickIcon } from './TickIcon'

const CIRCLE = 22

type TickBoxProps = { done: boolean; label: string; disabled?: boolean; onPress: () => void }

/** The tick at the start of a line. */
export const TickBox = ({ done, label, disabled = false, onPress }: TickBoxProps) => (
  <PressArea
    accessibilityRole="checkbox"
    accessibilityLabel={label}
    accessibilityState={{ checked: done, disabled }}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.box, pressed && styles.pressed]}
  >
    <TickIcon done={done} size={CIRCLE} />
  </PressArea>
)

const styles = StyleSheet.create({
  // The target is larger than the circle; pulled out, the circle stands in line with the text.
  box: {
    width: hitSize,
    height: hitSize,
    marginLeft: -(hitSize - CIRCLE) / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
})
