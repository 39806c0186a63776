import { useEffect, useRef, useState } from 'react'

import type { Card } from '@/foundations/api/accountRecords'
import { cardsApi } from '@/foundations/api/functionReferences'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { announce } from '@/platform/notices/announce'
import { confirm } from '@/ui/stores/confirm'

import { cardToInput, latestCard } from './cardRecord'

/** The card of an identity, and the switch of its public page. */
export function useCardPublishing(identityId: string) {
  const query = useOrvoQuery(cardsApi.getMine, { identityId })
  const [saved, setSaved] = useState<Card | null>(null)
  const save = useApiMutation('save card', (api, input: Parameters<typeof api.putMyCard>[0]) =>
    api.putMyCard(input),
  )
  const card = latestCard(query.data, saved)
  /** When the card that was sent last had been changed. */
  const [sentVersion, setSentVersion] = useState<string | null>(null)
  const saving = save.state.status === 'running'
  // A card that could not be refreshed may be an old one, and would be written back whole.
  const locked = query.status === 'error'

  // The question may stand for a while: its answer counts for the card as it is by then.
  const latest = useRef({ card, blocked: saving || locked })
  useEffect(() => {
    latest.current = { card, blocked: saving || locked }
  })
  const isThere = useRef(true)
  useEffect(() => {
    isThere.current = true
    return () => {
      isThere.current = false
    }
  }, [])

  async function setPublished(isPublished: boolean) {
    const now = latest.current
    if (now.blocked || !now.card) return
    now.blocked = true
    setSentVersion(now.card.updatedAt)
    const reply = await save.mutate({ ...cardToInput(now.card, { isPublished }), identityId })
    // Another identity's card may be shown by now.
    if (!reply || !isThere.current) return
    setSaved(reply)
    announce(reply.isPublished ? 'Your card page is public.' : 'Your card page is off.')
  }

  return {
    query,
    card,
    saving,
    locked,
    // The editor may have saved the card since.
    saveError: card?.updatedAt === sentVersion ? save.state.error : null,
    publish: () => void setPublished(true),
    turnOff: () =>
      confirm({
        title: 'Turn off your card page?',
        message:
          'People who scan your QR will see that the card is off. You can publish it again at any time.',
        destructive: 'Turn off',
        onConfirm: () => void setPublished(false),
      }),
  }
}
