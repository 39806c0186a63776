import { useEffect, useEffectEvent, useState } from 'react'

import { useSession } from '@/foundations/account/session'
import { useIdentities } from '@/foundations/account/useIdentities'
import type { Identity } from '@/foundations/api/accountRecords'
import { cardsApi } from '@/foundations/api/functionReferences'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'

import { widgetCard, type WidgetCard } from './store/widgetCard'
import { widgetStore, type WidgetStore } from './store/widgetStore'

/** Keeps the cards in the home-screen widgets as they are in the account, until it goes away. */
export function WidgetSync({ store, enabled = false }: { store?: WidgetStore; enabled?: boolean }) {
  return enabled ? <WidgetSyncOn store={store ?? widgetStore()} /> : null
}

function WidgetSyncOn({ store }: { store: WidgetStore }) {
  const { userId } = useSession()
  const { identities, query } = useIdentities()
  // Kept as texts, so that an answer that says the same again changes nothing.
  const [answers, setAnswers] = useState<ReadonlyMap<string, string>>(new Map())

  const isReady = query.status === 'success' && identities.every(({ id }) => answers.has(id))
  const cards = identities.map(({ id }) => answers.get(id)).filter((text) => text !== 'null')
  const publication = isReady ? `[${cards.join(',')}]` : null

  useEffect(() => {
    if (publication !== null) store.publish(userId, JSON.parse(publication) as WidgetCard[])
  }, [publication, store, userId])
  useEffect(() => () => store.clear(), [store])

  const answered = (id: string, text: string) =>
    setAnswers((known) => (known.get(id) === text ? known : new Map(known).set(id, text)))

  return identities.map((identity) => (
    <CardProbe key={identity.id} identity={identity} onAnswer={answered} />
  ))
}

/** Follows the card of one identity. */
function CardProbe({
  identity,
  onAnswer,
}: {
  identity: Identity
  onAnswer: (identityId: string, text: string) => void
}) {
  const { id } = identity
  const card = useOrvoQuery(cardsApi.getMine, { identityId: id })
  const answer = card.status === 'success' ? JSON.stringify(widgetCard(identity, card.data)) : null

  const answered = useEffectEvent(onAnswer)
  useEffect(() => {
    if (answer !== null) answered(id, answer)
  }, [id, answer])
  return null
}
