import { normalizeUrl } from '@/foundations/limits/contactFields'

import { readableWebsite } from '../form/brandColor'
import type { CardForm } from '../form/cardForm'

/** The website in the form, once its address is one that can be read. */
export const cardWebsite = ({ websiteUrl }: Pick<CardForm, 'websiteUrl'>): string | null =>
  readableWebsite(normalizeUrl(websiteUrl, 'website'))
