import type { Card } from '@/foundations/api/accountRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureException, captureMessage } from '@/foundations/reporting/reporting'
import { useForAMoment } from '@/foundations/time/useForAMoment'
import { openLink } from '@/platform/links/links'
import { showAlert } from '@/platform/notices/alerts'
import { announce } from '@/platform/notices/announce'
import { copyToClipboard } from '@/platform/sharing/clipboard'
import { NativeShare } from '@/platform/sharing/NativeShare'
import { hasShareSheet } from '@/platform/sharing/share'

import { cardTitleLine, isWebUrl, shareMessage, zoomChatText } from './cardTexts'

const COPIED_MS = 2000

/** The ways in which a card leaves the app. */
export function useCardHandout(card: Card) {
  const [copied, tellCopied] = useForAMoment<'link' | 'card'>(COPIED_MS)

  async function copy(what: 'link' | 'card', text: string, spoken: string) {
    const failed = await copyFailure(text)
    tellCopied(failed ? null : what)
    if (failed) return showAlert(failed)
    announce(spoken)
  }

  async function share() {
    const message = shareMessage(card, { includeUrl: true })
    // Many desktop browsers have no share sheet.
    if (!hasShareSheet())
      return copy('card', message, 'Copied. Paste it where you want to share it.')
    try {
      await NativeShare.share({ message, title: cardTitleLine(card) })
    } catch (error) {
      logFailure('[card] share sheet failed', error, 'card.share')
      showAlert({ title: 'Could not open sharing', message: 'Please try again.' })
    }
  }

  async function open() {
    try {
      if (!isWebUrl(card.url)) throw new Error('the card URL is not an http(s) link')
      await openLink(card.url)
    } catch (error) {
      const reason = describeError(error).replaceAll(card.url, '[card url]')
      console.warn(`[card] could not open the card page: ${reason}`)
      captureException(error, 'card.open_page')
      showAlert({ title: 'Could not open your card page', message: 'Please try again.' })
    }
  }

  return {
    copied,
    share: () => void share(),
    open: () => void open(),
    copyForChat: () =>
      void copy('link', zoomChatText(card), 'Copied. Paste it into the meeting chat.'),
  }
}

/** What to tell when the clipboard did not take a text; nothing when it did. */
async function copyFailure(text: string): Promise<{ title: string; message: string } | null> {
  try {
    if (await copyToClipboard(text)) return null
    console.warn('[card] copy to clipboard failed: the clipboard write answered false')
    captureMessage('card.copy_refused')
    return {
      title: 'Did not copy',
      message: 'Your phone did not copy the text. Try again, or use Share card instead.',
    }
  } catch (error) {
    logFailure('[card] copy to clipboard failed', error, 'card.copy')
    return {
      title: 'Could not copy',
      message: 'Please try again, or use Share card instead.',
    }
  }
}
