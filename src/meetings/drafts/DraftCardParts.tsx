import { StyleSheet, View } from 'react-native'

import type { HandoffChannel } from '@/foundations/api/meetingRecords'
import { Button } from '@/ui/controls/Button'
import { Chip } from '@/ui/controls/Chip'
import { FailureNote } from '@/ui/states/Failure'
import { Note } from '@/ui/states/Note'
import { MailGlyph, WhatsAppGlyph } from '@/ui/text/ContactGlyphs'
import { radius } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { sendName } from './draftCardRules'
import type { DraftChannelState } from './draftChannel'
import { CHANNEL_APP } from './followupWording'

const GLYPHS = { email: MailGlyph, whatsapp: WhatsAppGlyph }

/** The mark of a channel on its own colour. */
export function ChannelTile({ channel, compact }: { channel: HandoffChannel; compact: boolean }) {
  const { colors } = useTheme()
  const isMail = channel === 'email'
  const Glyph = GLYPHS[channel]
  const size = compact ? 20 : 32
  const glyphSize = compact ? (isMail ? 12 : 13) : isMail ? 18 : 20
  return (
    <View
      aria-hidden
      style={[
        styles.tile,
        {
          width: size,
          height: size,
          borderRadius: compact ? 5 : radius.md,
          backgroundColor: isMail ? colors.mail : colors.whatsappTile,
        },
      ]}
    >
      <Glyph size={glyphSize} color={colors.onMail} />
    </View>
  )
}

export const SentChip = ({ sentDay }: Pick<DraftChannelState, 'sentDay'>) =>
  sentDay === null ? null : <Chip label={sentDay ? `Sent · ${sentDay}` : 'Sent'} tone="orvo" />

type SendButtonProps = {
  channel: HandoffChannel
  state: DraftChannelState
  busy: boolean
  /** In a compact card. */
  small?: boolean
  label?: string
}

export function SendButton({ channel, state, busy, small = false, label }: SendButtonProps) {
  const { colors } = useTheme()
  const name = sendName(channel)
  const Glyph = GLYPHS[channel]
  return (
    <Button
      label={label ?? name}
      variant={channel === 'email' ? 'mail' : 'whatsapp'}
      size={small ? 'small' : 'regular'}
      block={!small}
      icon={<Glyph size={small ? 15 : 18} color={colors.onMail} />}
      loading={state.opening}
      disabled={busy}
      accessibilityLabel={name}
      accessibilityHint={`Opens the draft in ${CHANNEL_APP[channel]}. Nothing is sent until you send it there.`}
      onPress={state.send}
    />
  )
}

/** What came of the last try to send. */
export function SendOutcome({ channel, state, busy, small = false }: SendButtonProps) {
  return (
    <>
      {state.copied ? (
        <Note tone="ok" icon="doc.on.doc">
          {`Draft copied. Paste it into ${CHANNEL_APP[channel]}.`}
        </Note>
      ) : null}
      {state.unmarkedError !== null ? (
        <>
          <FailureNote>{state.unmarkedError}</FailureNote>
          <Button
            label="Mark as sent"
            variant="ghost"
            size={small ? 'small' : 'regular'}
            block={false}
            disabled={busy}
            onPress={state.markSent}
          />
        </>
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({ tile: { alignItems: 'center', justifyContent: 'center' } })
