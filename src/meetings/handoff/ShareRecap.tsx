import { useEffect, useRef, useState } from 'react'
import { AccessibilityInfo, Platform, StyleSheet, View, type ViewStyle } from 'react-native'

import { describeError } from '@/foundations/errors/errorTexts'
import { logFailure } from '@/foundations/reporting/logFailure'
import { useForAMoment } from '@/foundations/time/useForAMoment'
import { shareText } from '@/platform/sharing/share'
import { Button } from '@/ui/controls/Button'
import { PressArea } from '@/ui/controls/PressArea'
import { Segmented } from '@/ui/controls/Segmented'
import { moveFocus } from '@/ui/focus/moveFocus'
import { copyText } from '@/ui/handoff/copyText'
import { FailureNote } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing, typography } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import {
  audienceName,
  recapShareText,
  type ShareAudience,
  type SharedRecap,
} from './recapShareText'

const PREVIEW_LINES = 8
const FADED_LINES = 3
const LINE_HEIGHT = typography.small.lineHeight
const PREVIEW_HEIGHT = PREVIEW_LINES * LINE_HEIGHT
const COPIED_MS = 2000

export type ShareMode = {
  main: 'share' | 'copy'
  /** Sharing is offered below copying. */
  moreWays: boolean
}

/** People at a desk paste; people with a phone share. Nothing offers a share sheet that is not there. */
export function shareMode({
  native,
  wide,
  canShare,
}: {
  native: boolean
  wide: boolean
  canShare: boolean
}): ShareMode {
  if (native) return { main: 'share', moreWays: false }
  if (!canShare) return { main: 'copy', moreWays: false }
  return wide ? { main: 'copy', moreWays: true } : { main: 'share', moreWays: false }
}

export type ShareRecapProps = SharedRecap & { mode: ShareMode; onShared: () => void }

/** Shows what will be sent and for whom, and sends or copies it. */
export function ShareRecap({ mode, onShared, ...recap }: ShareRecapProps) {
  const [audience, setAudience] = useState<ShareAudience>('them')
  const [isExpanded, setExpanded] = useState(false)
  const [copied, tellCopied] = useForAMoment<true>(COPIED_MS)
  const [problem, setProblem] = useState<'copy' | 'share' | null>(null)
  const text = recapShareText({ ...recap, audience })

  function choose(next: ShareAudience) {
    setAudience(next)
    tellCopied(null)
    setProblem(null)
  }

  async function copy() {
    const done = await copyText(text, 'recap')
    tellCopied(done || null)
    if (!done) {
      setProblem('copy')
      setExpanded(true)
      return
    }
    setProblem((current) => (current === 'copy' ? null : current))
    AccessibilityInfo.announceForAccessibility('Copied')
  }

  async function share() {
    setProblem(null)
    try {
      if ((await shareText(text, text.split('\n', 1)[0])) === 'shared') onShared()
    } catch (error) {
      logFailure('[recap] the share sheet did not open', error, 'recap.share')
      setProblem('share')
    }
  }

  const copyButton = (variant: 'primary' | 'secondary') => (
    <Button
      label={copied ? 'Copied' : 'Copy recap'}
      variant={variant}
      icon={copied ? 'checkmark' : 'doc.on.doc'}
      onPress={() => void copy()}
    />
  )
  return (
    <View style={styles.stack}>
      <Preview text={text} isExpanded={isExpanded} onExpand={setExpanded} />
      {recap.content.kind === 'internal' ? null : (
        <Audience name={audienceName(recap.people)} value={audience} onChange={choose} />
      )}
      {mode.main === 'copy' ? (
        copyButton('primary')
      ) : (
        <Button
          label="Share…"
          variant="primary"
          icon="square.and.arrow.up"
          onPress={() => void share()}
        />
      )}
      {mode.moreWays ? (
        <View style={styles.centred}>
          <Button
            label="More ways to share…"
            variant="ghost"
            size="small"
            block={false}
            onPress={() => void share()}
          />
        </View>
      ) : null}
      {problem === 'share' ? (
        <>
          <FailureNote>Couldn’t open sharing.</FailureNote>
          {mode.main === 'share' ? copyButton('secondary') : null}
        </>
      ) : null}
      {problem === 'copy' ? (
        <FailureNote>Couldn’t copy. Press and hold the text above to copy it.</FailureNote>
      ) : null}
    </View>
  )
}

