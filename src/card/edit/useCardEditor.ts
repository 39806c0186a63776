import { useNavigation } from 'expo-router'
import { useEffect, useRef, useState } from 'react'

import { useMe } from '@/foundations/account/useMe'
import type { Card, Identity } from '@/foundations/api/accountRecords'
import { cardsApi } from '@/foundations/api/functionReferences'
import { linkedinBoxText, websiteBoxText } from '@/foundations/limits/contactFields'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { announce } from '@/platform/notices/announce'

import {
  CARD_FORM_FIELDS,
  type CardForm,
  type CardFormField,
  type CheckedCard,
  formFromCard,
  isDirty,
  validateCardForm,
} from '../form/cardForm'
import { handleStatus, suggestHandle } from '../form/handle'
import { placeSaveRefusal } from '../form/saveRefusal'
import { useLogoActions } from '../logo/useLogoActions'
import { latestCard } from '../page/cardRecord'
import { useLeaveGuard } from './useLeaveGuard'

/** Boxes that show less than what is pasted into them. */
const BOX_TEXTS: Partial<Record<CardFormField, (typed: string) => string>> = {
  linkedinUrl: linkedinBoxText,
  websiteUrl: websiteBoxText,
}

export type CardEditor = ReturnType<typeof useCardEditor>

/** The card of an identity while it is edited: only what was changed lies over the live card. */
export function useCardEditor(identity: Identity) {
  const navigation = useNavigation()
  const query = useOrvoQuery(cardsApi.getMine, { identityId: identity.id })
  const accountName = useMe().data?.user.displayName ?? null
  const logoActions = useLogoActions()
  const save = useApiMutation('save card', (api, input: CheckedCard) =>
    api.putMyCard({ ...input, identityId: identity.id }),
  )
  const [edits, setEdits] = useState<Partial<CardForm>>({})
  const [touched, setTouched] = useState<ReadonlySet<CardFormField>>(new Set())
  const [isSubmitted, setSubmitted] = useState(false)
  /** The first field in the way of a save; a new object for each attempt. */
  const [obstacle, setObstacle] = useState<{ field: CardFormField } | null>(null)
  const [sent, setSent] = useState<CardForm | null>(null)
  const [saved, setSaved] = useState<Card | null>(null)

  const card = latestCard(query.data, saved)
  const isLoaded = query.status === 'success' || card !== null
  const isNew = query.status === 'success' && card === null
  const isStale = query.status === 'error' && card !== null
  const isSaving = save.state.status === 'running'
  const isChangingLogo = logoActions.busyId !== null

  const base = formFromCard(card, accountName)
  const form = { ...base, ...edits }
  // Follows the name until its owner chooses one.
  if (isNew && edits.handle === undefined) form.handle = suggestHandle(form.displayName)
  // Also while a card that is not there yet could not be looked for again.
  const isChanged = isDirty(base, form)
  const check = validateCardForm(form)
  const refusal = save.state.error ? placeSaveRefusal(save.state.error) : null
  const guard = useLeaveGuard(isSaving ? 'saving' : isChanged ? 'changes' : null)

  const isThere = useRef(true)
  useEffect(() => {
    isThere.current = true
    return () => {
      isThere.current = false
    }
  }, [])

  /** A refusal holds for what was sent. It hides while the text is another one. */
  function isStillRefused(field: CardFormField): boolean {
    if (!refusal?.fields[field] || !sent) return false
    if (field !== 'handle') return form[field] === sent[field]
    const sentHandle = handleStatus(sent.handle)
    return sentHandle.ok && sentHandle.handle === form.handle.trim().toLowerCase()
  }

  function errorFor(field: CardFormField): string | undefined {
    if (isStillRefused(field)) return refusal?.fields[field]
    const isTold = isSubmitted || touched.has(field)
    return (isTold && !check.ok && check.errors[field]) || undefined
  }

  async function submit() {
    if (isSaving || isStale || isChangingLogo || !isLoaded) return
    setSubmitted(true)
    if (!check.ok) {
      const { errors } = check
      const field = CARD_FORM_FIELDS.find((name) => errors[name])
      if (field) setObstacle({ field })
      announce('Your card was not saved. Check the fields marked in red.')
      return
    }
    setSent(form)
    const reply = await save.mutate(check.input)
    if (!reply || !isThere.current) return
    // A save tidies what was typed, which then would look like a change.
    setSaved(reply)
    setEdits({})
    if (!navigation.isFocused()) return
    announce(isNew ? 'Your card is set up.' : 'Your card is saved.')
    guard.leave()
  }

  return {
    identity,
    query,
    form,
    isLoaded,
    isNew,
    isStale,
    isSaving,
    isChanged,
    isChangingLogo,
    logoActions,
    /** A save was tried and would fail again. */
    isBlocked: isSubmitted && !check.ok,
    obstacle,
    refusal,
    saveError: save.state.error,
    isStillRefused,
    errorFor,
    edit: <Field extends keyof CardForm>(field: Field, value: CardForm[Field]) =>
      setEdits((current) => ({ ...current, [field]: value })),
    type: (field: CardFormField, typed: string) =>
      setEdits((current) => ({ ...current, [field]: BOX_TEXTS[field]?.(typed) ?? typed })),
    touch: (field: CardFormField) => setTouched((current) => new Set(current).add(field)),
    submit: () => void submit(),
    cancel: guard.askToLeave,
  }
}
