import { useState } from 'react'

import type { HandoffChannel } from '@/foundations/api/meetingRecords'
import { useOneAtATime } from '@/foundations/background/useOneAtATime'
import { deviceName } from '@/foundations/words/deviceWords'
import { showAlert } from '@/platform/notices/alerts'
import { copyText } from '@/ui/handoff/copyText'
import { openUrl } from '@/ui/handoff/openUrl'

import type { DraftChannelState } from './draftChannel'
import { CHANNEL_APP } from './followupWording'
import { type Drafts, draftText, handoffUrl } from './handoffLinks'

export type DraftOpenerInput = {
  drafts: Drafts | null
  /** Whether a note is made once the draft has opened. */
  isToBeNoted: (channel: HandoffChannel) => boolean
  /** Makes a note that the draft went out; false when that failed. */
  log: (channel: HandoffChannel) => Promise<boolean>
}

type Opened = Pick<DraftChannelState, 'opening' | 'copied' | 'send' | 'markSent'>

export type DraftOpener = {
  busy: boolean
  /** The channel whose draft opened while no note could be made of it. */
  unmarked: HandoffChannel | null
  channel: (channel: HandoffChannel) => Opened
}

/** Opens drafts in their apps, one at a time, and offers to copy one whose app does not open. */
export function useDraftOpener({ drafts, isToBeNoted, log }: DraftOpenerInput): DraftOpener {
  const [opening, setOpening] = useState<HandoffChannel | null>(null)
  const [logging, setLogging] = useState(false)
  const [copied, setCopied] = useState<HandoffChannel | null>(null)
  const [unmarked, setUnmarked] = useState<HandoffChannel | null>(null)
  const oneAtATime = useOneAtATime()

  async function markSent(channel: HandoffChannel) {
    setLogging(true)
    const done = await log(channel)
    setUnmarked(done ? null : channel)
    setLogging(false)
  }

  async function send(channel: HandoffChannel) {
    const link = drafts && handoffUrl(channel, drafts)
    if (!link) return
    setOpening(channel)
    setCopied(null)
    // Nothing may be awaited before this: a browser opens links only in the press itself.
    const { ok } = await openUrl(link.url, CHANNEL_APP[channel])
    if (ok && isToBeNoted(channel)) await markSent(channel)
    setOpening(null)
    if (!ok) offerCopy(channel)
  }

  const offerCopy = (channel: HandoffChannel) =>
    showAlert({
      title: `Could not open ${CHANNEL_APP[channel]}`,
      message:
        channel === 'email'
          ? `There is no mail account set up on this ${deviceName()}. Copy the draft and paste it where you write email.`
          : 'WhatsApp could not be opened. Copy the draft and paste it into the chat.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Copy draft', onPress: () => void copy(channel) },
      ],
    })

  async function copy(channel: HandoffChannel) {
    const text = drafts && draftText(channel, drafts)
    if (text === null) return
    if (await copyText(text, `${channel} draft`)) setCopied(channel)
    else {
      showAlert({
        title: 'Could not copy',
        message: 'Copying the draft failed. Please try again.',
      })
    }
  }

  return {
    busy: opening !== null || logging,
    unmarked,
    channel: (channel) => ({
      opening: opening === channel,
      copied: copied === channel,
      send: () => void oneAtATime(() => send(channel)),
      markSent: () => void oneAtATime(() => markSent(channel)),
    }),
  }
}
