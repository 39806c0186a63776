import { type ReactNode, type Ref, useId } from 'react'
import {
  type AccessibilityState,
  type Insets,
  Platform,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native'

export type PressState = { pressed: boolean; hovered: boolean }

export type PressAreaProps = Omit<PressableProps, 'style' | 'children' | 'hitSlop'> & {
  children?: ReactNode | ((state: PressState) => ReactNode)
  style?: StyleProp<ViewStyle> | ((state: PressState) => StyleProp<ViewStyle>)
  hitSlop?: number | Insets
  ref?: Ref<View>
}

/**
 * What every pressable control stands on. In a browser it brings over what React Native's web layer
 * drops: the spoken state and hint, and the touch area around a small control.
 */
export function PressArea(props: PressAreaProps) {
  // Only the web layer tells of hovering.
  const phoneProps = props as PressableProps
  return Platform.OS === 'web' ? <WebPressArea {...props} /> : <Pressable {...phoneProps} />
}

function WebPressArea({ children, hitSlop, accessibilityHint, ...props }: PressAreaProps) {
  const hintId = useId()
  const state = ariaState(props.accessibilityState, props.accessibilityRole ?? props.role)
  const hint = accessibilityHint ? { 'aria-describedby': hintId } : undefined
  const content = (press: PressState) => (
    <>
      {hitSlop ? <View style={[styles.slop, outset(hitSlop)]} /> : null}
      {typeof children === 'function' ? children(press) : children}
      {accessibilityHint ? (
        <Text nativeID={hintId} style={styles.hint}>
          {accessibilityHint}
        </Text>
      ) : null}
    </>
  )
  const pressable = { ...state, ...hint, ...props, children: content } as PressableProps
  return <Pressable {...pressable} />
}

/** The `aria-*` attributes of a spoken state, as far as the role may carry them. */
export function ariaState(
  state: AccessibilityState | undefined,
  role?: string,
): Record<string, boolean | 'mixed' | undefined> {
  if (!state) return {}
  const selected = role === 'button' ? 'aria-pressed' : role === 'radio' ? null : 'aria-selected'
  return {
    'aria-busy': state.busy,
    'aria-checked': state.checked,
    'aria-expanded': state.expanded,
    ...(selected && { [selected]: state.selected }),
  }
}

const outset = (slop: number | Insets): ViewStyle =>
  typeof slop === 'number'
    ? { top: -slop, right: -slop, bottom: -slop, left: -slop }
    : {
        top: -(slop.top ?? 0),
        right: -(slop.right ?? 0),
        bottom: -(slop.bottom ?? 0),
        left: -(slop.left ?? 0),
      }

const styles = StyleSheet.create({
  slop: { position: 'absolute' },
  hint: { display: 'none' },
})
