import { getLocales } from 'expo-localization'
import { useNavigation, useRouter } from 'expo-router'
import { useEffect, useRef, useState } from 'react'

import type { NewPerson } from '@/foundations/api/operations'
import { useOneAtATime } from '@/foundations/background/useOneAtATime'
import { isOrvoApiError } from '@/foundations/errors/orvoApiError'
import { linkedinBoxText } from '@/foundations/limits/contactFields'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { dismissModal, dismissModalOnto } from '@/ui/navigation/dismissModal'
import { useIsHeld } from '@/ui/sheet/useIsHeld'

import { type AddPersonFlow, type PersonPrefill, useAddPersonFlow } from '../picker/addPersonFlow'
import {
  EMPTY_PERSON,
  PERSON_FIELDS,
  type PersonField,
  type PersonForm,
  type PersonFormErrors,
  validatePersonForm,
} from './personForm'

/** The form for a new person, and the way back to whoever asked for them. */
export function useNewPerson() {
  const router = useRouter()
  const navigation = useNavigation()
  const flow = useAddPersonFlow()
  const isOnScreen = useWaitingCaller(flow)
  const [form, setForm] = useState(EMPTY_PERSON)
  const [ownErrors, setOwnErrors] = useState<PersonFormErrors>({})
  const [saving, setSaving] = useState(false)
  const isHeld = useIsHeld(saving)
  const oneAtATime = useOneAtATime()
  const create = useApiMutation('createPerson', (api, input: NewPerson) => api.createPerson(input))
  const failure = create.state.status === 'error' ? create.state.error : null

  useEffect(
    () =>
      flow.receivePrefill((prefill) => {
        setForm((typed) => withPrefill(typed, prefill))
        setOwnErrors({})
      }),
    [flow],
  )
  useEffect(() => navigation.setOptions({ gestureEnabled: !isHeld }), [navigation, isHeld])

  function edit(field: PersonField, text: string) {
    setForm({ ...form, [field]: field === 'linkedinUrl' ? linkedinBoxText(text) : text })
    const { [field]: _mended, ...others } = ownErrors
    setOwnErrors(others)
    create.reset()
  }

  async function save() {
    const check = validatePersonForm(form, getLocales()[0]?.regionCode ?? null)
    setOwnErrors(check.ok ? {} : check.errors)
    if (!check.ok) return

    setSaving(true)
    const person = await create.mutate(check.input)
    setSaving(false)
    if (!person || !isOnScreen.current) return
    if (flow.finish(person)) return dismissModal(router)
    dismissModalOnto(router, {
      // The router would open the plain address among the meetings.
      pathname: '/(app)/(tabs)/(people)/person/[personId]',
      params: { personId: person.id },
    })
  }

  return {
    form,
    errors: { ...refusedFields(failure), ...ownErrors },
    edit,
    save: () => oneAtATime(save),
    saving,
    isHeld,
    failure,
  }
}

/** Whoever waits for the person stops waiting when the form goes, whichever way it goes. */
function useWaitingCaller(flow: AddPersonFlow) {
  const isOnScreen = useRef(false)
  const waitAgain = useRef(() => {})
  useEffect(() => {
    isOnScreen.current = true
    // React may run an effect twice; the caller must still be there the second time.
    waitAgain.current()
    return () => {
      isOnScreen.current = false
      waitAgain.current = flow.cancel()
    }
  }, [flow])
  return isOnScreen
}

function withPrefill(typed: PersonForm, prefill: PersonPrefill): PersonForm {
  const form = { ...typed }
  for (const field of PERSON_FIELDS) {
    const text = prefill[field]
    if (typeof text === 'string') form[field] = text
  }
  return { ...form, linkedinUrl: linkedinBoxText(form.linkedinUrl) }
}

/** The backend names the fields that it did not accept by their paths. */
function refusedFields(failure: unknown): PersonFormErrors {
  const paths = isOrvoApiError(failure) ? failure.details.map(({ path }) => path.split('.')[0]) : []
  return Object.fromEntries(
    PERSON_FIELDS.filter((field) => paths.includes(field)).map((field) => [
      field,
      'Check this field and try again.',
    ]),
  )
}
