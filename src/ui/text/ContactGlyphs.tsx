import { View } from 'react-native'

import { Path, Svg } from '@/platform/svg'

import { Icon } from './Icon'

type GlyphProps = { size: number; color: string }

export const MailGlyph = ({ size, color }: GlyphProps) => (
  <Icon name="envelope.fill" size={size} color={color} />
)

export const WhatsAppGlyph = ({ size, color }: GlyphProps) => (
  <View aria-hidden style={{ width: size, height: size }}>
    <Svg width={size} height={size} viewBox="0 0 24 24">
      <Path d={WHATSAPP} fill={color} fillRule="evenodd" />
    </Svg>
  </View>
)

// A speech bubble with its tail at the lower left, and a telephone receiver cut out of it.
const WHATSAPP =
  'M12 2a9.9 9.9 0 0 0-8.5 15L2 22l5.2-1.4A9.9 9.9 0 1 0 12 2zm0 1.9a8 8 0 1 1-4.2 14.9l-.4-.2-2.8.7.8-2.7-.3-.4A8 8 0 0 1 12 3.9z' +
  'M8.6 7.3c-.2-.4-.4-.4-.6-.4h-.5c-.2 0-.5.1-.8.4-.3.3-1 1-1 2.4s1 2.8 1.2 3c.1.2 2 3.2 4.9 4.4 2.4 1 2.9.8 3.4.7.5 0 1.7-.7 1.9-1.3.2-.7.2-1.2.2-1.3-.1-.2-.3-.2-.6-.4l-1.9-.9c-.3-.1-.5-.1-.7.1l-.9 1.1c-.2.2-.3.2-.6.1a7.7 7.7 0 0 1-3.8-3.4c-.2-.3 0-.4.1-.6l.5-.5.3-.5v-.5z'
