// Addresses that lead nowhere: no name below "invalid" ever resolves.
const SAMPLE_STORAGE = 'https://sample-storage.invalid'

export const LOGO_STORAGE = `${SAMPLE_STORAGE}/logos/`
export const RECORDING_STORAGE = `${SAMPLE_STORAGE}/recordings/`
export const EXPORT_DOWNLOADS = `${SAMPLE_STORAGE}/exports/`

/** The id a ticket's address ends in. */
export const idOfTicket = (url: string) => url.slice(url.lastIndexOf('/') + 1)
