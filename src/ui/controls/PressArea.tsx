import { NavigationContext } from 'expo-router/react-navigation'
import { type ReactNode, type Ref, use, useId } from 'react'
import {
  type AccessibilityState,
  type Insets,
  Platform,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'

import { keysOfRole } from './pressByKey'
import { SpokenHint } from './SpokenHint'
import { useFocusThroughPause } from './useFocusThroughPause'

export type PressState = { pressed: boolean; hovered: boolean }

export type PressAreaProps = Omit<PressableProps, 'style' | 'children' | 'hitSlop'> & {
  children?: ReactNode | ((state: PressState) => ReactNode)
  style?: StyleProp<ViewStyle> | ((state: PressState) => StyleProp<ViewStyle>)
  hitSlop?: number | Insets
  /** It fills a list or a menu from edge to edge, which would cut off a focus ring around it. */
  flush?: boolean
  /** The `data-*` attributes of its element in a browser. */
  dataSet?: Record<string, string>
  ref?: Ref<View>
}

/**
 * What every pressable control stands on. On a phone it answers only on the page that is open. In a browser
 * it brings over what React Native's web layer drops: the spoken state and hint, and the touch area around
 * a small control.
 */
export function PressArea(props: PressAreaProps) {
  return Platform.OS === 'web' ? <WebPressArea {...props} /> : <PhonePressArea {...props} />
}

function PhonePressArea({ flush, dataSet, onPress, ...props }: PressAreaProps) {
  const page = use(NavigationContext)
  return (
    <Pressable
      // Only the web layer tells of hovering.
      {...(props as PressableProps)}
      // The first of two quick taps has opened another page, but the second still lands on this one.
      onPress={onPress && ((event) => (page?.isFocused() ?? true) && onPress(event))}
    />
  )
}

function WebPressArea({
  children,
  hitSlop,
  accessibilityHint,
  flush,
  dataSet,
  ...props
}: PressAreaProps) {
  const focus = useFocusThroughPause(props)
  const hintId = useId()
  const role = props.accessibilityRole ?? props.role
  const state = ariaState(props.accessibilityState, role)
  const hint = accessibilityHint ? { 'aria-describedby': hintId } : undefined
  const content = (press: PressState) => (
    <>
      {hitSlop ? (
        <View style={[styles.slop, outset(hitSlop, borderOf(props.style, press))]} />
      ) : null}
      {typeof children === 'function' ? children(press) : children}
      {accessibilityHint ? <SpokenHint id={hintId}>{accessibilityHint}</SpokenHint> : null}
    </>
  )
  const pressable: object = {
    ...state,
    ...hint,
    onKeyDown: keysOfRole[role ?? ''],
    ...props,
    dataSet: { ...dataSet, ...(flush && { orvoFlush: '' }) },
    children: content,
  }
  return <Pressable {...pressable} {...focus} />
}

/** The `aria-*` attributes of a spoken state, as far as the role may carry them. */
function ariaState(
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

/** The touch area around a control; its own place is reckoned from inside the control's border. */
function outset(slop: number | Insets, border: number): ViewStyle {
  const sides =
    typeof slop === 'number' ? { top: slop, right: slop, bottom: slop, left: slop } : slop
  const { top = 0, right = 0, bottom = 0, left = 0 } = sides
  return {
    top: -top - border,
    right: -right - border,
    bottom: -bottom - border,
    left: -left - border,
  }
}

const borderOf = (style: PressAreaProps['style'], press: PressState): number =>
  StyleSheet.flatten(typeof style === 'function' ? style(press) : style)?.borderWidth ?? 0

const styles = StyleSheet.create({
  slop: { position: 'absolute' },
})
