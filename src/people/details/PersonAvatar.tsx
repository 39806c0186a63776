import { Image } from 'expo-image'
import { useState } from 'react'
import { Modal, Platform, StyleSheet, View } from 'react-native'
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context'

import { PressArea } from '@/ui/controls/PressArea'
import { useDialogFocus } from '@/ui/popover/dialogFocus'
import { AppText } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'
import { Icon } from '@/ui/text/Icon'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { PersonPhoto } from './usePersonPhoto'

export type PersonAvatarProps = {
  personId: string
  name: string
  photo: PersonPhoto
  size?: number
}

/** The selfie with the person, which opens large; their initials while there is none. */
export function PersonAvatar({ personId, name, photo, size = 72 }: PersonAvatarProps) {
  const { colors } = useTheme()
  const [isLarge, setLarge] = useState(false)
  if (!photo.url) {
    if (isLarge) setLarge(false)
    return <Avatar accessible name={name} id={personId} size={size} />
  }
  const circle = { width: size, height: size, borderRadius: size / 2 }
  return (
    <>
      <PressArea
        // A browser knows buttons, and images, but none that are both.
        accessibilityRole={Platform.OS === 'web' ? 'button' : 'imagebutton'}
        accessibilityLabel={`Selfie with ${name}`}
        accessibilityHint="Opens the photo larger"
        onPress={() => setLarge(true)}
        style={({ pressed }) => [
          circle,
          styles.circle,
          { backgroundColor: colors.panel, opacity: pressed ? 0.8 : 1 },
        ]}
      >
        <Selfie photo={photo} fit="cover" style={circle} />
      </PressArea>
      <Modal
        visible={isLarge}
        animationType="fade"
        onRequestClose={() => setLarge(false)}
        aria-label={`Selfie with ${name}`}
      >
        <SafeAreaProvider>
          <LargeSelfie name={name} photo={photo} onClose={() => setLarge(false)} />
        </SafeAreaProvider>
      </Modal>
    </>
  )
}

type LargeSelfieProps = { name: string; photo: PersonPhoto; onClose: () => void }

function LargeSelfie({ name, photo, onClose }: LargeSelfieProps) {
  const { colors } = useTheme()
  const panel = useDialogFocus(onClose)
  return (
    <SafeAreaView
      edges={['top', 'bottom']}
      style={[styles.fill, { backgroundColor: colors.canvas }]}
    >
      <View ref={panel} style={[styles.fill, styles.page]}>
        <View style={styles.header}>
          <AppText variant="heading" numberOfLines={1} style={styles.name}>
            {name}
          </AppText>
          <PressArea
            accessibilityRole="button"
            accessibilityLabel="Close"
            hitSlop={8}
            onPress={onClose}
            style={[styles.close, { backgroundColor: colors.panel }]}
          >
            <Icon name="xmark" size={18} color={colors.inkSoft} fallback="✕" />
          </PressArea>
        </View>
        <Selfie photo={photo} fit="contain" label={`Selfie with ${name}`} style={styles.large} />
      </View>
    </SafeAreaView>
  )
}

type SelfieProps = {
  photo: PersonPhoto
  fit: 'cover' | 'contain'
  label?: string
  style: object
}

function Selfie({ photo: { url, cacheKey, onImageError }, fit, label, style }: SelfieProps) {
  return (
    <Image
      source={{ uri: url ?? undefined, cacheKey: cacheKey ?? undefined }}
      // Nobody's face stays on the device's disk.
      cachePolicy="memory"
      contentFit={fit}
      accessible={label !== undefined}
      accessibilityLabel={label}
      onError={onImageError}
      style={style}
    />
  )
}

const styles = StyleSheet.create({
  circle: { overflow: 'hidden' },
  fill: { flex: 1 },
  page: { padding: spacing.lg, gap: spacing.lg },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  name: { flex: 1 },
  close: {
    width: hitSize,
    height: hitSize,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  large: { flex: 1, borderRadius: radius.xl },
})
