import { isSupportedCountry, parsePhoneNumberFromString } from 'libphonenumber-js/min'

import { DETAIL_FIELDS } from '@/contracts/personDetails'
import type { NewPerson } from '@/foundations/api/operations'
import { cleanSingleLine, isValidEmail, isValidLinkedInUrl } from '@/foundations/limits/cardFields'
import {
  linkedinFromBox,
  normalizePhone,
  type PhoneCheck,
} from '@/foundations/limits/contactFields'

export const PERSON_FIELDS = DETAIL_FIELDS satisfies readonly (keyof NewPerson)[]

export type PersonField = (typeof PERSON_FIELDS)[number]
export type PersonForm = Record<PersonField, string>
export type PersonFormErrors = Partial<Record<PersonField, string>>

export const PERSON_LABELS: PersonForm = {
  displayName: 'Name',
  company: 'Company',
  role: 'Role',
  email: 'Email',
  phone: 'Phone',
  linkedinUrl: 'LinkedIn',
  notes: 'Notes',
}

export const EMPTY_PERSON: PersonForm = {
  displayName: '',
  company: '',
  role: '',
  email: '',
  phone: '',
  linkedinUrl: '',
  notes: '',
}

const LONGEST = { displayName: 100, company: 120, role: 120, notes: 2000 } as const
const EXAMPLE_EMAIL = 'name@example.com'

export type PersonFormCheck =
  { ok: true; input: NewPerson } | { ok: false; errors: PersonFormErrors }

/** What is sent for a filled-in form, or what is wrong in which field. */
export function validatePersonForm(form: PersonForm, region: string | null): PersonFormCheck {
  const phone = readPhone(form.phone, region)
  const details: PersonForm = {
    displayName: cleanSingleLine(form.displayName),
    company: cleanSingleLine(form.company),
    role: cleanSingleLine(form.role),
    email: form.email.trim().toLowerCase(),
    phone: (phone.ok && phone.value) || '',
    linkedinUrl: linkedinFromBox(form.linkedinUrl),
    notes: form.notes.trim(),
  }

  const errors: PersonFormErrors = {}
  if (!details.displayName) errors.displayName = 'Add their name.'
  for (const [field, max] of Object.entries(LONGEST) as [keyof typeof LONGEST, number][]) {
    if (details[field].length > max) errors[field] = `Use at most ${max} characters.`
  }
  if (details.email && !isValidEmail(details.email)) {
    errors.email = `Enter an email address like ${EXAMPLE_EMAIL}.`
  }
  if (details.linkedinUrl && !isValidLinkedInUrl(details.linkedinUrl)) {
    errors.linkedinUrl = 'Enter their LinkedIn username, or paste their LinkedIn link.'
  }
  if (!phone.ok) errors.phone = phone.message
  if (Object.keys(errors).length > 0) return { ok: false, errors }

  const given = PERSON_FIELDS.filter((field) => details[field] !== '')
  return {
    ok: true,
    input: {
      displayName: details.displayName,
      ...Object.fromEntries(given.map((field) => [field, details[field]])),
    },
  }
}

const NUMBER_FROM_HERE = /^[\d\s().-]+$/

/** Numbers without a country code are read as people in this device's region dial them. */
function readPhone(typed: string, region: string | null): PhoneCheck {
  const asTyped = normalizePhone(typed)
  if (asTyped.ok || !region || !isSupportedCountry(region)) return asTyped
  if (!NUMBER_FROM_HERE.test(typed.trim())) return asTyped
  const number = parsePhoneNumberFromString(typed.trim(), region)
  return number?.isValid() ? normalizePhone(number.number) : asTyped
}
