import { readableWebsite } from '../form/brandColor'
import type { CardForm } from '../form/cardForm'
import { normalizeUrl } from '../form/cardRules'

/** The website in the form, once its address is one that can be read. */
export const cardWebsite = ({ websiteUrl }: Pick<CardForm, 'websiteUrl'>): string | null =>
  readableWebsite(normalizeUrl(websiteUrl, 'website'))
