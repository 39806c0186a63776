import { Platform, Text, type TextProps, type TextStyle } from 'react-native'

import { pressLinkByEnter } from '../controls/pressByKey'
import { type ColorKey, type ColorSet, type TextVariant, typography } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type TextTone = ColorKey | 'link'

export type AppTextProps = TextProps & {
  variant?: TextVariant
  tone?: TextTone
  align?: TextStyle['textAlign']
  ref?: React.Ref<Text>
}

const TONE_COLORS: Partial<Record<TextTone, ColorKey>> = {
  link: 'orvo',
  // The accent of the product, not the company's blue.
  brand: 'orvo',
  ok: 'okText',
  warn: 'warnText',
  bad: 'badText',
}

export function toneColor(colors: ColorSet, tone: TextTone): string {
  return colors[TONE_COLORS[tone] ?? (tone as ColorKey)]
}

const HEADING_LEVELS: Partial<Record<TextVariant, number>> = {
  display: 1,
  title: 1,
  heading: 2,
  section: 2,
  label: 2,
}

export function AppText({ variant = 'body', tone = 'ink', align, style, ...rest }: AppTextProps) {
  const { colors } = useTheme()
  const color = toneColor(colors, tone === 'ink' && variant === 'label' ? 'muted' : tone)
  // A page needs the level of its headings to be found by; phones know no levels.
  const level =
    Platform.OS === 'web' && rest.accessibilityRole === 'header'
      ? { 'aria-level': HEADING_LEVELS[variant] ?? 3 }
      : undefined
  return (
    <Text
      {...level}
      {...(Platform.OS === 'web' && rest.onPress && pressableText)}
      {...rest}
      style={[
        typography[variant],
        { color },
        align && { textAlign: align },
        align === 'center' && balanced,
        style,
      ]}
    />
  )
}

// The web layer gives a text that can be pressed a pointer's press and nothing else.
const pressableText = {
  accessibilityRole: 'link',
  tabIndex: 0,
  onKeyDown: pressLinkByEnter,
} as TextProps

// A single last word looks lost when centred; a browser can make the lines about equally long.
const balanced = (Platform.OS === 'web' ? { textWrapStyle: 'balance' } : null) as TextStyle | null
