import { Image, StyleSheet, Text, View } from 'react-native'

import { avatarTints, typography } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type AvatarProps = {
  name: string
  photoUrl?: string | null
  id?: string
  size?: number
  /** It stands alone. Within a control a screen reader would stop at it once more. */
  accessible?: boolean
}

/** A person's photo, or their initials on a colour that stays theirs. */
export function Avatar({ name, photoUrl, id, size = 40, accessible = false }: AvatarProps) {
  const { scheme } = useTheme()
  const circle = { width: size, height: size, borderRadius: size / 2 }
  if (photoUrl) {
    return (
      <Image
        source={{ uri: photoUrl }}
        accessible={accessible}
        accessibilityRole="image"
        accessibilityLabel={name}
        style={circle}
      />
    )
  }
  const tint = avatarTints[scheme][tintFor(id || name)]
  return (
    <View
      accessible={accessible}
      accessibilityRole="image"
      accessibilityLabel={name}
      style={[styles.initials, circle, { backgroundColor: tint?.background }]}
    >
      {/* The circle does not grow with the phone's font size, so its letters must not either. */}
      <Text
        allowFontScaling={false}
        style={[
          typography.body,
          { fontSize: size * 0.38, fontWeight: '600', color: tint?.foreground },
        ]}
      >
        {initialsOf(name)}
      </Text>
    </View>
  )
}

export function initialsOf(name: string): string {
  const words = name.split(/\s+/).filter(Boolean)
  const ends = words.length > 1 ? [words[0], words.at(-1)] : words
  // Spreading keeps a letter or emoji whole that takes two code units.
  return (
    ends
      .map((word) => [...(word ?? '')][0])
      .join('')
      .toUpperCase() || '?'
  )
}

/** Which of the tints belongs to a key: a hash, so that it is the same on every device. */
export function tintFor(key: string): number {
  let hash = 2166136261
  for (let index = 0; index < key.length; index += 1) {
    hash = Math.imul(hash ^ key.charCodeAt(index), 16777619)
  }
  return (hash >>> 0) % avatarTints.light.length
}

const styles = StyleSheet.create({
  initials: { alignItems: 'center', justifyContent: 'center', flexShrink: 0 },
})
