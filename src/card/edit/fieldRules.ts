import type { TextInputProps } from 'react-native'

import { cleanSingleLine } from '@/foundations/limits/cardFields'
import { linkedinBoxPrefix, websiteBoxPrefix } from '@/foundations/limits/contactFields'
import { cardPageUrl } from '@/foundations/limits/publicAddresses'

import { suggestCallName } from '../form/callName'
import {
  callNameHint,
  type CardForm,
  type CardFormField,
  SAMPLE_EMAIL,
  SAMPLE_WEB_ADDRESS,
} from '../form/cardForm'
import { handleStatus } from '../form/handle'
import { displayUrl } from '../page/cardTexts'

export type CardTextField = Exclude<CardFormField, 'brandColor'>

const AS_TYPED = { autoCapitalize: 'none', autoCorrect: false } as const
const PHONE = {
  keyboardType: 'phone-pad',
  autoComplete: 'tel',
  placeholder: '+60 12 345 6789',
} as const
const ADDRESS = { ...AS_TYPED, keyboardType: 'url', autoComplete: 'url' } as const

/** How each box takes what is typed. */
export const FIELD_INPUTS: Record<CardTextField, TextInputProps> = {
  displayName: { autoComplete: 'name', autoCapitalize: 'words' },
  callName: { autoComplete: 'nickname', autoCapitalize: 'words', autoCorrect: false },
  handle: { ...AS_TYPED, autoComplete: 'off' },
  headline: { placeholder: 'e.g. Building Orvo' },
  company: { autoComplete: 'organization', placeholder: 'e.g. Acme Sdn Bhd' },
  role: { autoComplete: 'organization-title', placeholder: 'e.g. Founder' },
  email: {
    ...AS_TYPED,
    keyboardType: 'email-address',
    autoComplete: 'email',
    placeholder: SAMPLE_EMAIL,
  },
  phone: PHONE,
  whatsapp: PHONE,
  linkedinUrl: { ...ADDRESS, placeholder: 'your-username' },
  websiteUrl: { ...ADDRESS, placeholder: SAMPLE_WEB_ADDRESS },
}

/** What a box says by what the form holds so far. */
export function fieldHelp(
  field: CardTextField,
  form: CardForm,
): { hint?: string; prefix?: string; placeholder?: string } {
  switch (field) {
    case 'callName':
      return {
        hint: callNameHint(form),
        placeholder: suggestCallName(cleanSingleLine(form.displayName)) || undefined,
      }
    case 'handle': {
      const status = handleStatus(form.handle)
      return {
        hint: status.ok
          ? `Your link: ${displayUrl(cardPageUrl(status.handle))}`
          : 'Letters, digits and hyphens, for your link.',
      }
    }
    case 'whatsapp':
      return { hint: 'The number people can message you on WhatsApp, if you use it.' }
    case 'linkedinUrl':
      return {
        hint: 'Your username, or paste your LinkedIn link.',
        prefix: linkedinBoxPrefix(form.linkedinUrl) ?? undefined,
      }
    case 'websiteUrl':
      return { prefix: websiteBoxPrefix(form.websiteUrl) ?? undefined }
    default:
      return {}
  }
}

/** A handle is judged while it is typed, except that an empty one is only missed later. */
export function handleProblem(form: CardForm): string | undefined {
  const status = handleStatus(form.handle)
  return status.ok || status.problem === 'empty' ? undefined : status.message
}
