import { useState } from 'react'

import type { ReachOutChannel } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import type { ContactAction, ContactKind } from '@/ui/handoff/contactActions'
import { offerCopy } from '@/ui/handoff/openContactAction'
import { openUrl } from '@/ui/handoff/openUrl'

/** The ways to be in touch, as the backend calls them, and the app that each opens. */
export const REACH_OUT_CHANNELS: Partial<
  Record<ContactKind, { channel: ReachOutChannel; app: string }>
> = {
  whatsapp: { channel: 'whatsapp', app: 'WhatsApp' },
  email: { channel: 'email', app: 'Mail' },
  call: { channel: 'phone', app: 'Phone' },
}

/** Opens an app to write or call, and notes that the user got in touch once it has opened. */
export function useReachOut(personId: string) {
  const [opening, setOpening] = useState(false)
  const [last, setLast] = useState<ReachOutChannel | null>(null)
  const log = useApiMutation('logReachOut', (api, channel: ReachOutChannel) =>
    api.logReachOut(personId, channel),
  )

  async function open(action: ContactAction) {
    const { channel, app } = REACH_OUT_CHANNELS[action.kind]!
    if (action.url === null) {
      offerCopy(action, { title: `Cannot open ${app}`, message: action.problem, copy: 'Copy' })
      return
    }
    setOpening(true)
    const opened = await openUrl(action.url, app)
    setOpening(false)
    if (!opened.ok) {
      offerCopy(action, {
        title: `Could not open ${app}`,
        message: 'You can copy the details instead.',
        copy: 'Copy',
      })
      return
    }
    setLast(channel)
    await log.mutate(channel)
  }

  return {
    open,
    opening,
    busy: opening || log.state.status === 'running',
    error: log.state.status === 'error' ? log.state.error : null,
    logAgain: () => {
      if (last) void log.mutate(last)
    },
  }
}
