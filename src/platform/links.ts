import { Linking } from 'react-native'

import type { OpenAppSettings, OpenLink } from './links.types'

export const openLink: OpenLink = async (url) => {
  await Linking.openURL(url)
}

export const openAppSettings: OpenAppSettings = () => Linking.openSettings()
