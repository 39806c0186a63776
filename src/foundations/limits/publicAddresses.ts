import { publicWebOrigin } from '@/foundations/settings/env'

export const PUBLIC_WEB_ORIGIN = publicWebOrigin
export const PRIVACY_URL = `${PUBLIC_WEB_ORIGIN}/privacy`
export const TERMS_URL = `${PUBLIC_WEB_ORIGIN}/terms`
export const SUPPORT_URL = `${PUBLIC_WEB_ORIGIN}/support`

export const LEGAL_PAGES = [
  { label: 'Privacy policy', url: PRIVACY_URL },
  { label: 'Terms', url: TERMS_URL },
  { label: 'Support', url: SUPPORT_URL },
] as const

/** The public page of the card with this handle. */
export const cardPageUrl = (handle: string): string => `${PUBLIC_WEB_ORIGIN}/c/${handle}`

/** Where WhatsApp opens a chat from a link, with a number and a text. */
export const WHATSAPP_CHAT_HOST = 'wa.me'
/** Its older address for the same. */
export const WHATSAPP_API_HOST = 'api.whatsapp.com'
export const LINKEDIN_DOMAIN = 'linkedin.com'
