import type { ImageRequireSource } from 'react-native'

import type { Scheme } from './tokens'

/** The app's mark, to be seen on the ground of each scheme. */
export const ORVO_MARKS: Record<Scheme, ImageRequireSource> = {
  light: require('../../../assets/orvo-mark.png'),
  dark: require('../../../assets/orvo-mark-inverse.png'),
}
