import type { HandoffChannel } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import type { DraftChannelState } from '@/meetings/drafts/draftChannel'
import { useDraftOpener } from '@/meetings/drafts/useDraftOpener'

import type { KeepWarmNote } from './useKeepWarmNotes'

/** Hands a note to Mail or WhatsApp and logs that the user reached out. */
export function useKeepWarmHandoff(
  personId: string,
  drafts: KeepWarmNote['drafts'],
  sent: KeepWarmNote['sent'],
  onSent: (channel: HandoffChannel) => void,
): { busy: boolean; channel: (channel: HandoffChannel) => DraftChannelState } {
  const reachOut = useApiMutation('logReachOut', (api, channel: HandoffChannel) =>
    api.logReachOut(personId, channel),
  )
  const opener = useDraftOpener({
    drafts,
    isToBeNoted: (channel) => !sent[channel],
    log: async (channel) => {
      const logged = (await reachOut.mutate(channel)) !== undefined
      if (logged) onSent(channel)
      return logged
    },
  })
  return {
    busy: opener.busy,
    channel: (channel) => ({
      ...opener.channel(channel),
      draft: drafts[channel],
      missing: null,
      sentDay: sent[channel] ? 'today' : null,
      unmarkedError:
        opener.unmarked === channel && reachOut.state.status === 'error'
          ? `The draft opened, but Orvo could not record that you got in touch. ${userMessageFor(reachOut.state.error)}`
          : null,
    }),
  }
}
