import {
  type ReactNode,
  type Ref,
  useId,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'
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

import { SpokenHint } from './SpokenHint'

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

function WebPressArea({ children, hitSlop, accessibilityHint, ref, ...props }: PressAreaProps) {
  const area = useFocusThroughPause(ref, props.disabled === true)
  const hintId = useId()
  const state = ariaState(props.accessibilityState, props.accessibilityRole ?? props.role)
  const hint = accessibilityHint ? { 'aria-describedby': hintId } : undefined
  const content = (press: PressState) => (
    <>
      {hitSlop ? <View style={[styles.slop, outset(hitSlop)]} /> : null}
      {typeof children === 'function' ? children(press) : children}
      {accessibilityHint ? <SpokenHint id={hintId}>{accessibilityHint}</SpokenHint> : null}
    </>
  )
  const pressable = { ...state, ...hint, ...props, children: content } as PressableProps
  return <Pressable {...pressable} ref={area} />
}

/**
 * A browser takes the focus from a button that is switched off, as every busy button is. It comes
 * back when the button does, unless the person has gone elsewhere.
 */
function useFocusThroughPause(ref: Ref<View> | undefined, paused: boolean) {
  const area = useRef<View>(null)
  useImperativeHandle(ref, () => area.current as View)
  useLayoutEffect(() => {
    const element = area.current as unknown as HTMLElement | null
    if (!paused || !element || document.activeElement !== element) return
    return () => {
      const focused = document.activeElement
      if (!focused || focused === document.body) element.focus({ preventScroll: true })
    }
  }, [paused])
  return area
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
})
