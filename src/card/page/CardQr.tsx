import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import QRCode from 'react-native-qrcode-svg'

import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import { AppText } from '@/ui/text/AppText'
import { palette, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { displayUrl } from './cardTexts'

export const QR_SIZE = 186

/** The code that another phone scans. Dark on white in every scheme, as scanners expect it. */
export function CardQr({ url }: { url: string }) {
  const { colors } = useTheme()
  const [failedUrl, setFailedUrl] = useState<string | null>(null)
  if (failedUrl === url) return <QrFailed />

  function fail(error: unknown) {
    console.warn(
      `[card] could not draw the QR code: ${describeError(error).replaceAll(url, '[card url]')}`,
    )
    captureException(error, 'card.qr')
    // The failure comes while the code is drawn, when no state may change.
    queueMicrotask(() => setFailedUrl(url))
  }

  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={`QR code for ${displayUrl(url)}`}
      style={[styles.frame, { borderColor: colors.line }]}
    >
      <QRCode
        value={url}
        size={QR_SIZE}
        color={palette.ink}
        backgroundColor={palette.white}
        ecl="M"
        onError={fail}
      />
    </View>
  )
}

function QrFailed() {
  const { colors } = useTheme()
  return (
    <View
      accessible
      accessibilityRole="alert"
      style={[styles.failed, { borderColor: colors.line, backgroundColor: colors.surface }]}
    >
      <AppText variant="bodyStrong" align="center">
        Could not draw your QR code
      </AppText>
      <AppText variant="small" tone="muted" align="center">
        Use Share card instead.
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {
    alignSelf: 'center',
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: radius.lg,
    backgroundColor: palette.white,
  },
  failed: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: QR_SIZE + 2 * spacing.lg,
    minHeight: QR_SIZE + 2 * spacing.lg,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: radius.lg,
  },
})
