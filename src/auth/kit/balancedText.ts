import { Platform, type TextStyle } from 'react-native'

/** Lines of about the same length, where a browser can; a single last word looks lost when centred. */
export const balancedText = (Platform.OS === 'web' ? { textWrap: 'balance' } : {}) as TextStyle
