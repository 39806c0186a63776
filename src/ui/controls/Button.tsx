import { type ReactElement, cloneElement } from 'react'
import { ActivityIndicator, StyleSheet, View, type ViewStyle } from 'react-native'

import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { useControlMetrics } from '../theme/controlMetrics'
import { type ColorKey, type ColorSet, hitSize, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { PressArea, type PressAreaProps, type PressState } from './PressArea'

export type ButtonVariant =
  'primary' | 'brand' | 'secondary' | 'ghost' | 'quiet' | 'tonal' | 'danger' | 'mail' | 'whatsapp'

type Look = { fill?: ColorKey; border?: ColorKey; content: ColorKey; hover?: ColorKey }

const accent: Look = { fill: 'orvo', border: 'orvo', content: 'onOrvo' }
const LOOKS: Record<ButtonVariant, Look> = {
  primary: accent,
  brand: accent,
  secondary: { fill: 'surface', border: 'border', content: 'ink', hover: 'hover' },
  ghost: { content: 'orvo', hover: 'hover' },
  quiet: { content: 'inkSoft', hover: 'hover' },
  tonal: { fill: 'panel', content: 'ink', hover: 'selected' },
  danger: { fill: 'surface', border: 'border', content: 'badText', hover: 'hover' },
  mail: { fill: 'mail', border: 'mail', content: 'onMail' },
  whatsapp: { fill: 'whatsapp', border: 'whatsapp', content: 'onWhatsapp' },
}

export type ButtonProps = Omit<PressAreaProps, 'children' | 'style' | 'disabled'> & {
  label: string
  variant?: ButtonVariant
  /** An icon's name, or a mark of its own that is drawn as given. */
  icon?: string | ReactElement<{ color?: string }>
  loading?: boolean
  /** Takes the width its parent gives; otherwise only what its content needs. */
  block?: boolean
  size?: 'small' | 'regular' | 'large'
  disabled?: boolean
}

export function Button({
  label,
  variant = 'secondary',
  icon,
  loading = false,
  block = true,
  size = 'regular',
  disabled = false,
  ...rest
}: ButtonProps) {
  const { colors } = useTheme()
  const { compact, heights } = useControlMetrics()
  const look = LOOKS[variant]
  const color = colors[look.content]
  const off = disabled || loading
  const small = size === 'small'
  const dense = compact || small
  const minHeight = heights[small ? 'sm' : size === 'large' ? 'lg' : 'md']
  const band = compact ? 0 : Math.max(0, (hitSize - minHeight) / 2)

  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: off, busy: loading }}
      hitSlop={band ? { top: band, bottom: band } : undefined}
      {...rest}
      disabled={off}
      style={(press) => [
        styles.button,
        { minHeight, paddingHorizontal: small ? 10 : compact ? spacing.md : spacing.lg },
        surface(look, colors, press, off),
        !block && styles.hugging,
      ]}
    >
      {/* While busy the content keeps its place unseen, so that the button keeps its width. */}
      <View
        aria-hidden={loading}
        style={[styles.content, { gap: dense ? 6 : spacing.sm }, loading && styles.unseen]}
      >
        {typeof icon === 'string' ? (
          <Icon name={icon} size={dense ? 15 : 18} color={color} />
        ) : icon ? (
          <View style={styles.mark}>
            {variant === 'mail' || variant === 'whatsapp' ? cloneElement(icon, { color }) : icon}
          </View>
        ) : null}
        <AppText
          variant={dense ? 'smallStrong' : 'bodyStrong'}
          tone={look.content}
          numberOfLines={1}
          style={styles.label}
        >
          {label}
        </AppText>
      </View>
      {loading ? (
        <View aria-hidden style={styles.spinner}>
          <ActivityIndicator size="small" color={color} />
        </View>
      ) : null}
    </PressArea>
  )
}

function surface(look: Look, colors: ColorSet, press: PressState, off: boolean): ViewStyle {
  const hovered = press.hovered && !off
  const fill = hovered && look.hover ? look.hover : look.fill
  return {
    backgroundColor: fill ? colors[fill] : 'transparent',
    borderColor: look.border ? colors[look.border] : 'transparent',
    opacity: off ? 0.45 : press.pressed ? 0.8 : hovered && !look.hover ? 0.92 : 1,
  }
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
  },
  hugging: { alignSelf: 'flex-start', maxWidth: '100%' },
  content: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    maxWidth: '100%',
  },
  unseen: { opacity: 0 },
  label: { fontWeight: '500', flexShrink: 1 },
  mark: { width: 18, height: 18, alignItems: 'center', justifyContent: 'center' },
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
})
