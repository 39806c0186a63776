import type { Card, CardInput } from '@/foundations/api/accountRecords'
import {
  cleanSingleLine,
  isValidEmail,
  isValidLinkedInUrl,
  isValidWebsiteUrl,
} from '@/foundations/limits/cardFields'
import {
  linkedinBoxText,
  linkedinFromBox,
  normalizePhone,
  normalizeUrl,
  websiteBoxText,
} from '@/foundations/limits/contactFields'
import { CARD_LIMITS } from '@/foundations/limits/limits'

import { brandColorFromBox } from './brandColor'
import { suggestCallName, withinLength } from './callName'
import { handleStatus, suggestHandle } from './handle'

/** In the order of the form. */
export const CARD_FIELD_LABELS = {
  displayName: 'Name',
  callName: 'What people call you',
  handle: 'Handle',
  headline: 'Headline',
  company: 'Company',
  role: 'Role',
  email: 'Email',
  phone: 'Phone',
  whatsapp: 'WhatsApp',
  linkedinUrl: 'LinkedIn',
  websiteUrl: 'Website',
  brandColor: 'Brand colour',
} as const

export type CardFormField = keyof typeof CARD_FIELD_LABELS
export const CARD_FORM_FIELDS = Object.keys(CARD_FIELD_LABELS) as readonly CardFormField[]

/** Each text exactly as its box shows it while somebody types. */
export type CardForm = Record<CardFormField, string> & { isPublished: boolean }

/** A card is written whole: an emptied box is null, never left out. */
export type CheckedCard = Omit<Required<CardInput>, 'identityId'>
export type CardFormErrors = Partial<Record<CardFormField, string>>
export type CardFormCheck = { ok: true; input: CheckedCard } | { ok: false; errors: CardFormErrors }

export const SAMPLE_EMAIL = 'name@example.com'
export const SAMPLE_WEB_ADDRESS = 'www.example.com'

/** The form of a card, or of the first card that an account is about to make. */
export function formFromCard(card: Card | null, accountName: string | null): CardForm {
  if (!card) {
    const displayName = withinLength(cleanSingleLine(accountName ?? ''), CARD_LIMITS.displayNameMax)
    return { ...EMPTY_FORM, displayName, handle: suggestHandle(displayName) }
  }
  return {
    displayName: card.displayName,
    callName: card.callName ?? '',
    handle: card.handle,
    headline: card.headline ?? '',
    company: card.company ?? '',
    role: card.role ?? '',
    email: card.email ?? '',
    phone: card.phone ?? '',
    whatsapp: card.whatsapp ?? '',
    linkedinUrl: linkedinBoxText(card.linkedinUrl ?? ''),
    websiteUrl: websiteBoxText(card.websiteUrl ?? ''),
    brandColor: card.brandColor ?? '',
    isPublished: card.isPublished,
  }
}

const EMPTY_FORM: CardForm = {
  ...(Object.fromEntries(CARD_FORM_FIELDS.map((field) => [field, ''])) as Record<
    CardFormField,
    string
  >),
  isPublished: true,
}

export const isDirty = (base: CardForm, current: CardForm): boolean =>
  base.isPublished !== current.isPublished ||
  CARD_FORM_FIELDS.some((field) => base[field] !== current[field])

/** Says under the box how the public page will address its owner. */
export function callNameHint(form: CardForm): string {
  const callName = cleanSingleLine(form.callName)
  if (callName) return `Your page says “Send to ${callName}”.`
  const suggestion = suggestCallName(cleanSingleLine(form.displayName))
  return suggestion
    ? `Blank uses “${suggestion}”, from your name. Your page says “Send to ${suggestion}”.`
    : 'The name your page uses, as in “Send to Sam”.'
}

/** The card to save, or a message for every field that cannot be saved as it is. */
export function validateCardForm(form: CardForm): CardFormCheck {
  const errors: CardFormErrors = {}
  const refuse = (field: CardFormField, message: string) => {
    errors[field] = message
    return null
  }
  const line = (field: CardFormField, max: number): string | null => {
    const text = cleanSingleLine(form[field])
    return text.length > max ? refuse(field, `Use at most ${max} characters.`) : text || null
  }
  const phone = (field: CardFormField): string | null => {
    const check = normalizePhone(form[field])
    return check.ok ? check.value : refuse(field, check.message)
  }
  const valid = (
    field: CardFormField,
    value: string,
    isValid: (value: string) => boolean,
    message: string,
  ): string | null => (value && !isValid(value) ? refuse(field, message) : value || null)

  const displayName = line('displayName', CARD_LIMITS.displayNameMax)
  if (displayName === null && !errors.displayName) refuse('displayName', 'Add your name.')
  const callName = line('callName', CARD_LIMITS.callNameMax)
  const handle = handleStatus(form.handle)
  if (!handle.ok) refuse('handle', handle.message)

  const input = {
    handle: handle.ok ? handle.handle : '',
    displayName: displayName ?? '',
    callName,
    headline: line('headline', CARD_LIMITS.headlineMax),
    company: line('company', CARD_LIMITS.companyMax),
    role: line('role', CARD_LIMITS.roleMax),
    email: valid(
      'email',
      form.email.trim().toLowerCase(),
      isValidEmail,
      `Enter an email address like ${SAMPLE_EMAIL}.`,
    ),
    phone: phone('phone'),
    whatsapp: phone('whatsapp'),
    linkedinUrl: valid(
      'linkedinUrl',
      linkedinFromBox(form.linkedinUrl),
      isValidLinkedInUrl,
      'Enter your LinkedIn username, or paste your LinkedIn link.',
    ),
    websiteUrl: valid(
      'websiteUrl',
      normalizeUrl(form.websiteUrl, 'website'),
      isValidWebsiteUrl,
      `Enter a web address like ${SAMPLE_WEB_ADDRESS}.`,
    ),
    brandColor: form.brandColor.trim()
      ? (brandColorFromBox(form.brandColor) ??
        refuse('brandColor', 'Enter a colour code like #2469d9.'))
      : null,
    isPublished: form.isPublished,
  }
  return Object.keys(errors).length === 0 ? { ok: true, input } : { ok: false, errors }
}