type AudienceProps = {
  name: string
  value: ShareAudience
  onChange: (audience: ShareAudience) => void
}

function Audience({ name, value, onChange }: AudienceProps) {
  return (
    <View style={styles.audience}>
      <View style={styles.row}>
        <AppText variant="small">Sending to</AppText>
        <View style={styles.filler}>
          <Segmented
            accessibilityLabel="Sending to"
            options={[
              { value: 'team', label: 'My team' },
              { value: 'them', label: name },
            ]}
            value={value}
            onChange={onChange}
          />
        </View>
      </View>
      <AppText variant="small" tone="muted">
        {value === 'team'
          ? 'Includes their intent and what’s still to confirm. Keep it within your team.'
          : 'Leaves out their intent and what’s still to confirm.'}
      </AppText>
    </View>
  )
}

type PreviewProps = {
  text: string
  isExpanded: boolean
  onExpand: (expanded: boolean) => void
}

/** The beginning of the text, or all of it, to select from. */
function Preview({ text, isExpanded, onExpand }: PreviewProps) {
  const { colors } = useTheme()
  const [fits, setFits] = useState(false)
  const toggle = useRef<View>(null)
  const wasToggled = useRef(false)
  useEffect(() => {
    // The control that was pressed has gone; its opposite takes its place.
    const shouldMove = wasToggled.current
    wasToggled.current = false
    if (!shouldMove || !toggle.current) return
    try {
      moveFocus(toggle.current)
    } catch (error) {
      console.warn(`[recap] could not move the focus in Share recap: ${describeError(error)}`)
    }
  }, [isExpanded])

  function press() {
    wasToggled.current = true
    onExpand(!isExpanded)
  }
  const box = [styles.box, { backgroundColor: colors.canvas, borderColor: colors.line }]
  const isWhole = isExpanded || fits
  const content = (
    <AppText
      variant="small"
      selectable={isWhole}
      // Never squeezed by the clip around it, so that this is the height of the whole text.
      style={styles.text}
      onLayout={({ nativeEvent: { layout } }) => setFits(layout.height <= PREVIEW_HEIGHT + 1)}
    >
      {text}
    </AppText>
  )
  if (isWhole) {
    return (
      <View style={box}>
        {content}
        {fits ? null : (
          <PressArea
            ref={toggle}
            accessibilityRole="button"
            accessibilityLabel="Show less of the recap"
            hitSlop={8}
            onPress={press}
          >
            <AppText variant="small" tone="link">
              Show less
            </AppText>
          </PressArea>
        )}
      </View>
    )
  }
  return (
    <PressArea
      ref={toggle}
      accessibilityRole="button"
      accessibilityLabel="Show all of the recap"
      accessibilityHint="Shows the whole text that will be sent"
      onPress={press}
      style={({ pressed }) => [box, pressed && styles.pressed]}
    >
      <View style={styles.clip}>
        {content}
        <View style={[styles.fade, fadeTo(colors.canvas)]} />
      </View>
      <AppText variant="small" tone="link">
        Show all
      </AppText>
    </PressArea>
  )
}

/** From nothing to the colour of the box, which is "#rrggbb". */
function fadeTo(color: string): ViewStyle {
  const gradient = `linear-gradient(to bottom, ${color}00, ${color})`
  return (
    Platform.OS === 'web'
      ? { backgroundImage: gradient }
      : { experimental_backgroundImage: gradient }
  ) as ViewStyle
}

const styles = StyleSheet.create({
  // Room above for the focus ring of the preview, which the sheet would cut.
  stack: {
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingTop: spacing.xs,
    paddingBottom: spacing.sm,
  },
  box: {
    borderWidth: 1,
    borderRadius: radius.md,
    padding: spacing.md,
    gap: spacing.sm,
    overflow: 'hidden',
  },
  text: { flexShrink: 0 },
  clip: { maxHeight: PREVIEW_HEIGHT, overflow: 'hidden' },
  fade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: FADED_LINES * LINE_HEIGHT,
    pointerEvents: 'none',
  },
  pressed: { opacity: 0.7 },
  audience: { gap: spacing.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  filler: { flex: 1, minWidth: 0 },
  centred: { alignSelf: 'center' },
})
