import { StyleSheet, View } from 'react-native'

import { useForAMoment } from '@/foundations/time/useForAMoment'

import { ToolbarButton } from '../controls/ToolbarButton'
import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { useTheme } from '../theme/useTheme'
import { copyText } from './copyText'

const COPIED_MS = 1500

export type CopyButtonProps = {
  /** Asked at the press, so that the copy is never behind the screen. */
  text: () => string
  /** Names the copied thing to screen readers and in the log. */
  what: string
  label?: string
  onResult?: (copied: boolean) => void
}

/** Copies a text and says for a moment whether that worked. */
export function CopyButton({ text, what, label = 'Copy', onResult }: CopyButtonProps) {
  const [result, tellResult] = useForAMoment<CopyResult>(COPIED_MS)

  async function copy() {
    const copied = await copyText(text(), what)
    tellResult(copied ? 'copied' : 'failed')
    onResult?.(copied)
  }

  return (
    <ToolbarButton
      icon="doc.on.doc"
      label={label}
      accessibilityLabel={`${label} ${what}`}
      onPress={() => void copy()}
      done={result ? <Feedback result={result} /> : undefined}
    />
  )
}

type CopyResult = 'copied' | 'failed'

function Feedback({ result }: { result: CopyResult }) {
  const { colors } = useTheme()
  const copied = result === 'copied'
  return (
    <View accessibilityLiveRegion="polite" style={styles.feedback}>
      <Icon
        name={copied ? 'checkmark' : 'exclamationmark.triangle.fill'}
        size={13}
        color={copied ? colors.okText : colors.badText}
      />
      <AppText variant="label" tone={copied ? 'ok' : 'bad'}>
        {copied ? 'Copied' : 'Could not copy'}
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  feedback: { flexDirection: 'row', alignItems: 'center', gap: 5 },
})
