import { Linking } from 'react-native'

import type { OpenAppSettings, OpenLink, ReserveLink } from './links.types'

export const openLink: OpenLink = async (url) => {
  await Linking.openURL(url)
}

export const openAppSettings: OpenAppSettings = () => Linking.openSettings()

export const reserveLink: ReserveLink = () => ({ open: openLink, cancel: () => {} })
