/*
 * Turns the raw details of a person into checked ones. Each field has a parser of its own, and
 * parseDetails runs all of them and combines the answers into one Result. The display name is
 * required, while the other fields may be null or left out.
 */
import { LIMITS } from './limits'
import { combine, type Result } from './results'
import { EmailAddress, LinkedInUrl } from './values/addresses'
import { E164Phone } from './values/phone'
import { BoundedText, parseNullable } from './values/text'

export type PersonDetails = {
  readonly displayName: string
  readonly company: string | null
  readonly role: string | null
  readonly email: string | null
  readonly phone: string | null
  readonly linkedinUrl: string | null
  readonly notes: string | null
}

/** Details as they were typed or received, before they are checked. */
export type RawPersonDetails = { displayName: string } & {
  readonly [Field in Exclude<keyof PersonDetails, 'displayName'>]?: string | null
}
/**
 * satisfies refuses a name that is not a detail but does not notice one left out, and
 * Person.update would then ignore a patch of that field. The order here is also the order of
 * details in changedFields.
 */
export const DETAIL_FIELDS = [
  'displayName',
  'company',
  'role',
  'email',
  'phone',
  'linkedinUrl',
  'notes',
] as const satisfies readonly (keyof PersonDetails)[]
type RawText = string | null | undefined

export const parseDetail = {
  // Uses parse and not parseOptional, so a missing name goes through the same check as a typed
  // one.
  displayName: (raw: RawText) =>
    BoundedText.parse(raw ?? '', {
      path: 'displayName',
      max: LIMITS.displayNameMax,
      singleLine: true,
    }),
  company: (raw: RawText) =>
    BoundedText.parseOptional(raw, { path: 'company', max: LIMITS.companyMax, singleLine: true }),
  role: (raw: RawText) =>
    BoundedText.parseOptional(raw, { path: 'role', max: LIMITS.roleMax, singleLine: true }),
  email: (raw: RawText) => parseNullable(raw, (text) => EmailAddress.parse(text)),
  phone: (raw: RawText) => parseNullable(raw, (text) => E164Phone.parse(text)),
  linkedinUrl: (raw: RawText) => parseNullable(raw, (text) => LinkedInUrl.parse(text)),
  // Does not ask for a single line, as company and role do.
  notes: (raw: RawText) =>
    BoundedText.parseOptional(raw, { path: 'notes', max: LIMITS.personNotesMax }),
}

/** Checks all details at once, so that one answer names every field to mend. */
export const parseDetails = (raw: RawPersonDetails): Result<PersonDetails> =>
  combine<PersonDetails>({
    displayName: parseDetail.displayName(raw.displayName),
    company: parseDetail.company(raw.company),
    role: parseDetail.role(raw.role),
    email: parseDetail.email(raw.email),
    phone: parseDetail.phone(raw.phone),
    linkedinUrl: parseDetail.linkedinUrl(raw.linkedinUrl),
    notes: parseDetail.notes(raw.notes),
  })
