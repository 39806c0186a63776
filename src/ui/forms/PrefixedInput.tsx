import {
  type ReactNode,
  type Ref,
  useEffect,
  useId,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import {
  Platform,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
} from 'react-native'

import { SpokenHint } from '../controls/SpokenHint'
import { AppText } from '../text/AppText'
import { useControlMetrics } from '../theme/controlMetrics'
import { hitSize, radius } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type InputProps = TextInputProps & {
  /** Fixed text that stands before what is typed. */
  prefix?: string
  /** What browsers and password managers know the input by. */
  name?: string
  ref?: Ref<TextInput>
}

/** In a browser people go on in the field: to mend what was refused, or to search for more. */
export const KEEPS_FOCUS_AT_ENTER = Platform.OS === 'web' ? { blurOnSubmit: false } : null

type PrefixedInputProps = InputProps & {
  invalid: boolean
  box: { minHeight: number; paddingVertical: number; paddingHorizontal: number }
  /** A control inside the input, at its end. */
  trailing?: ReactNode
  /** Laid over the input's own look. */
  textStyle?: StyleProp<TextStyle>
}

/** The bordered input under every text box and field. */
export function PrefixedInput({
  prefix,
  invalid,
  box,
  style,
  accessibilityHint,
  name,
  trailing,
  textStyle,
  ref,
  ...input
}: PrefixedInputProps) {
  const { colors } = useTheme()
  const { controlText } = useControlMetrics()
  const [prefixWidth, setPrefixWidth] = useState(0)
  const hintId = useId()
  const opacity = input.editable === false ? 0.6 : 1
  // React Native's web layer knows no spoken hints: there the input points at a text instead.
  const spokenOnWeb = Platform.OS === 'web' ? accessibilityHint : undefined
  const spoken =
    Platform.OS === 'web'
      ? { 'aria-invalid': invalid, 'aria-describedby': spokenOnWeb ? hintId : undefined }
      : { accessibilityHint }
  return (
    <View>
      <TextInput
        {...spoken}
        placeholderTextColor={colors.muted}
        selectionColor={colors.orvo}
        {...KEEPS_FOCUS_AT_ENTER}
        {...input}
        ref={useNamedInput(name, ref)}
        style={[
          style,
          controlText,
          box,
          {
            paddingStart: box.paddingHorizontal + (prefix ? prefixWidth : 0),
            borderWidth: 1,
            borderRadius: radius.md,
            borderColor: invalid ? colors.bad : colors.border,
            backgroundColor: colors.surface,
            color: colors.ink,
            textAlignVertical: input.multiline ? 'top' : 'center',
            opacity,
          },
          trailing ? styles.besideTrailing : null,
          textStyle,
        ]}
      />
      {trailing ? <View style={styles.trailing}>{trailing}</View> : null}
      {prefix ? (
        <View aria-hidden style={[styles.prefix, { start: box.paddingHorizontal + 1, opacity }]}>
          <AppText
            tone="muted"
            numberOfLines={1}
            style={controlText}
            onLayout={({ nativeEvent }) => setPrefixWidth(Math.ceil(nativeEvent.layout.width))}
          >
            {prefix}
          </AppText>
        </View>
      ) : null}
      {spokenOnWeb ? <SpokenHint id={hintId}>{spokenOnWeb}</SpokenHint> : null}
    </View>
  )
}

/** React Native's web layer drops the name of an input, which browsers fill forms by. */
function useNamedInput(name: string | undefined, ref: Ref<TextInput> | undefined) {
  const input = useRef<TextInput>(null)
  useImperativeHandle(ref, () => input.current as TextInput)
  useEffect(() => {
    if (Platform.OS !== 'web' || !name) return
    const element = input.current as unknown as HTMLInputElement
    const setName = () => {
      if (element.name !== name) element.name = name
    }
    setName()
    // React takes the name away again at the end of every letter.
    const taken = new MutationObserver(setName)
    taken.observe(element, { attributeFilter: ['name'] })
    return () => taken.disconnect()
  }, [name])
  return input
}

/** What a screen reader adds to an input's label. */
export const inputHint = (prefix?: string, message?: string): string | undefined =>
  [prefix && `After ${prefix}`, message].filter(Boolean).join('. ') || undefined

const styles = StyleSheet.create({
  prefix: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  besideTrailing: { paddingEnd: 48 },
  trailing: {
    position: 'absolute',
    end: 0,
    top: 0,
    bottom: 0,
    minWidth: hitSize,
    justifyContent: 'center',
  },
})
