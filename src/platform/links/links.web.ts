import type { OpenAppSettings, OpenLink, ReserveLink } from './links.types'

export const openLink: OpenLink = async (url) => {
  if (!/^https?:/i.test(url)) {
    // Mail and phone links leave no page behind, so they open from this one.
    window.location.assign(url)
    return
  }
  // With "noopener" in the feature list the browser always answers null, so cut the tie by hand.
  const opened = window.open(url, '_blank')
  if (!opened) throw new Error('The browser blocked the new tab')
  opened.opener = null
}

export const reserveLink: ReserveLink = () => {
  const tab = window.open('', '_blank')
  return {
    async open(url) {
      // Where tabs are blocked, this very page takes the link.
      if (!tab || tab.closed) return window.location.assign(url)
      tab.opener = null
      tab.location.replace(url)
    },
    cancel: () => tab?.close(),
  }
}

export const openAppSettings: OpenAppSettings = async () => {
  throw new Error('A web page has no settings page of its own')
}
